using static Varno.Content.Bosses.Rond.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A serving dome who sees that nobody leaves the table: leaps as high as his guest and cuts straight through the room, serves slices, and sends a napkin ring along
/// the walls. With the dome on his arm nothing hurts him from the front, and he charges behind it; but whoever serves lifts it. He serves whole courses.
/// </summary>
public class Rond : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill_01 = 3, Skill_02, Skill_03, Skill_04, NextAction, ShieldOn, ShieldOff, Die }

    /// <summary>Those who come when he cuts.</summary>
    private const int AtCut = 998;
    private const int Touch = 0, Cut = 1, Slice = 2, Ring = 3, Charge = 4, Dome = 1;
    private const float SameHeight = 0.4f, Rises = 0.3f, Crash = 1.5f, DomeAt = 1.5f, Above = 1, LiftTime = 0.2f;
    /// <summary>Thousandths a second.</summary>
    private const int DashSpeed = 13_000, JumpSpeed = 13_000;
    private static readonly Vector3 Knife = new(1.9f, 0.8f, 0), Over = new(0, 3.6f, 0);
    private static readonly Quaternion Raised = Rotations.Euler(-150, 0, 0);

    [Part("Cut")] private readonly CollideBullet _cut = null!;
    [Part("ShieldCollider")] private readonly Transform _guard = null!;
    [Part("Dome Back")] private readonly Transform _onBack = null!;
    [Part("Dome Arm")] private readonly Transform _onArm = null!;
    [Part("L Arm")] private readonly Transform _arm = null!;

    private readonly Queue<MainStatus> _courses = new();
    private MainStatus _last;
    private RondRing? _ring;
    private bool _hasDome;
    /// <summary>How far the dome is up.</summary>
    private float _lifted;

    /// <summary>His dome is before him to both sides.</summary>
    public Rond() => (BodySlot, IsMirrored) = (Touch, true);

    protected override bool HasCompany => AiState is AI_STATE.mob_002 or AI_STATE.mob_004;
    /// <summary>He comes with the dome on his arm, and serves whole courses from the start. All others leave it on their backs.</summary>
    protected virtual bool HoldsDome => AiState > AI_STATE.mob_002;

    /// <summary>Only before he begins.</summary>
    protected override int Pause => _last == Idle ? EnemyData!.n_AI_TIMER : 0;

    protected override void OnSpawned()
    {
        _courses.Clear();
        (_last, _ring) = (Idle, null);
        Hold(false);
        base.OnSpawned();
    }

    protected override void StartFight()
    {
        Hold(HoldsDome);
        base.StartFight();
    }

    protected override void PassStance(StateText state)
    {
        if (state.Pass(_hasDome) is var dome && dome != _hasDome) Hold(dome);
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("rond_ready");
        Rests(Idle);
        if (HoldsDome) On(Debut, 3, "debut").At(0.4f, () => Take(true)).Then(StartFight);

        On(Skill_01, "jump_start").Enter(() => { UpdateDirection(); StopX(); }).Then(1);
        On(Skill_01, 1, "jump_loop").Enter(Leap).Until(() => Seconds > Rises && (IsLevel || Grounded)).Then(2);
        On(Skill_01, 2, "skill_01_start").Enter(Aim).Then(3);
        On(Skill_01, 3, "skill_01_loop").Strikes(Cut, _cut).Trails("iron").Enter(() => Rush("rond_cut", Skill_01)).Until(() => AtWall).Then(4);
        On(Skill_01, 4, "fall_loop").Enter(() => { StopX(); (IsInvincible, Motion.IgnoreGravity) = (false, false); }).Until(() => Grounded).Then(5);
        On(Skill_01, 5, "landing").Enter(Land).Then(Idle);

        Move(Skill_02, "skill_01", warns: () => Sound("rond_whet")).At(0.35f, () => { Sound("rond_slice"); Fire(Slice, NowPos + Knife with { X = Side * Knife.X }, Ahead); });
        Move(Skill_03, "skill_03").Enter(Polish).At(0.35f, Roll);
        Move(Skill_04, "run", warns: () => Sound("rond_brace")).Strikes(Charge, _cut).Trails("bronze").Enter(() => Rush("rond_charge", Skill_04)).Until(() => AtWall).Then(() => { Sound("rond_bump"); Shake(Crash); Go(Skill_04, 2); });

        On(ShieldOn, "skill_02_start").Enter(() => { Take(true); Invite(ShieldOn); }).Then(Idle);
        On(ShieldOff, "skill_02_start").Enter(() => Take(false)).Then(Idle);
        if (!HoldsDome) Omits(Skill_04, ShieldOn, ShieldOff);
        Dies(Die).Enter(() => { StayThere(); IsInvincible = false; }).At(0.4f, Explode);
    }

    protected override Enum NextMove()
    {
        if (_courses.Count == 0 && (HoldsDome || IsCross))
            foreach (MainStatus course in Menu(VarnoBattleUtility.Random(0, 100))) _courses.Enqueue(course);
        // What has just been served twice is off the menu.
        while (_courses.TryPeek(out MainStatus next) && IsStale(next)) _courses.Dequeue();
        return _last = _courses.Count > 0 ? _courses.Dequeue() : InBetween();
    }

    /// <summary>When no course is served.</summary>
    protected virtual MainStatus InBetween() => AnyFrom(_last is Skill_01 or Skill_04 ? Skill_02 : Skill_01, _hasDome && _last is not (Skill_01 or Skill_04) ? NextAction : Skill_04);

    /// <summary>Rings first, then something sharp. After that he changes hands, if he does.</summary>
    private MainStatus[] Menu(int guest)
    {
        if (!HoldsDome) return guest switch { < 25 => [Skill_03, Skill_03, Skill_01, Skill_01], < 50 => [Skill_03, Skill_03, Skill_02, Skill_02], _ => [] };
        MainStatus change = _hasDome ? ShieldOff : ShieldOn, rush = _hasDome ? Skill_04 : Skill_01;
        return guest switch
        {
            < 20 => [Skill_03, Skill_03, VarnoBattleUtility.Random(0, 20) < 10 ? Skill_01 : rush, change],
            < 40 => [Skill_03, Skill_03, Skill_02, Skill_02, change],
            < 60 when Hp < MaxHp / 2 => [Skill_03, Skill_03, Skill_02, Skill_02, rush, rush, change],
            _ => [],
        };
    }

    /// <summary>Others come to the table with some of his moves.</summary>
    protected virtual void Invite(MainStatus move)
    {
        if (move == Skill_03) CallCompany(every: 10);
        if (move == Skill_01) CallCompany(calls: AtCut);
    }

    private void Take(bool dome)
    {
        UpdateDirection();
        Hold(dome);
        Sound("rond_dome");
    }

    /// <summary>On his arm the dome covers him in front.</summary>
    private void Hold(bool dome)
    {
        (_hasDome, _onArm.SceneObject.IsOn, _onBack.SceneObject.IsOn, _guard.SceneObject.IsOn) = (dome, dome, !dome, dome);
        GuardTransform!.Clear();
        if (dome) GuardTransform.Add(Dome);
    }

    /// <summary>He serves slices and rings from under the dome, and takes it up over his head: until he rests again he stands open.</summary>
    private bool Lifts => Is(ShieldOn) || (Is(Skill_02) || Is(Skill_03)) && !CheckActStatus((int)Skill_02, 0) && !CheckActStatus((int)Skill_03, 0);

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        _guard.SceneObject.IsOn = _hasDome && !Lifts;
    }

    private bool IsLevel => Target is { } guest && Exists(guest) && MathF.Abs(guest.Transform.Position.Y - NowPos.Y) < SameHeight;

    /// <summary>A little higher than his guest stands.</summary>
    private void Leap()
    {
        float rise = Target is { } guest && Exists(guest) ? guest.Transform.Position.Y - NowPos.Y + Above : 0;
        int speed = (int)MathF.Sqrt(2 * Math.Abs(VarnoBattleUtility.FP_Gravity.i) * MathF.Max(0, rise) * 1000);
        Motion.Velocity = new(0, Math.Max(JumpSpeed, speed), 0);
        Sound("osk_leap");
    }

    private void Aim()
    {
        (IsInvincible, Motion.IgnoreGravity) = (true, true);
        Stop();
        if (IsLevel) Controller.SetLogicPosition(new VInt3(NowPos with { Y = Target!.Transform.Position.Y }));
        UpdateDirection();
        Vector3 knife = NowPos + new Vector3(0, Knife.Y, 0);
        Warn(knife, knife with { X = Side > 0 ? Room.Max.X : Room.Min.X }, 1);
        Sound("rond_aim");
    }

    private void Rush(string cue, MainStatus move)
    {
        Advance(DashSpeed);
        Sound(cue);
        Invite(move);
    }

    /// <summary>The ring hangs above him until it is polished.</summary>
    private void Polish()
    {
        Sound("rond_ring");
        Invite(Skill_03);
        _ring = Fire(Ring, NowPos + Over, Ahead) as RondRing;
        _ring?.SetOwner(this);
    }

    private void Roll()
    {
        _ring?.Shoot();
        _ring = null;
    }

    /// <summary>The dome is always in front of him. Whatever takes him out of his move, his ring rolls.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!Is(Skill_03)) Roll();
        if (!InGame) return;
        float step = GameTime.Delta / LiftTime;
        _lifted = Math.Clamp(_lifted + (_hasDome && Lifts ? step : -step), 0, 1);
        if (!_hasDome) return;
        _guard.LocalPosition = _guard.LocalPosition with { X = Side * DomeAt };
        if (_lifted > 0) _arm.LocalRotation = Quaternion.Slerp(_arm.LocalRotation, Raised, _lifted);
    }
}
