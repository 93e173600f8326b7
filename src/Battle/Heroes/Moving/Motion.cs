using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>How a hero moves: his speed, what pushes him, and where his box stands. All speeds are thousandths of a unit a second.</summary>
public sealed class Motion(VarnoCharacter hero)
{
    public const int MaxWallSlideGravity = -3750;
    /// <summary>The first steps are slow.</summary>
    public const int StepSpeed = 2500;

    private const float BoxWidth = 0.76f;

    private static (int Walk, int Jump, int Dash)? _speeds;

    static Motion() => Statics.OnReset(UpdatePlayerParameters);

    /// <summary>Somebody has tuned the speeds: they are read anew.</summary>
    public static void UpdatePlayerParameters() => _speeds = null;

    private static (int Walk, int Jump, int Dash) Speeds => _speeds ??=
        (VarnoBattleUtility.ToLogicSpeed(VarnoBattleUtility.PlayerWalkSpeed), VarnoBattleUtility.ToLogicSpeed(VarnoBattleUtility.PlayerJumpSpeed), VarnoBattleUtility.ToLogicSpeed(VarnoBattleUtility.PlayerDashSpeed));

    /// <summary>Of heroes without other speeds of their own.</summary>
    public static int WalkSpeed => Speeds.Walk;
    /// <inheritdoc cref="WalkSpeed"/>
    public static int JumpSpeed => Speeds.Jump;
    /// <inheritdoc cref="WalkSpeed"/>
    public static int DashSpeed => Speeds.Dash;

    private VInt3 _extra, _field;
    private bool _isHalfBox, _floats;

    public VInt3 Velocity;
    /// <summary>Factor on gravity and on the fastest fall.</summary>
    public VInt GravityMultiplier = 1000;
    /// <summary>The stage's wind doesn't move him, and neither does what pushes him.</summary>
    public bool IgnoreGlobalVelocity, IgnoreVelocityExtra;
    /// <summary>What buffs make of his speed.</summary>
    public float MoveSpeedMultiplier = 1;
    /// <summary>How tall he stands; crouching he is half as tall.</summary>
    public float BodyHeight = 1.4f;

    /// <summary>The quicksands that he is in, how much of a fall they leave, and whether they hold him.</summary>
    public readonly List<string> listQuickSand = [];
    /// <inheritdoc cref="listQuickSand"/>
    public float fQuickSand = 0.5f;
    /// <inheritdoc cref="listQuickSand"/>
    public bool bQuickSand;

    /// <summary>He neither falls nor keeps the fall that he had.</summary>
    public bool IgnoreGravity
    {
        get => _floats;
        set
        {
            _floats = value;
            Velocity.y = 0;
        }
    }

    private Controller2D Body => hero.Controller;

    /// <summary>Ground right below him, near enough to step down to.</summary>
    public Hit2D Ground => Body.BelowInBypassRange;
    /// <summary>The last move ended on ground.</summary>
    public bool Stands => Body.Collisions.below;
    /// <summary>He stands on a ledge through which he can drop.</summary>
    public bool StandsOnLedge => Body.Collisions is { below: true, JSB_below: true };
    public bool IsInGround => Stands || Body.Collisions.JSB_below || Ground.Found;
    public bool IsCrouching => IsInGround && hero.Keys.IsHeld(ButtonId.DOWN);

    public int DashSpeedEx => hero.Control?.DashSpeed() ?? DashSpeed;
    public int JumpSpeedEx => hero.Control?.JumpSpeed() ?? JumpSpeed;
    /// <summary>While nobody may jump off walls, nobody hangs still on them either.</summary>
    public int WallSlideGravity => WallJumpLock.IsOn ? MaxWallSlideGravity : hero.Control?.WallSlideGravity() ?? MaxWallSlideGravity;

    /// <summary>A speed as buffs leave it.</summary>
    public int Buffed(int speed) => (int)MathF.Round(MoveSpeedMultiplier * speed);
    public int CalculateMoveSpeed() => Buffed(hero.Dash.IsDash ? DashSpeedEx : WalkSpeed);

    /// <summary>The speed at which he goes where the player steers.</summary>
    internal int Steered => hero.Keys.Way * CalculateMoveSpeed();

    public void SetSpeed(int x, int y) => Velocity = new(x, y, 0);
    /// <summary>For one move.</summary>
    public void AddForce(VInt3 v) => _extra += v;
    /// <summary>Changes his own speed, so it lasts.</summary>
    public void AddForceField(VInt3 v) => _field += v;

    internal VInt3 Field => _field;
    /// <summary>Something has drawn him up or down in this tick, whether he could follow or not.</summary>
    public bool IsDrawn { get; private set; }
    internal int Slide { set => _extra = new(value, 0, 0); }

    /// <summary>One tick's way.</summary>
    internal void Move()
    {
        VInt3 speed = Velocity;
        bool free = hero.Hp >= 1 && Body.Collider2D.ComponentEnabled;
        if (!free || !IgnoreVelocityExtra) speed += _extra;
        if (free && !IgnoreGlobalVelocity) speed += VarnoBattleUtility.GlobalVelocityExtra;
        if (hero.refRideBaseObj is { HoldsFeet: true }) speed = new(0, Math.Min(speed.y, 0), 0);
        Body.Move(speed * m_fFrameLen);
        (IsDrawn, _extra, _field) = (_field != VInt3.zero, VInt3.zero, VInt3.zero);
        if (_isHalfBox) UpdateHitBox();
    }

    /// <summary>Nothing but he himself moves him.</summary>
    internal void SetFree(bool free) => _floats = IgnoreGlobalVelocity = IgnoreVelocityExtra = free;

    /// <summary>Stands still, whatever moved him.</summary>
    public void Halt() => Velocity = _extra = _field = VInt3.zero;

    /// <summary>Forgets all that lasted.</summary>
    internal void Reset()
    {
        IgnoreGravity = IgnoreGlobalVelocity = IgnoreVelocityExtra = bQuickSand = false;
        listQuickSand.Clear();
        Velocity = VInt3.zero;
        SetNormalHitBox();
    }

    /// <summary>The first solid that his box would meet on a way of so many pixels; with no way at all, what crosses the box.</summary>
    public Hit2D Solid_meeting(float x, float y, int mask = -1) =>
        Body.ObjectMeeting(x * VarnoBattleUtility.PPU, y * VarnoBattleUtility.PPU, mask == -1 ? Body.collisionMask : mask);

    /// <summary>Crouching and dashing he is half as tall, and below a low ceiling until he has come out.</summary>
    internal void UpdateHitBox()
    {
        bool half = hero.CurMainStatus is MainStatus.CROUCH or MainStatus.DASH or MainStatus.AIRDASH;
        if (half == _isHalfBox) return;
        // His last step may have led him below it.
        Body.UpdateRaycastOrigins();
        if (half || !Body.SolidMeeting(0, BodyHeight / 2).Found) SetHitBox(half);
    }

    public void SetNormalHitBox() => SetHitBox(false);

    private void SetHitBox(bool half)
    {
        _isHalfBox = half;
        float height = half ? BodyHeight / 2 : BodyHeight;
        Body.SetColliderBox(new(0, height / 2), new(BoxWidth, height));
    }
}
