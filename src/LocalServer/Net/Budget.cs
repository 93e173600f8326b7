namespace Varno.LocalServer;

/// <summary>What may be done so often at once, and then once a second. Whoever asks sees to it that nobody else does meanwhile.</summary>
internal sealed class Budget(TimeProvider clock, double most)
{
    private double _spare = double.MaxValue;
    private long _last = clock.GetTimestamp();

    public bool Take()
    {
        _spare = Math.Min(most, _spare + Math.Max(0, clock.GetElapsedTime(_last).TotalSeconds));
        _last = clock.GetTimestamp();
        if (_spare < 1) return false;
        _spare--;
        return true;
    }
}
