using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>What there is to see in the walls of a stage, far apart, and first what nobody has seen for long.</summary>
internal sealed class Sights(StageRow? row)
{
    /// <summary>What lies above or below another one seems nearer, because both are in the picture.</summary>
    private const float Steep = 2;
    /// <summary>The same drawing comes again only so many times as far away: never twice in a picture.</summary>
    private const float Again = 2.5f;

    private readonly List<string> _drawings = [.. row?.Drawings ?? []];
    private readonly List<(string Drawing, Rect Box)> _places = [];

    /// <summary>Finds a drawing for a place, unless another one is near. Each takes up a box there.</summary>
    public (string Drawing, Rect Box)? Next(Random random, Func<string, Rect> boxOf, Func<Rect, bool> hasRoom)
    {
        if (row is null) return null;
        float apart = row.Least + random.NextSingle() * (row.Most - row.Least);
        List<string> fitting = _drawings.FindAll(d => boxOf(d) is var box && _places.TrueForAll(p => Between(p.Box, box) >= (p.Drawing == d ? Again * apart : apart)) && hasRoom(box));
        if (fitting.Count == 0) return null;
        string next = fitting[random.Next((fitting.Count + 1) / 2)];
        _drawings.Remove(next);
        _drawings.Add(next);
        _places.Add((next, boxOf(next)));
        return _places[^1];
    }

    private static float Between(Rect a, Rect b) => Vector2.Max(Vector2.Zero, Vector2.Max(a.Min - b.Max, b.Min - a.Max) * new Vector2(1, Steep)).Length();
}
