namespace Varno.Game;

/// <summary>Measures sends, receives and heartbeats of one socket.</summary>
public class TimeMeasurer
{
    private double _begin;

    public void Start() => _begin = WallClock.Milliseconds;

    /// <summary>Milliseconds since <see cref="Start"/>.</summary>
    public double Elapsed() => WallClock.Milliseconds - _begin;
}
