using static Varno.Content.Bosses.CastOfKaolin.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A clay copy of Kaolin, with three launchers and no pillow. It leaps twice and shoots on the way down; whoever is hit by that is chased with the second launcher,
/// whoever isn't gets the third. From near it blows everybody away and runs off.
/// </summary>
public class CastOfKaolin : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Die }

    private const MainStatus FromAbove = (MainStatus)7;
    private const int Touch = 0, Ball = 1, Blast = 2, Feather = 3, Bead = 4;
    private const int IdleWaitTime = 200, JumpSpeed = 9500, Top = 1000, DashSpeed = 11_000, WalkSpeed = 4000, AirShots = 3, Bursts = 2, MostBlasts = 2, FallsAt = -7000, FeatherEvery = 5, BeadEvery = 3;
    private const float Judge = 8, AtkDis = 5, TooHigh = 5, Chase = 3, Sprays = 5, Aims = 0.4f, RestTime = 1, LineTime = 0.9f, Follows = 0.2f, Reach = 6, Ledge = 2, Beyond = 0.5f, Barrel = 1.6f, LandTime = 1;
    /// <summary>From longer bursts nobody would get away.</summary>
    private const float BurstTime = 2.4f;
    private static readonly Vector3 Elbow = new(0.1f, 1.2f, 0);

    [Part("Blast")] private readonly CollideBullet _blast = null!;
    [Part("Mortar")] private readonly Transform _mortar = null!;
    [Part("Sprayer")] private readonly Transform _sprayer = null!;
    [Part("Beads")] private readonly Transform _beads = null!;
    [Part("R Fist")] private readonly Transform _hand = null!;

    private MainStatus _last;
    private Vector3 _way;
    private int _left, _blasts;
    [Tick] private int _until;
    private bool _hasHit;

    public CastOfKaolin() => (BodySlot, IsMirrored) = (Touch, true);

    protected override int Pause => IdleWaitTime;
    private static int Frame => GameLogicUpdateManager.GameFrame;
    /// <summary>Its launcher turns around that, and ends there.</summary>
    private Vector3 Grip => At(Elbow);
    private Vector3 Muzzle => Grip + Barrel * _way;

    protected override void OnSpawned()
    {
        (_last, _blasts, _hasHit, _way) = (Idle, 0, false, Ahead);
        (_mortar.SceneObject.IsOn, _sprayer.SceneObject.IsOn, _beads.SceneObject.IsOn) = (true, false, false);
        base.OnSpawned();
    }

    /// <summary>Whoever knows its launchers knows what comes: feathers for whom it has hit, beads from afar, and the wide one for all else.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        Transform held = Is(Skill2) ? _sprayer : Is(Skill3) ? _beads : _mortar;
        if (held.SceneObject.IsOn) return;
        foreach (Transform launcher in (ReadOnlySpan<Transform>)[_mortar, _sprayer, _beads]) launcher.SceneObject.IsOn = launcher == held;
        Effect("fxhit_clay_000", Muzzle);
    }

    /// <summary>The launcher points where its shots fly, also while it walks.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame) Points(IsShooting, _hand.Position + _way, _hand);
    }

    private bool IsShooting => IsIn(Skill0, 3, 4, 5, 6) || IsIn(Skill1, 3, 4) || IsIn(FromAbove, 3, 5) || IsIn(Skill2, 0, 1, 3, 4, 7) || IsIn(Skill3, 0, 1, 4);

    private bool IsIn(MainStatus status, params ReadOnlySpan<int> phases)
    {
        foreach (int phase in phases)
            if (CheckActStatus((int)status, phase)) return true;
        return false;
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromLights(Debut, "pillow_load");
        Rests(Idle);

        On(Skill0, "jump_start").Enter(() => { (_left, _hasHit) = (AirShots, false); UpdateDirection(); _way = Ahead; StopX(); }).Then(1);
        On(Skill0, 1, "jump_loop").Enter(Leap).Until(Peaks).Then(3);
        On(Skill0, 3, "jump_loop").Enter(Leap).Until(Peaks).Then(4);
        On(Skill0, 4, "skill_01_loop").Enter(() => (Motion.Velocity, Motion.IgnoreGravity) = (VInt3.zero, true)).At(0.1f, ShootBall).For(0.4f).Then(5);
        On(Skill0, 5, "skill_01_loop").Enter(() => { Motion.IgnoreGravity = false; _left--; }).Until(() => Grounded || _left > 0 && Motion.Velocity.y < FallsAt).Then(() => Go(Skill0, Grounded ? 6 : 4));
        On(Skill0, 6, "skill_01_loop").Enter(Land).At(0.3f, ShootBall).For(LandTime).Then(2);
        On(Skill0, 2, "skill_01_end").Then(Idle);

        On(Skill1, "run_start").Enter(() => UpdateDirection()).Then(() => { if (Quarry.Y - NowPos.Y > TooHigh) Go(Skill3); else Go(Skill1, 1); });
        On(Skill1, 1, "run_loop").Enter(() => Advance(DashSpeed)).Until(() => ToQuarry < AtkDis || AtWall).Then(Corner);
        On(Skill1, 3, "skill_01_start").Enter(AimBlast).For(LineTime).Then(4);
        Blasts(Skill1, 4).Then(5);
        RunsOff(Skill1);

        // Whoever is on a ledge is blown off it from the air.
        Hangs(FromAbove, "skill_01_start", RiseTo).Enter(AimBlast).For(LineTime).Then(5);
        Blasts(FromAbove, 5).Then(4);
        On(FromAbove, 2, "landing").Enter(StopX).Then(Skill1, 5);

        On(Skill2, "skill_01_start").Enter(() => { UpdateDirection(); StopX(); Load(); }).For(LineTime).Then(1);
        On(Skill2, 1, "run_loop").Enter(() => Advance(DashSpeed)).Until(() => ToQuarry < Chase || AtWall).Then(7);
        // Whoever is quick gets behind it now.
        On(Skill2, 7, "skill_01_loop").Enter(StopX).For(Aims).Then(() => { _until = Frame + (int)(Sprays * 20); Go(Skill2, 3); });
        On(Skill2, 3, "skill_01_loop").Enter(StopX).Each(() => Shoot(Feather, FeatherEvery)).Until(() => Frame > _until || ToQuarry > Chase).Then(() => Go(Skill2, Frame > _until ? 5 : 4));
        On(Skill2, 4, "run_loop").Enter(() => UpdateDirection(Quarry.X > NowPos.X ? 1 : -1)).Each(() => { Shoot(Feather, FeatherEvery); Advance(WalkSpeed); }).Until(() => Frame > _until || ToQuarry < Chase - 1).Then(() => Go(Skill2, Frame > _until ? 5 : 3));
        RunsOff(Skill2);

        On(Skill3, "skill_01_start").Enter(() => { _left = Bursts; UpdateDirection(); StopX(); Load(); }).For(LineTime).Then(1);
        On(Skill3, 1, "skill_01_loop").Each(() => Shoot(Bead, BeadEvery)).For(BurstTime).Then(() => Go(Skill3, --_left > 0 ? 3 : 2));
        On(Skill3, 3, "idle_loop").For(RestTime - LineTime / 2).Then(4);
        On(Skill3, 4, "skill_01_start").Enter(() => { UpdateDirection(); Load(); }).For(LineTime).Then(1);
        On(Skill3, 2, "skill_01_end").Then(Idle);

        Dies(Die).Enter(() => Motion.IgnoreGravity = false).At(0.9f, LieDown);
    }

    /// <summary>It has run up to somebody, or into a wall before it came near him.</summary>
    private void Corner()
    {
        StopX();
        if (ToQuarry >= AtkDis) Go(Skill1, 2);
        else if (Quarry.Y - NowPos.Y > Ledge) Go(FromAbove);
        else Go(Skill1, 3);
    }

    /// <summary>As high as whoever is up there.</summary>
    private void RiseTo()
    {
        float gravity = Math.Abs(VarnoBattleUtility.FP_Gravity.i) / 1000f;
        Motion.Velocity = new(0, (int)(MathF.Sqrt(2 * gravity * MathF.Max(Ledge, Quarry.Y - NowPos.Y)) * 1000), 0);
        Sound("osk_leap");
    }

    private void AimBlast()
    {
        StopX();
        UpdateDirection(Quarry.X > NowPos.X ? 1 : -1);
        _way = Ahead;
        Warn(Muzzle, Muzzle + Reach * Ahead, LineTime);
        Sound("pillow_load");
    }

    private Phase Blasts(MainStatus status, int phase) => On(status, phase, "skill_01_loop").Strikes(Blast, _blast).Enter(() => { Effect("fxuse_pillow_blast", Muzzle + Reach / 2 * Ahead); Sound("pillow_blast"); });

    /// <summary>It runs to the wall that is nearer, and turns round. Nobody minds being in its way.</summary>
    private void RunsOff(MainStatus status)
    {
        On(status, 5, "run_start").Enter(() => { StopX(); Harmless(); UpdateDirection(NowPos.X > Room.Center.X ? 1 : -1); }).Then(6);
        On(status, 6, "run_loop").Enter(() => { Advance(DashSpeed); Sound("pillow_run"); }).Until(() => AtWall || WallWithin(1.5f, Side)).Then(2);
        On(status, 2, "run_end").Enter(() => { Recover(); UpdateDirection(-Side); }).Then(Idle);
    }

    protected override Enum NextMove()
    {
        if (_last == Skill0) return _last = _hasHit ? Skill2 : Skill3;
        bool isNear = Target is { } prey && MathF.Abs(prey.Transform.Position.X - NowPos.X) < Judge;
        _blasts = isNear && _blasts < MostBlasts ? _blasts + 1 : 0;
        return _last = _blasts > 0 ? Skill1 : Skill0;
    }

    private void Leap()
    {
        Motion.Velocity = new(0, JumpSpeed, 0);
        Sound("osk_leap");
    }

    private bool Peaks() => Motion.Velocity.y < Top;

    private void ShootBall()
    {
        Sound("pillow_shot");
        if (Fire(Ball, Muzzle, Ahead) is { } ball) ball.HitCallback = met => _hasHit |= VarnoBattleUtility.GetHitTargetVarnoCharacter(met as Collider2D) is not null;
    }

    /// <summary>A line shows where the first shots go.</summary>
    private void Load()
    {
        _way = Vector3.Normalize(Middle() - Grip);
        Warn(Muzzle, Muzzle + Reach * _way, LineTime);
        Sound("pillow_load");
    }

    private Vector3 Middle() => Quarry with { Z = 0 } + new Vector3(0, 1, 0);

    /// <summary>The launcher follows whom it aims at, a little late. It doesn't turn round: whoever gets behind it is safe for a while.</summary>
    private void Shoot(int slot, int every)
    {
        Vector3 way = Middle() - Grip;
        if (way.X * Side > 0) _way = Vector3.Normalize(Vector3.Lerp(_way, Vector3.Normalize(way), Follows));
        if (Frame % every != 0) return;
        Sound(slot == Feather ? "pillow_feather" : "pillow_bead");
        // Whoever moves on gets away.
        if (Fire(slot, Muzzle, _way) is BasicBullet { GetBulletData: var row } shot) shot.FreeDISTANCE = MathF.Min(row.f_DISTANCE, Toward(Muzzle).Length() + Beyond);
    }
}
