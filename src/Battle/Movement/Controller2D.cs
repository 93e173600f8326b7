namespace Varno.Battle;

/// <summary>Moves a fighter's box through the stage.</summary>
public partial class Controller2D : Component
{
    public struct CollisionInfo
    {
        public bool above, below, left, right, JSB_below;
    }
    public VInt3 LogicPosition;
    public BoxCollider2D Collider2D = null!;
    public CollisionInfo Collisions, CollisionsOld;
    public int collisionMask, wallkickMask, collisionMaskThrough;
    public bool UseIgnoreSelf, JumpThrough, JumpUPThrough, BelowInBypassRange;
    public event Action<Controller2D, VInt3>? MoveEndCall;
    public Callback? HitWallCallbackAbove, HitWallCallbackBelow, HitWallCallbackLeft, HitWallCallbackRight;
    public void Move(VInt3 velocity, bool standingOnPlatform = false) => Later.Call();
    public void SetLogicPosition(VInt3 pos) => Later.Call();
    public void SetLogicPosition(int x, int y) => Later.Call();
    public void AddLogicPosition(VInt3 pos) => Later.Call();
    public Bounds GetBounds() => Later.Call<Bounds>();
    public Bounds GetNewNowBounds() => Later.Call<Bounds>();
    public Vector3 GetCenterPos() => Later.Call<Vector3>();
    public Vector3 GetRealCenterPos() => Later.Call<Vector3>();
    public void SetColliderBox(Vector2 offset, Vector2 size) => Later.Call();
    public Hit2D ObjectMeeting(float x, float y, int mask) => Later.Call<Hit2D>();
    public Hit2D SolidMeeting(float x, float y) => Later.Call<Hit2D>();
    public Hit2D ObjectMeetingIgnoreSideStageBlockWall(int mask) => Later.Call<Hit2D>();
    public bool CheckCenterToShotPos(Vector2 vShotPos, List<Transform>? ignore) => Later.Call<bool>();
    public bool CheckCanMovePositionX(BoxCollider2D other) => Later.Call<bool>();
    public bool CheckCanMovePositionY(BoxCollider2D other) => Later.Call<bool>();
}
