using static Varno.Content.Bosses.PlungerCup.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A plunger cup that flies until it sticks. As long as it holds on, it pulls everybody to its wall, or makes them lighter or heavier.</summary>
public sealed class PlungerCup : PhasedEnemy
{
    public enum MainStatus { Idle, Stuck, Bursts }

    /// <summary>Ticks from its shot on.</summary>
    private const int Lifetime = 15 * 20;
    private const int Touch = 0, Blast = 1, Across = 2000, Upward = 1000;
    private const float BlastTime = 0.5f;

    [Part("CollideBullet")] private readonly CollideBullet _rim = null!;
    [Part("Blast")] private readonly CollideBullet _blast = null!;
    [Part("Glow")] private readonly ParticleSystem _glow = null!;

    private BossController? _boss;
    private VInt3 _pull;
    [Tick] private int _burstsAt;

    protected override bool IsThrown => true;

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, Motion.IgnoreGlobalVelocity, AllowAutoAim, _pull, _boss, _burstsAt) = (true, true, false, VInt3.zero, null, GameLogicUpdateManager.GameFrame + Lifetime);
        ModelTransform!.LocalRotation = Quaternion.Identity;
        ModelTransform.SceneObject.IsOn = true;
        Go(Idle);
    }

    public void Fly(BossController boss, VInt3 speed) => (_boss, Motion.Velocity) = (boss, speed);

    protected override void Statuses()
    {
        On(Idle, "run_loop").Strikes(Touch, _rim).Each(Feel).Until(() => GameLogicUpdateManager.GameFrame >= _burstsAt).Then(Bursts);
        On(Stuck, "idle_loop").With(_glow).Strikes(Touch, _rim).Until(() => _boss is { Hp: < 1 } || GameLogicUpdateManager.GameFrame >= _burstsAt).Then(Bursts);
        On(Bursts).Strikes(Blast, _blast).Enter(Pop).For(BlastTime).Then(() => { BackToPool(); CallItsEvent(); });
    }

    private void Feel()
    {
        var met = Controller.Collisions;
        Vector2 way = met.left ? -Vector2.UnitX : met.above ? Vector2.UnitY : met.right ? Vector2.UnitX : met.below ? -Vector2.UnitY : default;
        if (way == default) return;
        Stop();
        _pull = new((int)way.X * Across, (int)way.Y * Upward, 0);
        if (_pull.y > 0 && VarnoBattleUtility.GlobalGravityExtra.y > 0) _pull = VInt3.zero;
        OwnWind = _pull with { y = 0 };
        VarnoBattleUtility.GlobalGravityExtra += _pull with { x = 0 };
        ModelTransform!.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, SteadyMath.Atan2(way.Y, way.X) + MathF.PI / 2);
        PlaySE("BossSE", "pluv_stick");
        Go(Stuck);
    }

    /// <summary>Whoever hears late of it feels its pull from now on, and no longer than it holds on.</summary>
    public override void Pass(StateText state)
    {
        int before = _pull.y;
        base.Pass(state);
        VarnoBattleUtility.GlobalGravityExtra += new VInt3(0, _pull.y - before, 0);
    }

    /// <summary>Whoever shoots it down had better not stand beside it. When Pluv has fallen, it just goes.</summary>
    public override void DeadBehavior(HurtPassParam hit)
    {
        bool isAlone = _boss is { Hp: < 1 };
        if (!Is(Bursts) && !isAlone) Go(Bursts);
        else if (Is(Bursts) && isAlone) BackToPool();
        else if (isAlone) base.DeadBehavior(hit);
    }

    /// <summary>The cup is gone, and its blast stays for a moment.</summary>
    private void Pop()
    {
        Stop();
        LetGo();
        Break();
        ModelTransform!.SceneObject.IsOn = false;
    }

    private void LetGo()
    {
        OwnWind = VInt3.zero;
        VarnoBattleUtility.GlobalGravityExtra -= _pull with { x = 0 };
        _pull = VInt3.zero;
    }

    protected override void OnGone()
    {
        if (_pull != VInt3.zero) LetGo();
        base.OnGone();
    }
}
