using static Varno.Content.Bosses.Harl.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A well who sends out his bucket. Whoever it brings is sent out once more, against the wall. He also leaps, and shoves those who stand near. Shots stick in the bucket as long as it is out.</summary>
public class Harl : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, ShootClaw = 3, Jump, PushAttack, IdleWaitNet, PullClaw, Dead }

    private const int Touch = 0, Hands = 1, Iron = 1, Shoves = 40, WalkSpeed = 1500, JumpSpeed = 22_000;
    private const float Near = 2, LineTime = 0.9f, Throws = 15, Pulls = 12, Slam = 300, Pushes = 5, Behind = 1;
    private static readonly Vector3 Hand = new(1.5f, 1.1f, 0);

    [Part("Bucket")] private readonly SentPart _bucket = null!;
    [Part("Bucket")] private readonly CollideBullet _rim = null!;
    [Part("Bucket")] private readonly CatchPlayerTool _grip = null!;
    [Part("BucketModel")] private readonly Transform _shell = null!;
    [Part("Guard")] private readonly Transform _guard = null!;
    [Part("Chain")] private readonly Transform _chain = null!;
    [Part("Push")] private readonly CollideBullet _push = null!;
    [Part("Smoke")] private readonly ParticleSystem _smoke = null!;

    /// <summary>How long his chain is.</summary>
    [TemplateField] public float Reach = 8;

    private bool _pulled;

    public Harl() => BodySlot = Touch;

    /// <summary>He has left his bucket at home, and only shoves and leaps.</summary>
    protected virtual bool HasNoBucket => AiState == AI_STATE.mob_003;

    private Vector3 End => At(Hand) + Reach * Ahead;
    /// <summary>Where the bucket goes: also up to a ledge.</summary>
    private Vector3 _end;

    protected override void OnCreated()
    {
        base.OnCreated();
        _rim.HitCallback = _ => { if (Is(ShootClaw) && Hp > 0) _grip.CatchTarget(Met(_rim)); };
    }

    protected override void OnSpawned()
    {
        _shell.SceneObject.IsOn = _chain.SceneObject.IsOn = !HasNoBucket;
        _guard.SceneObject.IsOn = false;
        base.OnSpawned();
        GuardTransform!.Add(Iron);
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("harl_ready");
        Rests(Idle);
        Reaches([PushAttack], up: OnLedge);
        // It begins behind whoever stands in him.
        Move(ShootClaw, "skill_01", warns: Aim).Strikes(Hands, _rim).Enter(() => { _bucket.Put(ShotFrom(_bucket.Place, Ahead)); Throw(_end); }).Until(() => _bucket.Arrived || _grip.IsCatching).Then(3);
        On(ShootClaw, 3, "skill_01_loop").Enter(Pull).Until(() => _bucket.Arrived).Then(() => { if (_grip.IsCatching) Go(Idle); else Go(ShootClaw, 2); });
        Move(PullClaw, "skill_01").Enter(() => Throw(End)).Until(() => _bucket.Arrived || IsAtWall(_bucket.Place)).Then(LetGo);
        On(PullClaw, 3, "skill_01_loop").Enter(Pull).Until(() => _bucket.Arrived).Then(2);
        Lands(Jump, Move(Jump, "jump", "landing").Enter(() => { LeapOnto(TargetPos.vec3, JumpSpeed); Sound("osk_leap"); }));
        Move(PushAttack, "skill_02").Strikes(Hands, _push).Enter(() => { Advance(WalkSpeed); Sound("harl_push"); }).Until(() => Played > Pushes || AtWall);
        // He comes along while he lifts his hand.
        On(PushAttack, "skill_02_start").Enter(() => UpdateDirection()).At(0.35f, () => Advance(WalkSpeed)).Then(1);
        if (HasNoBucket) Omits(ShootClaw, PullClaw);
        Dies(Dead).Enter(() => { StayThere(); _bucket.Return(Pulls); }).At(0.4f, Explode);
    }

    protected override Enum NextMove()
    {
        if (HasNoBucket) return Vary(static () => VarnoBattleUtility.Random(0, 100) < Shoves ? PushAttack : Jump);
        // Whoever has just been brought gets a moment's peace from the bucket.
        bool rests = _pulled;
        if (_pulled = _grip.IsCatching) return PullClaw;
        bool hasRoom = !rests && DistanceX(Target!) < Hand.X + Reach + 1 && HasRoom;
        return AnyFrom(hasRoom ? ShootClaw : Jump, DistanceX(Target!) < Near || !hasRoom && IsStale(Jump) ? IdleWaitNet : PushAttack);
    }

    /// <summary>At a wall he doesn't throw.</summary>
    protected virtual bool HasRoom => NowPos.X - Room.Min.X > Near && Room.Max.X - NowPos.X > Near;

    private void Aim()
    {
        Vector3 way = Toward(At(Hand));
        _end = way.Y > OnLedge ? At(Hand) + Reach * Vector3.Normalize(way) : End;
        Warn(At(Hand), _end, LineTime);
    }

    private void Throw(Vector3 to)
    {
        Sound("harl_bucket");
        _bucket.Send(to with { X = Inside(to.X, 0.6f) }, Throws);
    }

    private void Pull()
    {
        _bucket.Return(Pulls);
        Sound("harl_pull");
        if (_grip.IsCatching) Sound("harl_catch");
    }

    private bool IsAtWall(Vector3 bucket) => (Side > 0 ? Room.Max.X - bucket.X : bucket.X - Room.Min.X) < Near;

    /// <summary>Whoever hangs there meets the wall.</summary>
    private void LetGo()
    {
        Go(PullClaw, 3);
        if (!_grip.IsCatching) return;
        _grip.ReleaseTarget();
        Arm(_rim, Hands);
        _rim.SetDuration((long)Slam);
        Effect("fxhit_iron_000", _bucket.Place);
        Sound("harl_slam");
        Shake(1);
    }

    /// <summary>While his bucket is out, shots meet it instead of him.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        _guard.SceneObject.IsOn = Hp > 0 && (Is(ShootClaw) || Is(PullClaw)) && !_bucket.Arrived;
    }

    /// <summary>Whoever is in the bucket looks out of it; nobody else stands behind it.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        _shell.LocalPosition = _shell.LocalPosition with { Z = _grip.IsCatching ? 0 : Behind };
    }

    /// <summary>Below half of his health he smokes.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        int left = base.Hurt(hit);
        if (left > 0 && left < MaxHp / 2 && !_smoke.IsPlaying) _smoke.Play();
        return left;
    }

    protected override void OnGone()
    {
        _grip.ReleaseTarget();
        _smoke.Stop();
        base.OnGone();
    }
}
