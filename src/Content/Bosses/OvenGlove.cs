using static Varno.Content.Bosses.OvenGlove.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>One of Hask's oven gloves. It kindly carries whoever stands on it, for three seconds; others it comes down on.</summary>
public class OvenGlove : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Move, Swing, Thunder }

    private const int Shock = 0, Slam = 1, Patience = 3000;
    private const int Steps = 500, Slowest = 6, Fastest = 12, Rises = 12_000, Drops = 15_000, Heavier = 2400, Returns = 3000;
    private const float Stretch = 4, Beyond = 1.8f, Behind = 1.2f, Toward = 3.6f, Half = 0.4f, Wide = 1.5f, Top = 0.5f, Reach = 0.6f, LetsGo = 4, Hurts = 1, Crash = 2;

    [Part("SwingCollider")] private readonly CollideBullet _slam = null!;
    [Part("ThunderCollider")] private readonly CollideBullet _shock = null!;
    [Part("Sparks")] private readonly ParticleSystem _sparks = null!;
    [Part("BlockCollider")] private readonly BoxCollider2D _top = null!;

    private readonly VarnoTimer _borne = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    /// <summary>Every player's copy draws the same.</summary>
    private readonly SRandom _dice = new(1);
    private float _home, _outside, _from, _to, _fallsFrom;
    private int _speed;

    /// <summary>How fast it walks, of what it once did, and whether anything still sparks in it.</summary>
    protected float Pace { get; set; } = 1;
    protected bool HasSparks { get; set; } = true;

    /// <summary>What it loses of its speed in each tick when it rises.</summary>
    protected virtual int Tires => 800;

    /// <summary>What it comes down on.</summary>
    public float Floor { get; set; }

    protected override void OnSpawned()
    {
        (AllowAutoAim, bDeadShock, Motion.IgnoreGravity) = (false, false, true);
        _home = NowPos.Y;
        _outside = Side;
        float near = NowPos.X - Side * Behind, far = NowPos.X + Side * (Stretch + Beyond);
        (_from, _to) = (MathF.Min(near, far), MathF.Max(near, far));
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle).Enter(Halt).Each(() => Choose(Move));
        On(Move).Enter(() => { _borne.TimerStop(); Walk(); }).Each(Patrol).For(4).Then(Attack);
        On(Swing).Enter(() => { Motion.Velocity = new(0, Rises, 0); PlaySE("BossSE", "hask_glove"); }).Each(() => Speed(-Tires)).Until(() => Motion.Velocity.y < 0).Then(1);
        On(Swing, 1).Enter(Aim).For(1).Then(2);
        On(Swing, 2).With(_slam).Enter(Fall).Each(Press).Until(() => NowPos.Y <= Floor + Reach + Half).Then(3);
        On(Swing, 3).Enter(Land).For(1).Then(4);
        On(Swing, 4).Enter(() => Motion.Velocity = new(0, Returns, 0)).Until(() => NowPos.Y >= _home).Then(Idle);
        On(Thunder).Enter(Halt).For(0.3f).Then(1);
        On(Thunder, 1).With(_sparks).Hums("hask_spark_lp").Enter(() => ActiveShake(1)).For(1).Then(2);
        On(Thunder, 2).With(_sparks).Hums("hask_spark_lp").Strikes(Shock, _shock).For(1.4f).Then(Idle);
    }

    /// <summary>Only the host decides; all players' copies do it.</summary>
    private void Choose(MainStatus next)
    {
        if (CheckHost()) UploadEnemyStatus((int)next, number: VarnoBattleUtility.Random(Slowest, Fastest));
    }

    /// <summary>Each way has a speed of its own.</summary>
    protected override void Begin(int status)
    {
        _speed = (Heard?.nParam0 ?? Slowest) * Steps;
        _dice.Seed(Fight.SeedOf($"{sNetSerialID},{_speed},{Heard?.SelfPosX}"));
        base.Begin(status);
    }

    private void Attack()
    {
        Go(Idle);
        bool isBelow = Seek() && Target!.Transform.Position.X is var x && x >= _from && x <= _to;
        if (isBelow && (!HasSparks || VarnoBattleUtility.Random(0, 4) != 3)) Choose(Swing);
        else if (HasSparks) Choose(Thunder);
    }

    private void Patrol()
    {
        float way = (NowPos.X - (_outside > 0 ? _from + Behind : _to - Behind)) * _outside;
        if (way > Stretch && Side == _outside || way < 0 && Side != _outside)
        {
            UpdateDirection(-Side);
            _speed = _dice.Range(Slowest, Fastest) * Steps;
        }
        Walk();
        if (!Fight.Now.Players.Exists(Stands)) _borne.TimerStop();
        else if (!_borne.IsStarted()) _borne.TimerStart();
        else if (HasSparks && _borne.GetMillisecond() > Patience) { _borne.TimerStop(); Go(Thunder); }
    }

    private void Walk() => Advance((int)(_speed * Pace));

    private bool Stands(VarnoCharacter hero) => hero.Transform.Position - NowPos is var way && MathF.Abs(way.X) < Wide && MathF.Abs(way.Y - Top) < Reach;

    private void Halt() => Motion.Velocity = VInt3.zero;
    private void Speed(int more) => Motion.Velocity = Motion.Velocity with { y = Motion.Velocity.y + more };

    private void Aim()
    {
        Halt();
        Vector3 over = NowPos with { X = TargetPos.vec3.X };
        Warn(over, over with { Y = Floor }, 1);
    }

    private void Fall()
    {
        Motion.Velocity = new((int)((TargetPos.vec3.X - NowPos.X) * Toward * 1000), -Drops, 0);
        _fallsFrom = NowPos.Y;
    }

    /// <summary>It hurts as soon as it has got going, and holds whoever stands on it until it is near the floor.</summary>
    private void Press()
    {
        Speed(-Heavier);
        if (!_slam.IsActivate && NowPos.Y < _fallsFrom - Hurts) Arm(_slam, Slam);
        if (NowPos.Y < Floor + LetsGo) _top.SceneObject.IsOn = false;
    }

    private void Land()
    {
        Halt();
        _top.SceneObject.IsOn = true;
        Controller.SetLogicPosition(new VInt3(NowPos with { Y = Floor + Half }));
        // Nobody stays inside it.
        _top.Transform.Position = NowPos;
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (MathF.Abs(hero.Transform.Position.X - NowPos.X) < Wide && hero.Transform.Position.Y < NowPos.Y) hero.Controller.CheckCanMovePositionX(_top);
        FxManager.Instance.Play("fxuse_boss_landing", NowPos with { Y = Floor }, Quaternion.Identity);
        PlaySE("BossSE", "boss_landing");
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, Crash);
    }

    /// <summary>Nothing gets through an oven glove.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);
}
