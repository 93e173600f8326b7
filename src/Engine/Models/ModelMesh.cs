using System.Numerics;

namespace Varno.Engine;

/// <summary>A corner of a model: place and normal in the space of its node, the number of its colour, and whether its solid has an outline.</summary>
internal readonly record struct ModelCorner(Vector3 Point, Vector3 Normal, int Color, bool Outlined);

/// <summary>The solids of one node as triangles.</summary>
internal readonly record struct NodeMesh(ModelCorner[] Corners, ushort[] Triangles);

/// <summary>All solids of a rig as triangles, with faces as small as the picture needs.</summary>
internal sealed class ModelMesh
{
    /// <summary>No node has more corners than this: a drawing holds them and their outline, counted in two bytes.</summary>
    public const int MostCorners = ushort.MaxValue / 2;

    private readonly Dictionary<ModelCorner, ushort> _known = [];
    private readonly List<ModelCorner> _corners = [];
    private readonly List<ushort> _triangles = [];

    public NodeMesh[] Nodes { get; }

    public ModelMesh(Rig rig, float pixelsPerUnit)
    {
        Nodes = new NodeMesh[rig.Nodes.Count];
        for (int i = 0; i < Nodes.Length; i++)
        {
            foreach (Solid s in rig.Nodes[i].Solids) Add(s, pixelsPerUnit);
            Nodes[i] = new([.. _corners], [.. _triangles]);
            _known.Clear();
            _corners.Clear();
            _triangles.Clear();
        }
    }

    private void Add(Solid s, float pixelsPerUnit)
    {
        float radius = MathF.Max(s.Round.Y, MathF.Max(s.Round.X, s.Round.Z)) * pixelsPerUnit;
        // Steps in a quarter turn: so many that none lies far inside the true curve. In battle many models share the screen; a close one has it for itself.
        float slack = pixelsPerUnit < 100 ? 0.8f + radius * 0.006f : 0.4f;
        int n = Math.Clamp((int)MathF.Round(MathF.PI / 4 / MathF.Acos(MathF.Max(0, 1 - slack / MathF.Max(radius, slack)))), 1, 14);
        int row = 4 * (n + 1), rings = 2 * (n + 1);
        var grid = new ModelCorner[row * rings];
        for (int i = 0; i < grid.Length; i++)
        {
            int ring = i / row, quarter = i % row / (n + 1), lower = ring / (n + 1);
            float up = MathF.PI / 2 * (lower == 0 ? 1 - ring / (float)n : -(ring - n - 1) / (float)n);
            float turn = MathF.PI / 2 * (quarter + i % (n + 1) / (float)n);
            var direction = new Vector3(MathF.Cos(turn) * MathF.Cos(up), MathF.Sin(up), MathF.Sin(turn) * MathF.Cos(up));
            var side = new Vector3(quarter is 0 or 3 ? 1 : -1, lower == 0 ? 1 : -1, quarter < 2 ? 1 : -1);
            (Vector3 point, Vector3 normal) = s.Surface(direction, side);
            grid[i] = new(Rounded(point), Rounded(normal), s.Color, s.Outlined);
        }
        for (int i = 0; i < grid.Length - row; i++)
        {
            int next = i % row == row - 1 ? i + 1 - row : i + 1;
            Quad(grid, i, i + row, next + row, next);
        }
        int q = n + 1, last = grid.Length - row;
        Quad(grid, 0, q, 2 * q, 3 * q);                                               // flat top and bottom
        Quad(grid, last + 3 * q, last + 2 * q, last + q, last);
    }

    private static Vector3 Rounded(Vector3 v) => new(MathF.Round(v.X, 4), MathF.Round(v.Y, 4), MathF.Round(v.Z, 4));

    private void Quad(ModelCorner[] grid, int a, int b, int c, int d)
    {
        Face(grid[a], grid[b], grid[c]);
        Face(grid[a], grid[c], grid[d]);
    }

    private void Face(in ModelCorner a, in ModelCorner b, in ModelCorner c)
    {
        if (Vector3.Cross(b.Point - a.Point, c.Point - a.Point).LengthSquared() < 1e-11f) return;
        Add(a);
        Add(b);
        Add(c);
    }

    private void Add(in ModelCorner corner)
    {
        if (!_known.TryGetValue(corner, out ushort index))
        {
            if (_corners.Count == MostCorners) return;
            _known[corner] = index = (ushort)_corners.Count;
            _corners.Add(corner);
        }
        _triangles.Add(index);
    }
}
