namespace Varno.Engine;

/// <summary>What a routine waits for. It holds no state of the waiting, so many routines may share one; null waits for the next frame.</summary>
public abstract class Wait
{
    /// <summary>Until the frame has been drawn.</summary>
    public static readonly Wait EndOfFrame = new AfterDrawing();

    /// <summary>Until the next even step, of which a frame may bring several or none.</summary>
    public static readonly Wait NextStep = new AfterStep();

    /// <summary>Game time: stands still at time scale 0.</summary>
    public static Wait Seconds(float seconds) => new Time(seconds, false);

    /// <summary>Real time: goes on at any time scale.</summary>
    public static Wait RealSeconds(float seconds) => new Time(seconds, true);

    /// <summary>Runs these steps as part of the waiting routine, then goes on.</summary>
    public static Wait For(IEnumerator<Wait?> inner) => new Inner(inner);

    /// <summary>Until this is true; asked once a frame.</summary>
    public static Wait Until(Func<bool> done) => new Condition(done);

    internal sealed class AfterDrawing : Wait;
    internal sealed class AfterStep : Wait;
    internal sealed class Time(float seconds, bool real) : Wait
    {
        public readonly float Length = seconds;
        public readonly bool Real = real;
    }
    internal sealed class Inner(IEnumerator<Wait?> steps) : Wait { public readonly IEnumerator<Wait?> Steps = steps; }
    internal sealed class Ending(Routine routine) : Wait { public readonly Routine Routine = routine; }
    internal sealed class Condition(Func<bool> done) : Wait { public readonly Func<bool> Done = done; }
}
