namespace Varno.Battle;

/// <summary>Keeps a hero or a ride within the range that is closed, after every move. Only the local player's follow the stage.</summary>
public sealed class LockRangeObj : Component
{
    private const float Everywhere = 9999, Tolerance = 0.001f, Gap = 0.02f, Floor = 0.5f;
    /// <summary>So much of whoever stands on a deck is above its box: he may stay at the upper edge of the picture, where others only jump.</summary>
    private const float Hat = 0.8f;
    /// <summary>So far whoever floats above a fight comes down in a tick.</summary>
    private const float Sinks = 0.25f;
    /// <summary>So much farther from the edge of a fight's picture his weapon stays in it, too.</summary>
    private const float Arm = 0.4f;
    private const int MostBlocks = 8;
    private const int BackToBefore = 5;
    /// <summary>As <see cref="nNoBack"/>: the way down is shut.</summary>
    internal const int BottomShut = 3;

    private Controller2D? _body;
    private StageObjBase? _who;
    private (Vector2 LR, Vector2 TB, int NoBack) _before = (new(-Everywhere, Everywhere), new(-Everywhere, Everywhere), 0);
    private bool _isLost;
    /// <summary>He has come back to life outside a fight: until he is in it again, its range reaches to him.</summary>
    private bool _isOutside;
    /// <summary>How high he was after his last move.</summary>
    private float _height;

    /// <summary>From left to right, and from bottom to top.</summary>
    public Vector2 vLockLR = new(-Everywhere, Everywhere), vLockTB = new(-Everywhere, Everywhere);
    /// <summary>1 to 4: no way back to the left, right, bottom or top; that limit follows the camera, upright the body.</summary>
    public int nNoBack;

    private static StageHelper View => StageHelper.Instance;
    private VarnoCharacter? Owner => _who as VarnoCharacter ?? (_who as RideBaseObj)?.MasterPilot;

    /// <summary>Where the middle of a body may be, from left to right.</summary>
    internal Vector2 Standing(Controller2D body)
    {
        float aside = Aside(body.Collider2D.Bounds.Size.X);
        return new(vLockLR.X + aside, vLockLR.Y - aside);
    }

    private static float Aside(float width) => width + (StageUpdate.Running?.Locks.HoldsFight == true ? Arm : 0);

    protected override void OnCreated()
    {
        (_body, _who) = (SceneObject.Get<Controller2D>(), SceneObject.Get<StageObjBase>());
        if (_body is null || _who is null) return;
        this.HearAlways<EventManager.LockRangeParam>(EventManager.ID.LOCK_RANGE, EventLockRange);
        _body.MoveEndCall += OnMoved;
    }

    protected override void OnRemoved()
    {
        if (_body is not null) _body.MoveEndCall -= OnMoved;
    }

    /// <summary>Whoever boards a ride takes the range along.</summary>
    public void TakeOver(LockRangeObj other) => (vLockLR, vLockTB, nNoBack, _before, _isOutside) = (other.vLockLR, other.vLockTB, other.nNoBack, other._before, other._isOutside);

    private void EventLockRange(EventManager.LockRangeParam p)
    {
        if (Owner?.sPlayerID != GameServerService.Instance.PlayerIdentify) return;
        switch (p.nMode)
        {
            case 0: SetRange(p); break;
            case 1:
                _isOutside |= Fight.Now.IsHeld && (p.fMinX < vLockLR.X || p.fMaxX > vLockLR.Y);
                vLockLR = new(Math.Min(vLockLR.X, p.fMinX), Math.Max(vLockLR.Y, p.fMaxX));
                vLockTB = new(Math.Min(vLockTB.X, p.fMinY), Math.Max(vLockTB.Y, p.fMaxY));
                break;
            case 2:
                RangeShift.Across(ref vLockLR.X, ref vLockLR.Y, p.vDir?.X ?? 0, 2 * View.fCameraWHalf, (RangeEnds)(p.nNoBack ?? 0));
                RangeShift.Upright(ref vLockTB.X, ref vLockTB.Y, p.vDir?.Y ?? 0, 2 * View.fCameraHHalf, (RangeEnds)(p.nNoBack ?? 0));
                break;
        }
    }

    private void SetRange(EventManager.LockRangeParam p)
    {
        _isOutside = false;
        if (p.nNoBack != BackToBefore)
        {
            _before = (vLockLR, vLockTB, nNoBack);
            (vLockLR, vLockTB, nNoBack) = (new(p.fMinX, p.fMaxX), new(p.fMinY, p.fMaxY), p.nNoBack ?? 0);
            return;
        }
        // What was left behind for good stays behind.
        ref Vector2 lr = ref _before.LR, tb = ref _before.TB;
        switch (_before.NoBack)
        {
            case 1: lr.X = Math.Max(lr.X, vLockLR.X); break;
            case 2: lr.Y = Math.Min(lr.Y, vLockLR.Y); break;
            case 3: tb.X = Math.Max(tb.X, vLockTB.X); break;
            case 4: tb.Y = Math.Min(tb.Y, vLockTB.Y); break;
        }
        (vLockLR, vLockTB, nNoBack) = _before;
    }

    private void OnMoved(Controller2D body, VInt3 velocity)
    {
        if (!ComponentEnabled) return;
        CheckLogicPos(body, false);
        if (_isOutside && Owner is { } hero && StageUpdate.Running?.Locks.HoldAgain(hero) == true) _isOutside = false;
    }

    /// <summary>Brings a body back into the range. True when it had to be moved.</summary>
    public bool CheckLogicPos(Controller2D body, bool bCheckBottom)
    {
        if (_who is { bIsNpcCpy: true }) return false;
        Vector3 at = body.LogicPosition.vec3, size = body.Collider2D.Bounds.Size, to = at;
        // A wide ride would never get to the gate of the next room: its pilot has to.
        float aside = Aside(_who is RideBaseObj ? HeroMovement.Width : size.X);
        if (vLockLR.X - (to.X - aside) > Tolerance) to.X = vLockLR.X + aside;
        if (to.X + aside - vLockLR.Y > Tolerance) to.X = vLockLR.Y - aside;
        if (bCheckBottom && vLockTB.X - to.Y > Tolerance) to.Y = vLockTB.X;
        float height = size.Y + (_who is RideBaseObj { HoldsFeet: true } ? Hat : 0);
        if (to.Y + height - vLockTB.Y > Tolerance) to.Y = MathF.Max(vLockTB.Y - height, MathF.Min(to.Y, HighestFor(body)));
        bool moved = to != at;
        if (moved)
        {
            bool wasSeen = IsSeen(body);
            body.AddLogicPosition(new VInt3(to) - new VInt3(at));
            VInt3 pushed = body.LogicPosition;
            LeaveBlocks(body, upward: true);
            if (wasSeen && !IsSeen(body))
            {
                body.AddLogicPosition(pushed - body.LogicPosition);
                LeaveBlocks(body, upward: false);
            }
            to.Y = body.LogicPosition.vec3.Y;
        }
        _height = to.Y;
        FollowCamera(to.Y);
        LookForPit(body, size.Y);
        // Whoever misses a jump in a shaft and lands where one doesn't see the floor, or clings to a wall or is held in the air below the picture, is shown again.
        if (nNoBack == BottomShut && Owner is { IsLocalPlayer: true } hero && StaysUnseen(hero, body, to.Y, size.Y)) ReturnPoints.Show(hero, atOnce: false);
        return moved;
    }

    private static bool StaysUnseen(VarnoCharacter hero, Controller2D body, float feet, float height) =>
        feet + (body.Collisions.below ? -Floor : height / 2) < CameraControl.StillPlace?.Y - View.fCameraHHalf
        && (body.Collisions.below || hero is { CurMainStatus: MainStatus.WALLGRAB } or { CurMainStatus: MainStatus.JUMP or MainStatus.FALL, IgnoreGravity: true });

    /// <summary>Whoever has jumped higher than a fight shows that closes in that moment comes down by himself, and gets no higher. What he does in the air may hold him up there. A deck takes its pilot down at once.</summary>
    private float HighestFor(Controller2D body) => body.Collisions.below || _who is not VarnoCharacter { refRideBaseObj: null } hero ? float.MinValue : hero.IgnoreGravity ? _height - Sinks : _height;

    /// <summary>Whoever was pushed into a block comes out above it and stands there, or below it when nobody would see him up there.</summary>
    private static void LeaveBlocks(Controller2D body, bool upward)
    {
        int mask = Layers.Mask("Block") | (body.Collisions.below ? Layers.Mask("SemiBlock") : 0);
        for (int i = 0; i < MostBlocks; i++)
        {
            Bounds box = body.GetNewNowBounds();
            if (Block(box, body.VerticalRayCount, mask) is not { } block) return;
            float way = upward ? block.Max.Y - box.Min.Y + Gap : block.Min.Y - box.Max.Y - Gap;
            body.AddLogicPosition(new VInt3(new Vector3(0, way, 0)));
            body.Collisions.below = upward;
        }
    }

    private static Bounds? Block(in Bounds box, int rays, int mask)
    {
        for (int i = 0; i < rays; i++)
            if (Physics2D.Ray(new(box.Min.X + box.Size.X * i / (rays - 1), box.Min.Y), Vector2.UnitY, 0.8f * box.Size.Y, mask) is { Found: true } hit) return hit.Collider!.Bounds;
        return null;
    }

    /// <summary>Some of it is in the picture.</summary>
    internal static bool IsSeen(Controller2D body) => IsSeen(body.GetNewNowBounds());
    internal static bool IsSeen(Bounds box) => CameraControl.StillPlace is not { } camera
        || StageResManager.CheckBoundsIntersectNoZEffect(box, new(camera, new(2 * View.fCameraWHalf, 2 * View.fCameraHHalf, 0)));

    private void FollowCamera(float y)
    {
        if (nNoBack == 0 || CameraControl.StillPlace is not { } camera) return;
        float x = camera.X, width = View.fCameraWHalf, height = View.fCameraHHalf;
        switch (nNoBack)
        {
            case 1: vLockLR.X = Math.Min(Math.Max(vLockLR.X, x - width), vLockLR.Y - 2 * width); break;
            case 2: vLockLR.Y = Math.Max(Math.Min(vLockLR.Y, x + width), vLockLR.X + 2 * width); break;
            case 3: vLockTB.X = Math.Min(Math.Max(vLockTB.X, y - height), vLockTB.Y - 2 * height); break;
            case 4: vLockTB.Y = Math.Max(Math.Min(vLockTB.Y, y + height), vLockTB.X + 2 * height); break;
        }
    }

    /// <summary>Whoever falls out of the stage falls into the pit that lies above him by now.</summary>
    private void LookForPit(Controller2D body, float height)
    {
        Vector3 at = body.LogicPosition.vec3;
        bool lost = vLockTB.X > at.Y + 4 * height;
        if (lost && !_isLost)
            foreach (EventPointBase point in Fight.Now.Events)
                if (point is DeadAreaEvent pit && pit.Spans(at.X) && pit.Catch(_who!)) break;
        _isLost = lost;
    }
}
