namespace Varno.Battle;

/// <summary>Some heroes hover instead of jumping a second time: for a while, and up to a height.</summary>
public sealed class Hovering(VarnoCharacter hero)
{
    private const float Tilt = 30;
    /// <summary>At rest he bobs so far up and down, at this pace.</summary>
    private const float BobHeight = 0.2f, BobPace = 0.25f;

    private readonly VarnoTimer _timer = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private float _from, _to, _part, _start;
    private bool _bobs;

    public bool IsAble;
    /// <summary>The longest hover, in frames.</summary>
    public float MaxHoveringTicks = 180;
    public int HoveringSpeed = Motion.WalkSpeed;
    /// <summary>How far he rises above where he began.</summary>
    public float HoveringHighLimit = 2;

    public bool IsHovering { get; private set; }
    internal bool IsOver => _timer.GetTicks() > MaxHoveringTicks;
    private float Height => hero.Controller.LogicPosition.y * 0.001f;
    private int Speed => hero.Motion.Buffed(HoveringSpeed);

    /// <summary>What a passive skill grants: seconds, a factor on the walking speed, and the height.</summary>
    internal void Grant(SKILL_TABLE row)
    {
        IsAble = true;
        MaxHoveringTicks = row.f_EFFECT_X * VarnoBattleUtility.FPS;
        HoveringSpeed = (int)MathF.Round(row.f_EFFECT_Y * Motion.WalkSpeed);
        HoveringHighLimit = row.f_EFFECT_Z;
    }

    internal void Begin()
    {
        _timer.TimerStart();
        IsHovering = true;
        _start = Height;
        hero.SetStatus(MainStatus.JUMP, SubStatus.JUMP_HOVERING);
        hero.Motion.SetFree(true);
        hero.Motion.Velocity = VInt3.zero;
    }

    public void PlayerStopHovering(bool setFallStatus)
    {
        if (!IsAble) return;
        _timer.TimerStop();
        hero.Motion.SetFree(false);
        IsHovering = _bobs = false;
        UpdateFlyDirection(0);
        if (setFallStatus) hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
    }

    internal void Aside(int way) => hero.Motion.Velocity.x = way * Speed;

    /// <summary>Up (1), down (-1) or level (0).</summary>
    internal void Upright(int way)
    {
        hero.Motion.Velocity.y = way > 0 && Height >= _start + HoveringHighLimit ? 0 : way * Speed;
        UpdateFlyDirection(way);
    }

    /// <summary>Going up he leans back, and forward going down.</summary>
    public void UpdateFlyDirection(int way) => hero.Animator.Lean = IsAble ? -way * Tilt : 0;

    /// <summary>Without a direction he comes to rest and begins to bob.</summary>
    internal void Rest()
    {
        KeyHandling keys = hero.Keys;
        if (keys.IsHeld(ButtonId.UP) || keys.IsHeld(ButtonId.DOWN) || keys.IsHeld(ButtonId.LEFT) || keys.IsHeld(ButtonId.RIGHT)) _bobs = false;
        else if (!_bobs && hero.Motion.Velocity.y == 0) (_bobs, _from, _to) = (true, Height + BobHeight, Height - BobHeight);
    }

    /// <summary>The speed that brings him to the next point of the bob.</summary>
    internal int Bob(int speed)
    {
        if (!_bobs) return speed;
        _part = Math.Clamp(_part + GameLogicUpdateManager.m_fFrameLen * BobPace / MathF.Abs(_from - _to), 0, 1);
        float there = _part * _part, eased = there / (there + (1 - _part) * (1 - _part));
        float goal = _from + (_to - _from) * eased;
        if (_part >= 1) (_part, _from, _to) = (0, _to, _from);
        return (int)MathF.Round((goal - Height) * VarnoBattleUtility.PPU * VarnoBattleUtility.FPS * 1000);
    }
}
