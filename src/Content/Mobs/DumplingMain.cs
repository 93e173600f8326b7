using static Varno.Content.Mobs.DumplingMain.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>The main course: waits three seconds, and then follows whoever is nearest, to the end.</summary>
public class DumplingMain : Course
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Move }

    private const int MoveSpeed = 750;
    private const float IdleTime = 3;

    protected override bool SeeksFarOff => true;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(StopX).For(IdleTime).Then(1);
        On(Idle, 1).Each(() => { if (Seek()) Decide(Move); });
        On(Move, "run_loop").Sounds("dumpling_roll").Each(() => Follow(0));
        On(Move, 1, "idle_loop").Each(() => Follow(1));
    }

    private void Follow(int phase)
    {
        if (!Exists(Target)) Seek();
        UpdateDirection();
        int due = Target is { } prey && Exists(prey) && IsAt(prey, MoveSpeed) ? 1 : 0;
        Advance(due == 1 ? 0 : MoveSpeed);
        if (due != phase) Go(Move, due);
    }
}
