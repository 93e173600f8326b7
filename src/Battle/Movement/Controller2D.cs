namespace Varno.Battle;

/// <summary>
/// Moves a fighter's box through the stage, once a tick, in whole thousandths: rays from the edges of the box tell how far it gets.
/// It climbs slopes and low steps, and stands on ledges that it can jump up and drop down through.
/// </summary>
public sealed partial class Controller2D : Component
{
    /// <summary>What the box touched during a move.</summary>
    public struct CollisionInfo
    {
        public bool above, below, left, right;
        /// <summary>It stands on a ledge through which it can drop.</summary>
        public bool JSB_below;
        public bool climbingSlope, descendingSlope;
        /// <summary>In degrees.</summary>
        public float slopeAngle, slopeAngleOld;
        /// <summary>The way that was asked for.</summary>
        public VInt3 velocityOld;

        internal void Reset() => this = new() { slopeAngleOld = slopeAngle, velocityOld = velocityOld };
    }

    /// <summary>Rays begin so far inside the box, so that a wall which it touches is met from outside.</summary>
    private const float SkinWidth = 0.015f;
    /// <summary>The highest step that it walks up without a jump, in thousandths.</summary>
    private const int MaxBypassHeight = 300;
    /// <summary>The steepest slopes that it walks, in degrees.</summary>
    private const float Steepest = 60;

    /// <summary>What stops it.</summary>
    [TemplateField] public LayerMask collisionMask;
    /// <summary>What a hero kicks himself off.</summary>
    [TemplateField] public LayerMask wallkickMask;
    /// <summary>Ledges: they carry whoever comes from above.</summary>
    [TemplateField] public LayerMask collisionMaskThrough;
    /// <summary>Its own parts don't stop it.</summary>
    [TemplateField] public bool UseIgnoreSelf;
    /// <summary>Map objects that it stands on hold it.</summary>
    [TemplateField] public bool UseSticky;
    /// <summary>A thing narrower than the gap between two rays can slip through.</summary>
    [TemplateField] public int HorizontalRayCount = 4, VerticalRayCount = 4;

    /// <summary>Where the body is, whatever the picture shows.</summary>
    public VInt3 LogicPosition;
    public CollisionInfo Collisions, CollisionsOld;
    /// <summary>Each is called once, at the beginning of the move after the one that touched something there.</summary>
    public Callback? HitWallCallbackAbove, HitWallCallbackBelow, HitWallCallbackLeft, HitWallCallbackRight;

    /// <summary>How quickly a picture comes to its body: the part of its way in a second, and the farthest way that it goes.</summary>
    private const float Catching = 10, Farthest = 4, Skin = 0.01f;

    private TickPath _path;
    private Vector3 _behind;
    private int _moved;
    private bool _moves;
    private Vector2 _min, _max;
    private float _rowGap, _columnGap;

    /// <summary>The box.</summary>
    public BoxCollider2D Collider2D { get; private set; } = null!;
    /// <summary>It drops through ledges until it has left the one it stood on.</summary>
    public bool JumpThrough { get; set; }
    /// <summary>Ground right below, near enough to step down to.</summary>
    public Hit2D BelowInBypassRange { get; private set; }

    /// <summary>Hears of every move, with the way that was asked for.</summary>
    public event Action<Controller2D, VInt3>? MoveEndCall;

    protected override void OnCreated() => Collider2D = SceneObject.Get<BoxCollider2D>()!;

    protected override void OnStarted()
    {
        // Whoever was put somewhere before the first frame is there already.
        if (LogicPosition == VInt3.zero) Settle(new(Transform.LocalPosition));
        UpdateRaycastOrigins();
        CalculateRaySpacing();
    }

    /// <summary>One tick's way, in thousandths. The picture follows by <see cref="Show"/>.</summary>
    public void Move(VInt3 velocity, bool standingOnPlatform = false)
    {
        _moves = true;
        Step(velocity, standingOnPlatform);
        _moves = false;
        _path.Go(LogicPosition.vec3);
        _moved = GameLogicUpdateManager.GameFrame;
    }

    private void Step(VInt3 velocity, bool standingOnPlatform)
    {
        UpdateRaycastOrigins();
        CallOnce(CollisionsOld.above, Collisions.above, ref HitWallCallbackAbove);
        CallOnce(CollisionsOld.below, Collisions.below, ref HitWallCallbackBelow);
        CallOnce(CollisionsOld.left, Collisions.left, ref HitWallCallbackLeft);
        CallOnce(CollisionsOld.right, Collisions.right, ref HitWallCallbackRight);
        CollisionsOld = Collisions;
        Collisions.Reset();
        VInt3 asked = Collisions.velocityOld = velocity;
        if (velocity.y < 0) DescendSlope(ref velocity);
        if (velocity.x != 0) HorizontalCollisions(ref velocity);
        if (velocity.y != 0) VerticalCollisions(ref velocity);
        Collisions.below |= standingOnPlatform;
        BelowInBypassRange = CheckBypassBelowRange();
        LogicPosition += velocity;
        MoveEndCall?.Invoke(this, asked);

        static void CallOnce(bool before, bool now, ref Callback? callback)
        {
            if (before || !now || callback is not { } call) return;
            callback = null;
            call();
        }
    }

    /// <summary>Puts the body on the picture, between the last two ticks. Its owner calls this in every frame.</summary>
    public void Show()
    {
        if (_behind != default) _behind = _behind.LengthSquared() > Skin * Skin ? _behind * MathF.Max(0, 1 - Catching * GameTime.Delta) : default;
        Place();
    }

    /// <summary>The same for a step between two ticks, which may meet it there.</summary>
    public void Place() => Transform.LocalPosition = Seen;

    /// <summary>Where the picture shows it.</summary>
    public Vector3 Seen => _path.Now + _behind;

    /// <summary>It was seen there by mistake, and its picture comes to the body within some frames. From far away it is there at once.</summary>
    public void SlideFrom(Vector3 seen)
    {
        Vector3 behind = seen - _path.Now;
        if (behind.LengthSquared() < Farthest * Farthest) _behind = behind;
        Transform.LocalPosition = Seen;
    }

    /// <summary>Puts it somewhere at once, without a flight.</summary>
    public void SetLogicPosition(VInt3 pos)
    {
        Transform.Position = new(pos.x * 0.001f, pos.y * 0.001f, 0);
        Settle(pos);
    }

    /// <inheritdoc cref="SetLogicPosition(VInt3)"/>
    public void SetLogicPosition(int x, int y) => SetLogicPosition(new(x, y, LogicPosition.z));

    private int _takenAt = -2;
    /// <summary>How far it has been taken along and pushed, all told.</summary>
    public VInt3 Taken { get; private set; }
    /// <summary>It is on something that moves.</summary>
    public bool IsTaken => GameLogicUpdateManager.GameFrame - _takenAt <= 1;

    /// <summary>Shifts it at once without asking the walls. What holds it back in its own move only makes that shorter.</summary>
    public void AddLogicPosition(VInt3 pos)
    {
        Take(pos);
        if (!_moves) _path.Carry(pos.vec3);
    }

    /// <summary>What it stands on takes it along in this tick, before or after its own way.</summary>
    public void TakeAlong(VInt3 way)
    {
        Take(way);
        if (_moved == GameLogicUpdateManager.GameFrame) _path.Extend(way.vec3);
    }

    private void Take(VInt3 way)
    {
        LogicPosition += way;
        Taken += way;
        _takenAt = GameLogicUpdateManager.GameFrame;
    }

    private void Settle(VInt3 pos)
    {
        LogicPosition = pos;
        _path.Put(pos.vec3);
        _behind = default;
    }

    /// <summary>Forgets what it touched.</summary>
    public void Reset()
    {
        Collisions.Reset();
        CollisionsOld.Reset();
    }

    /// <summary>Finds the edges from which the rays begin.</summary>
    public void UpdateRaycastOrigins()
    {
        Bounds box = GetNewNowBounds();
        (_min, _max) = (new(box.Min.X, box.Min.Y), new(box.Max.X, box.Max.Y));
    }

    private void CalculateRaySpacing()
    {
        (HorizontalRayCount, VerticalRayCount) = (Math.Max(2, HorizontalRayCount), Math.Max(2, VerticalRayCount));
        (_rowGap, _columnGap) = ((_max.Y - _min.Y) / (HorizontalRayCount - 1), (_max.X - _min.X) / (VerticalRayCount - 1));
    }

    /// <summary>The box of the last move, a skin's width smaller all around.</summary>
    public Bounds GetBounds() => Bounds.Between(new(_min, 0), new(_max, 0));

    /// <summary>The same for where the body is now.</summary>
    public Bounds GetNewNowBounds()
    {
        Bounds box = Collider2D.Bounds;
        Vector3 ahead = LogicPosition.vec3 - Transform.LocalPosition, skin = new(SkinWidth, SkinWidth, 0);
        return Bounds.Between(box.Min + ahead + skin, box.Max + ahead - skin);
    }

    /// <summary>The corners of the box of the last move.</summary>
    public (Vector2 topLeft, Vector2 topRight, Vector2 bottomLeft, Vector2 bottomRight) GetRaycastOrigins() => (new(_min.X, _max.Y), _max, _min, new(_max.X, _min.Y));
}
