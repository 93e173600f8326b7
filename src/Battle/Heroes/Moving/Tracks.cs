namespace Varno.Battle;

/// <summary>The steps on which a hero's records have led him. After a stutter he is a long way on at once; the stage still looks at one step after the other.</summary>
public sealed class Tracks
{
    /// <summary>Nobody walks so far in a tick: he was brought there.</summary>
    private const float Brought = 3;

    private readonly Queue<(Vector3 From, Vector3 To)> _steps = [];

    internal void Go(Vector3 from, Vector3 to)
    {
        if (!IsBrought(from, to)) _steps.Enqueue((from, to));
    }

    internal static bool IsBrought(Vector3 from, Vector3 to) => Vector3.Distance(from, to) >= Brought;

    /// <summary>The stage has looked.</summary>
    internal void Next() => _steps.TryDequeue(out _);

    /// <summary>This step led him through there.</summary>
    internal bool Cross(in Bounds area) => _steps.TryPeek(out var step) && LockRangeEvent.Crosses(area, step.From, step.To);

    /// <summary>This step led some of his body through there.</summary>
    internal bool Touch(in Bounds area, Controller2D body) =>
        _steps.Count > 0 && body.Collider2D.Bounds is var box && body.Transform.Position is var at && Cross(Bounds.Between(area.Min + at - box.Max, area.Max + at - box.Min));
}
