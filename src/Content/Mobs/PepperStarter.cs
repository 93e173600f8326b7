using static Varno.Content.Mobs.PepperStarter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>The starter: hangs where it was served and gives one shot every three seconds.</summary>
public class PepperStarter : Course
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Skill0 = 2 }

    /// <summary>Ticks from one shot to the next.</summary>
    private const int IdleTime = 60;
    private const int Pepper = 1;

    [Part("ShootPoint")] private readonly Transform _holes = null!;

    [Tick] private int _next;

    protected override int? SeesBy => Pepper;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Motion.IgnoreGravity = true;
        Wait();
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Each(() => { if (GameLogicUpdateManager.GameFrame >= _next && Seek()) Decide(Skill0); });
        On(Skill0, "skill_01").Sounds("starter_shake").Enter(Wait).Enter(() => { Seek(); UpdateDirection(); }).At(0.4f, Serve).Then(Idle);
    }

    private void Wait() => _next = GameLogicUpdateManager.GameFrame + IdleTime;

    private void Serve()
    {
        if (Seek()) Fire(Pepper, _holes, Middle(Target!) - _holes.Position);
    }
}
