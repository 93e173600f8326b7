namespace Varno.Shared;

/// <summary>A speed over time, straight from key to key.</summary>
public sealed class SpeedCurve
{
    public List<SpeedKey> Keys = [];

    public float At(float seconds)
    {
        int next = Keys.FindIndex(k => k.Time > seconds);
        if (next <= 0) return Keys.Count == 0 ? 0 : Keys[next == 0 ? 0 : ^1].Speed;
        SpeedKey a = Keys[next - 1], b = Keys[next];
        return a.Speed + (b.Speed - a.Speed) * (seconds - a.Time) / (b.Time - a.Time);
    }
}

/// <summary>One key of a curve; they stand in order of time.</summary>
public record struct SpeedKey(float Time, float Speed);
