namespace Varno.Game;

/// <summary>Measures sends, receives and heartbeats of one socket.</summary>
public class TimeMeasurer
{
    private double _begin;

    /// <summary>Measurements taken.</summary>
    public int Count { get; private set; }
    /// <summary>Their sum in milliseconds.</summary>
    public double TotalMSecond { get; private set; }

    public void Start() => _begin = WallClock.Milliseconds;

    /// <summary>Milliseconds since <see cref="Start"/>; each call counts as a measurement.</summary>
    public double Elapsed()
    {
        double elapsed = WallClock.Milliseconds - _begin;
        Count++;
        TotalMSecond += elapsed;
        return elapsed;
    }
}
