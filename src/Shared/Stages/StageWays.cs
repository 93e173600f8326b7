using System.Globalization;

namespace Varno.Shared;

/// <summary>How many seconds it takes from each place of a stage to its end. The asset builder finds that out, and whoever plays without a player goes where it becomes less.</summary>
public sealed class StageWays
{
    /// <summary>What lies beside every known way.</summary>
    public const float Lost = 1000;

    /// <summary>A floor by its column and the height of its top; or a wall to kick off, at side -1 or 1, by the column of the body. Heights are in quarters.</summary>
    private readonly Dictionary<(int Column, int Quarters, int Side), float> _left = [];

    /// <summary>What a player is expected to need for the whole stage.</summary>
    public int Expected { get; private init; }

    public void Add(int column, int quarters, int side, float seconds)
    {
        if (seconds < Seconds(column, quarters, side)) _left[(column, quarters, side)] = seconds;
    }

    /// <summary>Takes over what others know of places that it doesn't know.</summary>
    public void Complete(StageWays others)
    {
        foreach ((var place, float seconds) in others._left) _left.TryAdd(place, seconds);
    }

    private float Seconds(int column, int quarters, int side) => _left.GetValueOrDefault((column, quarters, side), Lost);

    /// <summary>From somebody's feet on a floor.</summary>
    public float FromFloor(float x, float y)
    {
        float best = Lost;
        int column = (int)MathF.Floor(x), height = (int)MathF.Round(y);
        // Whoever stands on an edge has his middle above nothing; what moves is seldom at a whole height.
        foreach (int at in new[] { column, (int)MathF.Floor(x - 0.38f), (int)MathF.Floor(x + 0.38f) })
            if (best == Lost) best = Seconds(at, height * 4, 0);
        return best;
    }

    /// <summary>From a wall beside somebody in the air.</summary>
    public float FromWall(float x, float y, int side) => Seconds((int)MathF.Floor(x), (int)MathF.Floor(y * 4), side);

    /// <summary>Reads a file of the asset builder: the expected time, then a place a line.</summary>
    public static StageWays Read(string text)
    {
        string[] lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        var ways = new StageWays { Expected = int.Parse(lines[0], CultureInfo.InvariantCulture) };
        foreach (string line in lines.AsSpan(1))
        {
            string[] parts = line.Split(' ');
            ways.Add(int.Parse(parts[0], CultureInfo.InvariantCulture), int.Parse(parts[1], CultureInfo.InvariantCulture), int.Parse(parts[2], CultureInfo.InvariantCulture), float.Parse(parts[3], CultureInfo.InvariantCulture));
        }
        return ways;
    }

    public string Write() => string.Concat(_left.OrderBy(p => p.Key).Select(p => string.Create(CultureInfo.InvariantCulture, $"{p.Key.Column} {p.Key.Quarters} {p.Key.Side} {p.Value:0.00}\n")));
}
