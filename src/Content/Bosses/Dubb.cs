using static Varno.Content.Bosses.Dubb.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A biscuit cutter who gives everybody the same shape: clings to a wall and lets crumbs fall, and bakes a second one of himself in a mist. Together they run and leap
/// across the room, or turn, bounce off the walls and slam; each comes from the other side.
/// </summary>
public class Dubb : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die }

    private const int Touch = 0, Turning = 1, Slam = 2, Crumb = 3, Second = 4, Crumbs = 6, Crossings = 6, Bounces = 2;
    private const float Crash = 2, Clings = 2.4f, High = 3, MistTime = 2, SlamTime = 0.3f, Breath = 0.5f, Below = 0.5f, Turned = 720, Hollow = 2.1f;
    /// <summary>Thousandths a second.</summary>
    private const int JumpSpeed = 15_000, RunSpeed = 9000, RotateSpeed = 15_000, BounceSpeed = 13_000, WallSpeed = 10_000;

    [Part("Spin")] private readonly CollideBullet _spin = null!;
    [Part("Slam")] private readonly CollideBullet _slam = null!;
    [Part("Flour")] private readonly ParticleSystem _flour = null!;

    private readonly Deck<MainStatus> _together = new(Skill2, Skill3, Skill4);
    private DubbSecond? _second;
    private bool _hasCrumbled;
    private int _runs, _bounces;
    private float _wall;

    public Dubb() => BodySlot = Touch;

    /// <summary>He runs first, and leaps after that.</summary>
    protected virtual int BeginsWith => 1;
    /// <summary>Seconds that it turns on the spot.</summary>
    protected virtual float SpinUp => 1;
    private bool HasSecond => _second is { InGame: true, Hp: > 0 };
    /// <summary>He begins nothing before his second has finished, too.</summary>
    protected override int Pause => HasSecond && !_second!.Is(Idle) ? int.MaxValue : 0;

    protected override void OnSpawned()
    {
        _together.Shuffle();
        (_second, _hasCrumbled) = (null, false);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("dubb_ready");
        // He waits for his second, and doesn't look at a wall all that time.
        Rests(Idle).Enter(() => UpdateDirection(Quarry.X < NowPos.X ? -1 : 1));

        On(Skill0, "jump_start").Enter(() => UpdateDirection()).Then(1);
        On(Skill0, 1, "jump_loop").Enter(() => Fly(new(Inside(Side < 0 ? Room.Min.X : Room.Max.X), Room.Min.Y + Clings, 0))).Until(Arrived).Then(3);
        On(Skill0, 3, "skill_03_loop").Enter(() => UpdateDirection(-Side)).Times(Crumbs, 0.5f, Crumble).Until(() => Played > Crumbs * 0.5f + 0.5f).Then(4);
        Falls(Skill0);

        On(Skill1, "jump_start").Enter(() => UpdateDirection()).Then(1);
        On(Skill1, 1, "jump_loop").Enter(() => Fly(new((Room.Min.X + Room.Max.X) / 2, Room.Min.Y + High, 0))).Until(Arrived).Then(3);
        On(Skill1, 3, "jump_loop").Enter(() => { IsAway = true; Effect("fxuse_dubb_mist", AimPosition); Sound("dubb_mist"); }).For(MistTime).Then(ComeOut);
        Falls(Skill1).Then(() => { Bake(); Go(Skill1, 2); });

        // Both end where they have begun, so that the next move comes from both sides, too.
        On(Skill2, "run_start").Enter(() => { _runs = 0; Together(Skill2); TurnToFarWall(); }).Then(BeginsWith);
        On(Skill2, 1, "run_loop").Enter(() => Advance(RunSpeed)).Until(() => AtWall).Then(() => Go(Skill2, ++_runs < Crossings ? 3 : 2));
        On(Skill2, 3, "jump_loop").Enter(() => { Sound("osk_leap"); LeapTo(FarWall, JumpSpeed); }).Until(() => Grounded && Seconds > SlamTime).Then(() => { Land(); TurnToFarWall(); Go(Skill2, ++_runs < Crossings ? 4 : 2); });
        On(Skill2, 4, "landing").Enter(StopX).For(Breath).Then(1);
        On(Skill2, 2, "landing").Enter(StopX).Then(Idle);

        Spins(Skill3, 2, false);
        Spins(Skill4, 4, true);
        Dies(Die).Enter(() => { StayThere(); _second?.Kill(); }).At(0.4f, Explode);
    }

    /// <summary>Turns on the spot, then from wall to wall, and down. One sort also comes down on whoever is below.</summary>
    private void Spins(MainStatus status, int times, bool drops)
    {
        On(status, "skill_04_start").Enter(() => { (_runs, _wall) = (0, Room.Min.X + Room.Max.X - FarWall); Together(status); }).Then(1);
        Turns(1).Enter(() => { StopX(); TurnToFarWall(); }).For(SpinUp).Then(3);
        Turns(3).Strikes(Turning, _spin).Enter(() => { _bounces = 0; Advance(RotateSpeed); }).Until(() => AtWall).Then(() => { Bump(); Go(status, 4); });
        Turns(4, "wheel_loop").Strikes(Turning, _spin).Enter(Bounce).Each(() => { if (drops && _bounces == Bounces - 1 && IsAbove) AimAnew(status, 5); }).Until(() => AtWall).Then(() => { Bump(); Go(status, ++_bounces >= Bounces ? 5 : 4); });
        On(status, 5, "fall_loop").Enter(StopX).Until(() => Grounded).Then(6);
        On(status, 6, "landing").Strikes(Slam, _slam).Enter(() => { Land(); Effect("fxuse_dubb_slam", NowPos); }).For(SlamTime).Then(() => Go(status, ++_runs < times ? 1 : drops ? 7 : 2));
        On(status, 7, "jump_loop").Enter(() => { Sound("osk_leap"); LeapTo(_wall, JumpSpeed); }).Until(() => Grounded && Seconds > SlamTime).Then(2);
        On(status, 2, "skill_04_end").Then(Idle);

        Phase Turns(int phase, string clip = "skill_04_loop") => On(status, phase, clip).With(_flour).Hums("dubb_spin_lp");
    }

    private Phase Falls(MainStatus status)
    {
        On(status, 2, "landing").Enter(() => { StopX(); Land(); }).Then(Idle);
        Phase falls = On(status, 4, "fall_loop").Enter(() => Motion.IgnoreGravity = false).Until(() => Grounded);
        falls.Then(2);
        return falls;
    }

    protected override Enum NextMove()
    {
        if (HasSecond) return _together.Draw();
        _hasCrumbled = !_hasCrumbled;
        return _hasCrumbled ? Skill0 : Skill1;
    }

    private float FarWall => Inside(Room.FarEnd(NowPos.X));
    protected void TurnToFarWall() => UpdateDirection(FarWall > NowPos.X ? 1 : -1);

    private void Fly(Vector3 to)
    {
        Motion.IgnoreGravity = true;
        MoveTo(to, WallSpeed);
        Sound("osk_leap");
    }

    private void Crumble()
    {
        Sound("dubb_crumb");
        Summon(Crumb, NowPos + new Vector3(Side, 1.5f, 0));
    }

    /// <summary>He drops out of the mist to the wall where nobody stands, and looks back into the room.</summary>
    private void ComeOut()
    {
        IsAway = false;
        Go(Skill1, 4);
        float wall = Inside(Room.FarEnd(TargetPos.vec3.X));
        UpdateDirection(wall < NowPos.X ? 1 : -1);
        FallTo(wall);
    }

    /// <summary>The second one comes at the other wall.</summary>
    private void Bake()
    {
        CallCompany();
        if (!HasSecond) Summon(Second, new(FarWall, Room.Min.Y, 0), -Side);
        _second?.Obey();
    }

    protected override void Welcome(EnemyControllerBase mob) => _second = mob as DubbSecond ?? _second;

    /// <summary>The second one does the same, from where he is.</summary>
    private void Together(MainStatus status) => _second?.Do(status);

    private void Bounce()
    {
        UpdateDirection(-Side);
        Motion.Velocity = new(Side * RotateSpeed, BounceSpeed, 0);
    }

    /// <summary>One hears only him: his second does the same a moment later.</summary>
    private void Bump()
    {
        if (IsBoss) Sound("dubb_bounce");
        Shake(Crash);
    }

    private bool IsAbove => Fight.Now.Players.Exists(hero => hero.Hp > 0 && MathF.Abs(hero.Transform.Position.X - NowPos.X) < Below && NowPos.Y > hero.Transform.Position.Y - 1);

    /// <summary>In the air his whole body turns round its hollow middle, like a wheel that one sees from the front.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame || ModelTransform is not { } model) return;
        float turn = _spin.ComponentEnabled && (Is(Skill3) || Is(Skill4)) && !Grounded ? Side * Seconds * Turned % 360 : 0;
        if (turn == 0) Face(Side);
        else model.LocalEuler = new(0, 180, turn);
        float angle = -turn * (MathF.PI / 180);
        model.LocalPosition = model.LocalPosition with { X = Hollow * SteadyMath.Sin(angle), Y = Hollow * (1 - SteadyMath.Cos(angle)) };
    }
}
