using System.Numerics;

namespace Varno.Engine;

/// <summary>All working colliders by the place they cover: a grid of square cells, hashed, so that the world has no edge.</summary>
internal sealed class ColliderGrid
{
    private const float CellSize = 4;
    private const int Buckets = 4096;
    private const int MostCells = 64;
    /// <summary>Room in a new cell; a crowd seldom needs more.</summary>
    private const int CellRoom = 32;

    private readonly List<Collider2D>?[] _cells = new List<Collider2D>?[Buckets];
    /// <summary>The layers of all who are in a cell: most who ask want none of them.</summary>
    private readonly int[] _layers = new int[Buckets];
    /// <summary>Cells that hold nothing any more: whoever moves on takes one along.</summary>
    private readonly Stack<List<Collider2D>> _empty = [];
    private readonly List<Collider2D> _inPlay = [], _large = [];
    /// <summary>All cells that ever held something, so that endless rays know where to end.</summary>
    private CellRange _used;
    private int _stamp;

    /// <summary>Every working collider that isn't parked, in no order. Pools hold many times as many.</summary>
    public List<Collider2D> InPlay => _inPlay;

    public void Add(Collider2D c)
    {
        c.IsInGrid = true;
        if (!c.IsParked) Enter(c);
        c.Cells = CellRange.Under(c);
        Link(c);
    }

    public void Remove(Collider2D c)
    {
        c.IsInGrid = false;
        if (c.PlayIndex >= 0) Leave(c);
        Unlink(c);
    }

    private void Enter(Collider2D c)
    {
        c.PlayIndex = _inPlay.Count;
        _inPlay.Add(c);
    }

    private void Leave(Collider2D c)
    {
        Collider2D last = _inPlay[^1];
        _inPlay[c.PlayIndex] = last;
        last.PlayIndex = c.PlayIndex;
        _inPlay.RemoveAt(_inPlay.Count - 1);
        (c.PlayIndex, c.Wants) = (-1, 0);
    }

    /// <summary>Follows a collider that moved or changed its size.</summary>
    public void Move(Collider2D c)
    {
        if (c.IsParked && c.PlayIndex >= 0) Leave(c);
        else if (!c.IsParked && c.PlayIndex < 0) Enter(c);
        CellRange now = CellRange.Under(c);
        if (now == c.Cells) return;
        Unlink(c);
        c.Cells = now;
        Link(c);
    }

    /// <summary>Follows a collider to another layer.</summary>
    public void Move(Collider2D c, int layerBit)
    {
        Unlink(c);
        c.LayerBit = layerBit;
        Link(c);
    }

    private void Link(Collider2D c)
    {
        if (c.Cells.Count > MostCells)
        {
            _large.Add(c);
            return;
        }
        _used = _used.Join(c.Cells);
        for (int x = c.Cells.X0; x <= c.Cells.X1; x++)
            for (int y = c.Cells.Y0; y <= c.Cells.Y1; y++)
            {
                int at = Bucket(x, y);
                (_cells[at] ??= _empty.TryPop(out List<Collider2D>? cell) ? cell : new(CellRoom)).Add(c);
                _layers[at] |= c.LayerBit;
            }
    }

    private void Unlink(Collider2D c)
    {
        if (c.Cells.Count > MostCells)
        {
            _large.Remove(c);
            return;
        }
        for (int x = c.Cells.X0; x <= c.Cells.X1; x++)
            for (int y = c.Cells.Y0; y <= c.Cells.Y1; y++)
            {
                int at = Bucket(x, y);
                List<Collider2D> cell = _cells[at]!;
                int place = cell.IndexOf(c);
                cell[place] = cell[^1];
                cell.RemoveAt(cell.Count - 1);
                _layers[at] = 0;
                foreach (Collider2D left in cell) _layers[at] |= left.LayerBit;
                if (cell.Count > 0) continue;
                _empty.Push(cell);
                _cells[at] = null;
            }
    }

    /// <summary>Collects the colliders on some layers whose bounds meet a rectangle, each once.</summary>
    public int Near(Vector2 min, Vector2 max, int mask, ref Collider2D[] found)
    {
        int count = 0;
        CellRange range = CellRange.Over(min, max).Cut(_used);
        if (range.Count > _inPlay.Count)
        {
            Pick(_inPlay, min, max, mask, ref found, ref count);
            return count;
        }
        _stamp++;
        Pick(_large, min, max, mask, ref found, ref count);
        for (int x = range.X0; x <= range.X1; x++)
            for (int y = range.Y0; y <= range.Y1; y++)
            {
                int at = Bucket(x, y);
                if ((_layers[at] & mask) != 0) Pick(_cells[at]!, min, max, mask, ref found, ref count);
            }
        return count;
    }

    private void Pick(List<Collider2D> from, Vector2 min, Vector2 max, int mask, ref Collider2D[] found, ref int count)
    {
        foreach (Collider2D c in from)
        {
            if ((c.LayerBit & mask) == 0 || c.Stamp == _stamp && !ReferenceEquals(from, _inPlay)) continue;
            c.Stamp = _stamp;
            ref readonly Convex s = ref c.Shape;
            if (s.Min.X > max.X || s.Max.X < min.X || s.Min.Y > max.Y || s.Max.Y < min.Y || !c.TakesPart) continue;
            if (count == found.Length) Array.Resize(ref found, count * 2);
            found[count++] = c;
        }
    }

    private static int Bucket(int x, int y) => (x * 73856093 ^ y * 19349663) & Buckets - 1;

    /// <summary>The cells that a rectangle covers.</summary>
    internal readonly record struct CellRange(int X0, int Y0, int X1, int Y1)
    {
        public long Count => Math.Max(0, X1 - (long)X0 + 1) * Math.Max(0, Y1 - (long)Y0 + 1);

        /// <summary>What is parked covers none.</summary>
        public static CellRange Under(Collider2D c) => c.IsParked ? new(0, 0, -1, -1) : Over(c.Shape.Min, c.Shape.Max);

        public static CellRange Over(Vector2 min, Vector2 max) => new(Cell(min.X), Cell(min.Y), Cell(max.X), Cell(max.Y));

        public CellRange Join(CellRange o) => new(Math.Min(X0, o.X0), Math.Min(Y0, o.Y0), Math.Max(X1, o.X1), Math.Max(Y1, o.Y1));

        public CellRange Cut(CellRange o) => new(Math.Max(X0, o.X0), Math.Max(Y0, o.Y0), Math.Min(X1, o.X1), Math.Min(Y1, o.Y1));

        private static int Cell(float v) => (int)MathF.Floor(Math.Clamp(v, -1e8f, 1e8f) / CellSize);
    }
}
