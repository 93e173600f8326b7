namespace Varno.AssetBuilder;

/// <summary>Cells that touch each other belong together.</summary>
internal static class Pieces
{
    /// <summary>The box around some cells.</summary>
    public static Rect Around(List<(int X, int Y)> cells)
    {
        (int left, int foot) = (cells.Min(c => c.X), cells.Min(c => c.Y));
        return new(left, foot, cells.Max(c => c.X) + 1 - left, cells.Max(c => c.Y) + 1 - foot);
    }

    public static List<List<(int X, int Y)>> Of(IEnumerable<(int X, int Y)> cells)
    {
        HashSet<(int X, int Y)> left = [.. cells];
        var pieces = new List<List<(int X, int Y)>>();
        foreach ((int X, int Y) first in cells)
        {
            if (!left.Remove(first)) continue;
            List<(int X, int Y)> piece = [first];
            for (int i = 0; i < piece.Count; i++)
            {
                (int x, int y) = piece[i];
                foreach ((int X, int Y) next in new[] { (x + 1, y), (x - 1, y), (x, y + 1), (x, y - 1) })
                    if (left.Remove(next)) piece.Add(next);
            }
            pieces.Add(piece);
        }
        return pieces;
    }
}
