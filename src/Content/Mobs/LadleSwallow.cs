using static Varno.Content.Mobs.LadleSwallow.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Shoots down out of nowhere, slower and slower, gives one shot, and is off again. It comes back for whoever is still near the place where it was first.</summary>
public class LadleSwallow : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Init, Reset, FlyIn, FlyOut }

    /// <summary>A glide takes so many ticks. From far away to close by, its steps get smaller by a constant part.</summary>
    private const int Glide = 25, Gun = 1;
    private const float StepX = 0.02f, StepY = 0.1f, Growth = 1.25f;
    /// <summary>Where it turns, as seen from its target.</summary>
    private static readonly Vector3 Near = new(3, 3, 0);

    [Part("ShootPoint")] private readonly Transform _muzzle = null!;

    private Vector3 _home, _turn;
    private int _ticks;

    /// <summary>So far from there it follows him, in units.</summary>
    [TemplateField] public float ResetRange = 50;

    public LadleSwallow() => AimPoint = new(0, 0.5f, 0);

    protected override bool SeeksFarOff => true;

    /// <summary>No wall stops it.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        PassesWalls();
    }

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        On(Init, "idle_loop").Enter(() => { Stop(); _home = NowPos; }).Each(() => { if (Seek()) Choose(); });
        On(Reset, "idle_loop").Enter(Stop).Each(Choose);
        On(FlyIn, "dive").Enter(Begin).Each(() => Move(Away(Glide - _ticks, StepY))).Ticks(Glide).Then(FlyOut);
        On(FlyOut, "run_loop").Enter(Shoot).Each(() => Move(Away(_ticks, -StepY))).Ticks(Glide).Then(Reset);
    }

    private void Choose()
    {
        Target = NearestOfAll;
        if (Target is { } hero && Vector3.Distance(hero.Transform.Position, _home) <= ResetRange) Decide(FlyIn);
    }

    /// <summary>So far from where it turns, so many ticks before or after that: it sinks all the way.</summary>
    private static Vector3 Away(int ticks, float stepY) => new(StepX * (SteadyMath.Pow(Growth, ticks + 1) - 1) / (Growth - 1), stepY * (ticks + 1), 0);

    private void Begin()
    {
        _ticks = 0;
        // It is seen there, wherever he stands.
        _turn = Vector3.Min(TargetPos.vec3 + Near, new(Arena.Picture.Max - Vector2.One, 0));
        // It is heard from afar, before anybody sees it.
        PlaySE("EnemySE", "swallow_dive", ForceTrigger: true);
        Controller.SetLogicPosition(new(_turn + Away(Glide, StepY)));
        UpdateDirection(-1);
    }

    /// <summary>The speed that leads there in one tick.</summary>
    private void Move(Vector3 away)
    {
        _ticks++;
        Motion.Velocity = new((_turn + away - NowPos) / GameLogicUpdateManager.m_fFrameLen);
    }

    private void Shoot()
    {
        _ticks = 0;
        Fire(Gun, _muzzle, Seek() ? Middle(Target!) - _muzzle.Position : Ahead);
        UpdateDirection(1);
    }
}
