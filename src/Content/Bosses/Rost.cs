using static Varno.Content.Bosses.Rost.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Punches whoever is near and runs his glove into the wall, shoots out of his chimney, and throws three chestnuts that open in the air. After those he always runs.</summary>
public class Rost : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Dead = 3, Punch, DashAttack, SemiCharge, Charge, Trap, SceAct }

    private const int Touch = 0, Heavy = 1, Shot = 2, Fist = 3, Burr = 4, Fireworks = 20, Throws = 3;
    private const int DashSpeed = 11_000, ThrowX = 4000, FurtherX = 6000, ThrowY = 54_000, LockByPunch = 2000, LockByDash = 3000;
    private const float Near = 2.5f, ChargeTime = 1.5f, SceneAfter = 15, WaitsForBurrs = 1.3f, WallBeyond = 10, Crash = 2;
    private static readonly Vector3 Chimney = new(1.3f, 2.2f, 0), Pan = new(0, 3.2f, 0), Knuckles = new(2, 0.9f, 0);

    [Part("Fist")] private readonly CollideBullet _fist = null!;
    [Part("ChargeEffect")] private readonly ParticleSystem _charge = null!;

    private readonly List<EnemyControllerBase> _burrs = [];
    private int _thrown, _ticks;

    /// <summary>What he does beside another Warden, always in this order, and always toward somebody.</summary>
    private static readonly MainStatus[] Together = [Trap, SemiCharge, MainStatus.Charge, Trap, DashAttack, SemiCharge, SemiCharge, MainStatus.Charge];

    public Rost() => BodySlot = Touch;

    private bool IsOneOfTwo => AiState == AI_STATE.mob_003;
    protected override bool HasCompany => IsOneOfTwo || base.HasCompany;

    protected override void Statuses()
    {
        Enters(Debut, "rost_hello");
        Readies("rost_ready");
        Rests(Idle);
        Reaches([DashAttack], up: OnLedge);
        Move(Punch, "jab").Strikes(Fist, _fist).Enter(Hit).Each(BreakBurrs);
        Move(DashAttack, "run").Strikes(Fist, _fist).Hums("rost_dash_lp").Trails("smoke").Enter(() => { Swing(); Advance(DashSpeed); }).Each(BreakBurrs).Until(() => AtWall).Then(Bump);
        Move(SemiCharge, "skill_03").Enter(() => Shoot(Shot));
        Move(MainStatus.Charge, "skill_03").With(_charge).Enter(Heat).For(ChargeTime).Then(3);
        On(MainStatus.Charge, 3, "skill_03_loop").Enter(() => { Shoot(Heavy); Shoot(Shot); }).Then(2);
        Move(Trap, "skill_02").Enter(() => { _thrown = 0; CallCompany(); }).Each(Throw).Until(() => _thrown >= Throws && Played > 1);
        On(Trap, 2, "skill_02_end").Enter(StopX).Then(3);
        On(Trap, 3, "idle_loop").For(WaitsForBurrs).Then(DashAttack);
        if (IsOneOfTwo) Omits(Punch);
        Dies(Dead).At(0.4f, Explode);
    }

    /// <summary>A stage's script waits for his great shot ("CTRL_SET_DEAD_CALLEVENT" has given him a call), and he has fought long enough.</summary>
    private bool HasScene => _ticks * GameLogicUpdateManager.m_fFrameLen > SceneAfter && SceneObject.Get<StageObjParam>() is { nEventID: not 0 };

    protected override void OnSpawned()
    {
        _ticks = 0;
        base.OnSpawned();
    }

    public override void LogicUpdate()
    {
        if (Activate && !Is(Debut)) _ticks++;
        base.LogicUpdate();
    }

    protected override void Begin(int status)
    {
        if (status == (int)SceAct) ListScene();
        base.Begin(status);
    }

    /// <summary>Behind a shield he charges one great shot, and stays there: the script goes on when he has reached the last phase.</summary>
    private void ListScene()
    {
        On(SceAct, "skill_03_start").Enter(() =>
        {
            SceneObject.Get<StageObjParam>()?.nEventID = 0;
            IsInvincible = true;
            Effect("fxuse_rost_shield", AimPosition);
            UpdateDirection();
        }).Then(1);
        On(SceAct, 1, "skill_03_start").With(_charge).Enter(Announce).For(ChargeTime).Then(2);
        On(SceAct, 2, "skill_03_loop").Enter(() => { Shoot(Heavy); Shake(Crash); }).Then(3);
        On(SceAct, 3, "idle_loop").Enter(StopX).Each(() => { if (GameLogicUpdateManager.GameFrame % Fireworks == 0) Effect("fxuse_rost_show", NowPos with { X = Quarry.X }); });
    }

    /// <summary>The fire gathers where the shot will leave.</summary>
    private void Heat()
    {
        _charge.Transform.LocalPosition = Chimney with { X = Side * Chimney.X };
        Sound("rost_charge");
    }

    private void Announce()
    {
        Vector3 from = At(Chimney);
        Heat();
        Warn(from, from + WallBeyond * Vector3.Normalize(Toward(from)), ChargeTime);
    }

    protected override Enum NextMove() => HasScene ? SceAct : IsOneOfTwo ? Together[Decisions % Together.Length] : DistanceX(Target!) < Near && !IsStale(Punch) ? Punch : AnyFrom(DashAttack, Trap + 1);

    /// <summary>Guests stand in his way as well as heroes. Only beside another Warden he is careful.</summary>
    private void Swing()
    {
        if (!IsOneOfTwo) Sweep(_fist, Fist);
    }

    private void Hit()
    {
        Swing();
        Sound("rost_punch");
        if (!WallWithin(WallBeyond, Side)) return;
        LockWalls(LockByPunch);
        Crack();
    }

    /// <summary>The wall shakes so much that nobody can kick off it, and no chestnut stays in the air.</summary>
    private void Bump()
    {
        Go(DashAttack, 2);
        Sound("rost_bump");
        Crack();
        LockWalls(LockByDash);
        DestroyAllSpawnedMob();
    }

    private void Crack()
    {
        Effect("fxuse_rost_wall", At(Knuckles));
        Shake(Crash);
    }

    /// <summary>His fist spares nothing, and his own chestnuts least of all.</summary>
    private void BreakBurrs()
    {
        _burrs.RemoveAll(static burr => !burr.InGame);
        foreach (EnemyControllerBase burr in _burrs)
            if (MathF.Abs(burr.AimPosition.X - NowPos.X - Near / 2 * Side) < Near / 2) burr.Kill();
    }

    private void Shoot(int slot)
    {
        Sound("rost_shot");
        FireAt(slot, At(Chimney));
    }

    /// <summary>One after the other, each farther than the one before.</summary>
    private void Throw()
    {
        WeaponStruct pan = EnemyWeapons[Burr];
        if (_thrown >= Throws || pan.LastUseTimer.IsStarted() && pan.LastUseTimer.GetMillisecond() < pan.BulletData!.n_FIRE_SPEED) return;
        pan.LastUseTimer.TimerStart();
        if (Summon(Burr, NowPos + Pan) is { } burr)
        {
            _burrs.Add(burr);
            burr.Motion.Velocity = new((ThrowX + FurtherX * _thrown) * Side, ThrowY, 0);
            Sound("rost_throw");
        }
        _thrown++;
    }
}
