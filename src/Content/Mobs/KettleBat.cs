using static Varno.Content.Mobs.KettleBat.EmState;

namespace Varno.Content.Mobs;

/// <summary>Comes down from above, flies over a hero's head, drops what has boiled, and fills up again. No wall stops it.</summary>
public class KettleBat : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum EmState { INIT, BORN, IDLE_ARMOR, IDLE_NULL, HURT, PRE_SKL_01, SKL_01, RUN_NET = 9 }

    /// <summary>Thousandths a second.</summary>
    private const int FlySpeed = 6550, SinkSpeed = 20480;
    private const int Height = 4500, Near = 10, Below = 400;
    private const int FlyTicks = 41, WaitTicks = 11, DropTicks = 21, FillTicks = 51;
    private const float Sky = 3000, HumSeconds = 1.6f;
    /// <summary>From farther below nobody sees it, and its drops would come out of nothing.</summary>
    private const float Deepest = 5.5f;

    /// <summary>Where it looks for ground, the nearest first.</summary>
    private static readonly float[] Asides = [0, -3, 3, -6, 6, -9, 9];

    [Part("Drop")] private readonly Transform _drop = null!;

    private int _height;
    [Tick] private int _full;

    public KettleBat() => AimPoint = new(0, 0.6f, 0);

    protected override void OnCreated()
    {
        base.OnCreated();
        PassesWalls();
    }

    protected override void OnSpawned()
    {
        _full = 0;
        // No wall would stop it in a wind.
        Motion.IgnoreGravity = Motion.IgnoreGlobalVelocity = true;
        SoundSource.AddLoopSE("EnemySE", "em015_hum", HumSeconds);
        Go(INIT);
    }

    protected override void Statuses()
    {
        On(INIT, "idle_loop").Enter(Stop).Each(FindGround);
        On(BORN).Each(() => Motion.Velocity.y = Math.Max(PerSecond(_height - Controller.LogicPosition.y), -SinkSpeed))
            .Until(() => Controller.LogicPosition.y <= _height).Then(IDLE_ARMOR);
        On(IDLE_ARMOR, "run_loop").Enter(Ready).Each(Choose);
        On(RUN_NET).Each(Fly).Ticks(FlyTicks).Then(IDLE_ARMOR);
        On(PRE_SKL_01, "tilt").Ticks(WaitTicks).Then(SKL_01);
        On(SKL_01, "pour").Enter(Empty).At(0.1f, Pour).Ticks(DropTicks).Then(IDLE_NULL);
        On(IDLE_NULL, "fill").Until(() => GameLogicUpdateManager.GameFrame >= _full).Then(IDLE_ARMOR);
        On(HURT, "hurt_loop").Enter(Stop);
        Stunned(HURT, IDLE_NULL);
    }

    /// <summary>The speed that goes such a way in one tick.</summary>
    private static int PerSecond(int way) => (int)(way / GameLogicUpdateManager.m_fFrameLen);

    private void FindGround()
    {
        int ground = Layers.Mask("Block", "SemiBlock", "BlockEnemy");
        // It never climbs to its height, and over a pit it goes by the ground beside it: nobody would see it above the picture.
        _height = Controller.LogicPosition.y;
        foreach (float aside in Asides)
        {
            if (VarnoBattleUtility.RaycastIgnoreSelf(new(NowPos.X + aside, NowPos.Y), -Vector2.UnitY, Sky, ground, Transform) is not { Found: true } hit) continue;
            _height = Math.Min((int)(hit.Point.Y * 1000) + Height, _height);
            break;
        }
        Go(BORN);
    }

    private void Choose()
    {
        if (!CheckHost()) return;
        Target = NearestHero();
        if (Target is null || !Fight.Now.IsHeld && HeightOf(Target) < -Deepest) return;
        if (Math.Abs(Controller.LogicPosition.x - new VInt3(Target.Transform.Position).x) < Below) Decide(PRE_SKL_01);
        else Decide(RUN_NET);
    }

    /// <summary>Above whom it means. No wall stops it, so it doesn't leave the picture of its fight by itself; a friend's fight may be far away.</summary>
    private int Goal
    {
        get
        {
            (float left, float right) = (Arena.Picture.Min.X, Arena.Picture.Max.X);
            return Fight.Now.IsHeld && NowPos.X > left && NowPos.X < right ? Math.Clamp(TargetPos.x, (int)(left * 1000), (int)(right * 1000)) : TargetPos.x;
        }
    }

    private void Fly()
    {
        int way = Goal - Controller.LogicPosition.x;
        if (Math.Abs(way) < Near) Go(SKL_01);
        else
        {
            Motion.Velocity.x = Math.Clamp(PerSecond(way), -FlySpeed, FlySpeed);
            UpdateDirection(way);
        }
    }

    /// <summary>It fills up whatever happens to it, also stunned.</summary>
    private void Empty()
    {
        Stop();
        _full = GameLogicUpdateManager.GameFrame + DropTicks + FillTicks;
    }

    /// <summary>It is full again.</summary>
    protected virtual void Ready() => Stop();

    protected virtual void Pour()
    {
        PlaySE("EnemySE", "em015_pour");
        Fire(0, _drop, -Vector3.UnitY);
    }
}
