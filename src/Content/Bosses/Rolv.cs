using static Varno.Content.Bosses.Rolv.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// BS103. A rolling pin who can't leave a heap alone: runs up and beats, kicks and rises, rushes through, throws flour where somebody stands, and rolls over whoever he has got
/// hold of. At half of his health he gets serious, at two fifths and at one fifth he grabs; until he has done so, nothing hurts him further.
/// </summary>
public sealed class Rolv : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Skill6, Skill7, Skill8, Skill9, Skill10, Die }

    private enum SkillPattern { State1, State2, State3, State4, State5 }

    private const int Body1 = 0, Punch = 1, Kick = 2, Wheel = 3, Dragon = 4, Ground = 5, Grab = 6, Flour = 7, HotFlour = 8, Rolls = 5, RushChance = 31;
    private const float Far = 5, Close = 2, High = 4, Serious = 0.5f, FirstGrab = 0.4f, SecondGrab = 0.2f, RunTime = 1, LineTime = 0.6f, RollTime = 2.5f, Crash = 1.5f, Arm1 = 1.6f;
    private static readonly Vector3 Hand = new(1.9f, 0.95f, 0);

    [Part("Strike")] private readonly CollideBullet _strike = null!;
    [Part("CatchPoint")] private readonly Transform _hand = null!;

    private CatchPlayerTool _hold = null!;
    private SkillPattern _pattern;
    private int _steps, _grabs;
    private bool _isSerious, _mustGrab, _mustGetSerious, _hasHit;

    /// <summary>Thousandths a second.</summary>
    [TemplateField] public int RunSpeed = 6000, DashSpeed = 9000, GrabSpeed = 16_000, HopAhead = 4000, HopRise = 10_000, DragonAhead = 3000, DragonRise = 13_000;

    public Rolv() => BodySlot = Body1;

    protected override int Pause => 200;

    protected override void OnCreated()
    {
        base.OnCreated();
        _hold = SceneObject.GetOrAdd<CatchPlayerTool>();
        (_hold.CatchTransform, _hold.CatchTime) = (_hand, RollTime);
        _strike.HitCallback = _ => { if (Is(Skill6) && Hp > 0) TryHold(); };
    }

    protected override void OnSpawned()
    {
        (_pattern, _steps, _grabs, _isSerious, _mustGrab, _mustGetSerious) = (SkillPattern.State1, 0, 0, false, false, false);
        base.OnSpawned();
    }

    protected override void OnGone()
    {
        _hold.ReleaseTarget();
        base.OnGone();
    }

    protected override void Statuses()
    {
        Enters(Debut, Idle);
        Rests(Idle);
        Move(Skill0, "skill_03").At(0.4f, () => Throw(Flour));
        Move(Skill1, "skill_03").Times(2, 0.5f, () => Throw(HotFlour), 0.4f).Until(() => Played > 1.2f);

        // Punch, kick, a hop that turns, and up.
        On(Skill2, "skill_01_start").Enter(() => { StopX(); UpdateDirection(); }).Then(1);
        On(Skill2, 1, "skill_01_loop").Strikes(Punch, _strike).Enter(() => Sound("rolv_beat")).Then(3);
        On(Skill2, 3, "skill_02_loop").Strikes(Kick, _strike).Enter(() => Hop("rolv_beat")).Until(() => Grounded && Seconds > 0.2f).Then(4);
        On(Skill2, 4, "skill_04_loop").Strikes(Wheel, _strike).Enter(() => { StopX(); Sound("rolv_turn"); }).Then(5);
        Rises(Skill2, 5);
        On(Skill9, "skill_02_start").Enter(() => UpdateDirection()).Then(5);
        Rises(Skill9, 5);

        On(Skill3, "skill_02_start").Enter(() => UpdateDirection()).Then(1);
        On(Skill3, 1, "skill_02_loop").Strikes(Kick, _strike).Enter(() => Hop("rolv_beat")).Until(() => Grounded && Seconds > 0.2f).Then(3);
        On(Skill3, 3, "skill_04_loop").Strikes(Wheel, _strike).Enter(() => { StopX(); Sound("rolv_turn"); }).Then(2);
        On(Skill3, 2, "skill_04_end").Then(Idle);

        Dashes(Skill5, () => Go(Skill5, 2));
        Dashes(Skill10, () => Go(Skill3, 1));

        On(Skill8, "run_loop").Enter(() => { UpdateDirection(); Advance(RunSpeed); }).Until(() => Seconds > RunTime || AtWall || DistanceTo < 1.5f).Then(Skill2);

        On(Skill6, "run_start").Enter(() => { _hasHit = false; UpdateDirection(); WarnAhead(); }).Then(1);
        On(Skill6, 1, "run_loop").Strikes(Punch, _strike).Enter(() => { Advance(GrabSpeed); Sound("rolv_rush"); }).Until(() => AtWall || _hold.IsCatching).Then(() => Go(Skill6, _hold.IsCatching ? 3 : 2));
        On(Skill6, 3, "skill_02_loop").With(_strike).Enter(StopX).Each(_hold.MoveTarget).Times(Rolls, 1, RollOver, 0.5f).Until(() => Seconds > RollTime || !_hold.IsCatching).Then(() => { _hold.ReleaseTarget(); Go(Skill6, 2); });
        On(Skill6, 2, "run_end").Enter(StopX).Then(Idle);

        On(Skill7, "debut").Enter(() => { _isSerious = true; IsInvincible = true; Sound("rolv_serious"); Effect("fxuse_rolv_serious", AimPosition); Shake(Crash); }).Then(() => { IsInvincible = false; Go(Idle); });
        Dies(Die).Enter(() => { IsInvincible = false; _hold.ReleaseTarget(); }).At(0.4f, Explode);
    }

    /// <summary>Up with a fist; who is serious comes down with both.</summary>
    private void Rises(MainStatus status, int phase)
    {
        On(status, phase, "jump_loop").Strikes(Dragon, _strike).Enter(() => { Motion.Velocity = new(Side * DragonAhead, DragonRise, 0); Sound("rolv_rise"); }).Until(() => Motion.Velocity.y <= 0).Then(phase + 1);
        On(status, phase + 1, "fall_loop").Enter(StopX).Until(() => Grounded).Then(() => { Land(); Go(status, _isSerious ? phase + 2 : 2); });
        On(status, phase + 2, "skill_02_loop").Strikes(Ground, _strike).Enter(() => { Effect("fxuse_dubb_slam", NowPos); Shake(Crash); }).Then(2);
        On(status, 2, "landing").Enter(StopX).Then(Idle);
    }

    private void Dashes(MainStatus status, Action then)
    {
        On(status, "run_start").Enter(() => { UpdateDirection(); WarnAhead(); }).Then(1);
        On(status, 1, "run_loop").Strikes(Kick, _strike).Enter(() => { Advance(DashSpeed); Sound("rolv_rush"); }).Until(() => AtWall || Seconds > RunTime * 2 || status == Skill10 && DistanceTo < Close).Then(then);
        On(status, 2, "run_end").Enter(StopX).Then(Idle);
    }

    private float DistanceTo => Target is { } prey && Exists(prey) ? DistanceX(prey) : Far * 2;

    protected override Enum NextMove()
    {
        if (_mustGetSerious && !_isSerious)
        {
            _mustGetSerious = false;
            return Skill7;
        }
        if (_mustGrab)
        {
            _mustGrab = false;
            _grabs++;
            (_pattern, _steps) = (SkillPattern.State1, 0);
            return Skill6;
        }
        float away = DistanceTo, above = MathF.Abs(Target!.Transform.Position.Y - NowPos.Y);
        MainStatus shot = _isSerious ? Skill1 : Skill0;
        switch (_pattern)
        {
            case SkillPattern.State1 when _steps >= 3 || away > Far && VarnoBattleUtility.Random(0, 100) < RushChance:
                (_steps, _pattern) = (0, SkillPattern.State2);
                return Skill5;
            case SkillPattern.State1:
                _steps++;
                return away > Far ? shot : Skill8;
            case SkillPattern.State2:
                _pattern = above > High ? SkillPattern.State4 : SkillPattern.State3;
                return above > High ? Skill9 : away > Close ? Skill10 : Skill3;
            case SkillPattern.State3:
                _pattern = SkillPattern.State5;
                return shot;
            default:
                _pattern = SkillPattern.State1;
                return away > Far ? Skill10 : Skill8;
        }
    }

    private void Hop(string cue)
    {
        Motion.Velocity = new(Side * HopAhead, HopRise, 0);
        Sound(cue);
    }

    private void WarnAhead()
    {
        Vector3 hand = NowPos + new Vector3(0, Hand.Y, 0);
        Warn(hand, hand with { X = Side > 0 ? Room.Max.X : Room.Min.X }, LineTime);
    }

    private void Throw(int slot)
    {
        Vector3 hand = NowPos + Hand with { X = Side * Hand.X };
        Sound("rolv_flour");
        Fire(slot, hand, Toward(hand) with { Z = 0 });
    }

    private void TryHold()
    {
        if (_hasHit || Met(_strike) is not { } prey) return;
        _hasHit = true;
        _hand.LocalPosition = _hand.LocalPosition with { X = Side * Arm1 };
        _hold.CatchTarget(prey);
        if (_hold.IsCatching) Sound("rolv_hold");
    }

    private void RollOver()
    {
        if (_hold.TargetVC is not { } prey) return;
        _hand.LocalPosition = _hand.LocalPosition with { X = Side * Arm1 };
        Sound("rolv_roll");
        Effect("fxhit_slice_000", prey.AimPosition);
        Arm(_strike, Grab);
    }

    /// <summary>At half, at two fifths and at one fifth he first does what he has saved for it.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        int left = Hp - hit.dmg;
        if (!_isSerious && left <= MaxHp * Serious) (hit.dmg, _mustGetSerious) = (Math.Max(0, Hp - (int)(MaxHp * Serious)), true);
        else if (_grabs < 1 && left <= MaxHp * FirstGrab) (hit.dmg, _mustGrab) = (Math.Max(0, Hp - (int)(MaxHp * FirstGrab)), true);
        else if (_grabs < 2 && left <= MaxHp * SecondGrab) (hit.dmg, _mustGrab) = (Math.Max(0, Hp - (int)(MaxHp * SecondGrab)), true);
        return base.Hurt(hit);
    }
}
