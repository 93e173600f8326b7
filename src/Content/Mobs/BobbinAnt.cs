using static Varno.Content.Mobs.BobbinAnt.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Is thrown, runs off where it lands, and climbs the first wall that it meets. High above the hand that threw it, it falls apart.</summary>
public class BobbinAnt : ClingingEnemy
{
    public enum MainStatus { Fall = 2, Walk, Run, Explosion }

    private const float Dash = 0.5f, Highest = 2, FizzTime = 0.3f, Blast = 0.5f;
    /// <summary>Thousandths a second. It dashes half as fast again.</summary>
    private const int WalkSpeed = 4000;

    private static readonly VInt3 Usual = new(600, 7000, 0);

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    private int _next;
    private float _top;

    /// <summary>It bursts when a hero is so near, in units. 0 for those who only bump.</summary>
    protected float Fuse;
    /// <summary>It does so a moment later.</summary>
    protected bool Fizzes;
    protected EnemyControllerBase? Parent { get; private set; }

    public BobbinAnt() => AimPoint = new(0, 0.4f, 0);

    protected override void OnCreated()
    {
        base.OnCreated();
        AllowAutoAim = false;
    }

    /// <summary>Whoever throws it.</summary>
    public void SetParent(EnemyControllerBase parent) => Parent = parent;

    /// <summary>Throws it: where it looks until it lands, where it runs then (0: on the way it flew), and how fast it flies.</summary>
    public void SetParameter(int borndirection, int walkdirection, VInt3 velocity)
    {
        LetGo();
        (_next, _top, Motion.Velocity) = (walkdirection, NowPos.Y + Highest, velocity);
        UpdateDirection(borndirection);
        Go(Fall);
    }

    protected override void OnSpawned()
    {
        bDeadShock = false;
        ModelTransform!.SceneObject.IsOn = true;
        if (Fuse == 0) Arm(_body, 0);
        int way = Seek() ? Target!.Transform.Position.X > NowPos.X ? 1 : -1 : VarnoBattleUtility.Random(0, 2) * 2 - 1;
        SetParameter(way, 0, Usual with { x = way * Usual.x });
    }

    protected override void OnGone()
    {
        base.OnGone();
        Parent = null;
    }

    protected override void Statuses()
    {
        On(Fall, "fall_loop").Each(LookAhead).Each(Meet).Until(() => Grounded).Then(1);
        On(Fall, 1, "landing").Each(Meet).Then(() => { if (_next != 0) UpdateDirection(_next); Go(Run); });
        On(Run, "run_loop").Sounds("ant_run").Each(() => Move(WalkSpeed * 3 / 2)).For(Dash).Then(Walk);
        On(Walk, "run_loop").Each(() => Move(WalkSpeed));
        // Whoever runs on while it fizzes gets away.
        On(MainStatus.Explosion, 1, "idle_loop").Sounds("ant_fizz").Enter(Stop).Enter(() => FxManager.Instance.Play("fxuse_ember_000", AimPosition, Quaternion.Identity)).For(FizzTime).Then(0);
        On(MainStatus.Explosion, "idle_loop").Sounds("ant_blast").Enter(GoOff).Strikes(0, _body).For(Blast).Then(() => Kill());
    }

    private void LookAhead()
    {
        if (_next == 0 && Motion.Velocity.x != 0) UpdateDirection(Math.Sign(Motion.Velocity.x));
    }

    private bool IsAtHero => Fuse > 0 && !TakesForm && Seek() && Vector3.Distance(Middle(Target!), AimPosition) < Fuse;

    /// <summary>It also goes off on whom it falls. Who fizzes first has to land.</summary>
    private void Meet()
    {
        if (!Fizzes && IsAtHero) Go(MainStatus.Explosion);
    }

    private void Move(int speed)
    {
        if (IsAtHero) Go(MainStatus.Explosion, Fizzes ? 1 : 0);
        else if (NowPos.Y > _top) Kill();
        else Proceed(speed);
    }

    protected virtual void Proceed(int speed)
    {
        if (AtWall && Surface == WallSide.Down && !HasHold) TurnsAtWall();
        else if (AtWall && Surface == WallSide.Down)
        {
            TakeHold(Side > 0 ? WallSide.Right : WallSide.Left);
            UpdateDirection(1);
            // Its dash ends here.
            Go(Walk);
        }
        else if (EndsAhead(speed))
        {
            // The wall that it has climbed ends here.
            if (Surface != WallSide.Down)
            {
                Kill();
                return;
            }
            UpdateDirection(-Side);
        }
        Creep(speed);
    }

    /// <summary>Nothing is left of it but the blast, which stays where it was.</summary>
    private void GoOff()
    {
        Stop();
        Motion.IgnoreGravity = true;
        ModelTransform!.SceneObject.IsOn = false;
        FxManager.Instance.Play("fxuse_em_explosion", AimPosition, Quaternion.Identity);
    }

    protected override void Explosion()
    {
        if (!Is(MainStatus.Explosion)) base.Explosion();
    }
}
