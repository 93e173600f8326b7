using static Varno.Content.Mobs.SauceboatDriver.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>
/// Drives to and fro, drifts round before walls and when somebody gets behind it, and shoots at whoever is right ahead.
/// Its driver can be beaten alone: then his boat carries whoever stands on it as far as the next wall.
/// </summary>
public class SauceboatDriver : EnemyLoopBase
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Drive, Drift, Adrift }

    private const int TopSpeed = 6000, Gain = 500, Gravy = 0, DriverPart = 1;
    private const float Feeler = 3, TurnTime = 0.5f, StraightenTime = 0.2f;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("ShootPoint")] private readonly Transform _spout = null!;
    [Part("Driver")] private readonly Transform _driver = null!;
    [Part("Seat")] private readonly Transform _seat = null!;
    [Part("Deck")] private readonly Transform _deck = null!;

    private int _driverHp, _seen;

    /// <summary>Whoever aims at the boat means its driver.</summary>
    public SauceboatDriver() => AimPoint = new(0, 1.2f, 0);

    protected override void OnSpawned()
    {
        (_driverHp, _seen) = (Hp / 2, Side);
        Man(true);
        Arm(_body, 1);
        Advance(TopSpeed);
        Go(Drive);
    }

    protected override void Statuses()
    {
        On(Drive, "run_loop").Each(Steer);
        On(Drift, "drift").Enter(BeginDrift).Each(Accelerate).For(TurnTime).Then(1);
        On(Drift, 1, "run_loop").Enter(() => Face(-Side)).Each(Accelerate).For(StraightenTime).Then(() => { PlaySE("EnemySE", "em019_straight", ForceTrigger: IsSeen); ContinueIdleSETime(); Go(_driverHp > 0 ? Drive : Adrift); });
        On(Adrift, "run_loop").Enter(() => { Face(Side); ContinueIdleSETime(); }).Each(Accelerate).Until(() => AtWall).Then(Crash);
    }

    private bool IsSeen => VarnoBattleUtility.IsInsideScreen(NowPos);

    private void Man(bool isThere)
    {
        AllowAutoAim = _driver.SceneObject.IsOn = _seat.SceneObject.IsOn = isThere;
        _deck.SceneObject.IsOn = !isThere;
    }

    private void Accelerate()
    {
        int speed = Motion.Velocity.x + Side * Gain;
        if (Math.Abs(speed) < TopSpeed) Motion.Velocity.x = speed;
    }

    private void BeginDrift()
    {
        PauseIdleSETime();
        PlaySE("EnemySE", "em019_drift", ForceTrigger: IsSeen);
        FxManager.Instance.Play("OBJ_DASH_SMOKE", NowPos, Quaternion.Identity);
    }

    private bool Feels(int layers)
    {
        Vector3 bow = Controller.GetNewNowBounds().Center;
        return VarnoBattleUtility.RaycastIgnoreSelf(new(bow.X, bow.Y), new(Side, 0), Feeler, layers, Transform).Found;
    }

    private void Steer()
    {
        int side = Seek() ? MathF.Sign(Middle(Target!).X - AimPosition.X) : _seen;
        bool isPassed = side != Side && side != _seen;
        _seen = side;
        Accelerate();
        if (Motion.AtPit || Feels(Controller.collisionMask)) Go(Drift);
        else if (isPassed) Decide(Drift);
        else if (IsReady(Gravy) && Feels(targetMask)) Fire(Gravy, _spout, Ahead);
    }

    public override int Hurt(HurtPassParam hit)
    {
        int before = Hp + hit.Told;
        base.Hurt(hit);
        if (hit.nSubPartID != DriverPart || _driverHp < 1) return Hp;
        _driverHp -= before - Hp;
        if (_driverHp < 1 && Hp > 0) LoseDriver();
        return Hp;
    }

    /// <summary>A wall may have turned it round already.</summary>
    protected override void Begin(int status)
    {
        if (Is(Drive)) base.Begin(status);
    }

    private void Crash()
    {
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 1f);
        Kill();
    }

    private void LoseDriver()
    {
        Man(false);
        _body.BackToPool();
        if (ExplodeSE is [var sheet, var cue, ..]) PlaySE(sheet, cue);
        FxManager.Instance.Play(Burst, _driver.Position, Quaternion.Identity);
        // Whoever is half round comes round first.
        if (!Is(Drift)) Go(Adrift);
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame && CheckActStatus((int)Drift, 0)) ShowTurn(AiTimer.GetMillisecond() * 0.001f / TurnTime);
    }
}
