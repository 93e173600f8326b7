using System.Numerics;

namespace Varno.Engine;

/// <summary>A corner of a model: place and normal in the space of its node, the node's number, and the colour's number (half more for parts without an outline).</summary>
internal record struct ModelCorner(Vector3 Point, Vector3 Normal, Vector2 NodeAndColor);

/// <summary>All solids of a rig as triangles, with faces as small as the picture needs.</summary>
internal sealed class ModelMesh
{
    private readonly Dictionary<ModelCorner, ushort> _known = [];

    public List<ModelCorner> Corners { get; } = [];
    public List<ushort> Triangles { get; } = [];
    /// <summary>The first triangle corner of each node, and one past the last node's.</summary>
    public int[] Starts { get; }
    /// <summary>What the graphics card holds of it; drawing fills it in.</summary>
    public object? Uploaded { get; set; }

    public ModelMesh(Rig rig, float pixelsPerUnit)
    {
        Starts = new int[rig.Nodes.Count + 1];
        for (int i = 0; i < rig.Nodes.Count; i++)
        {
            Starts[i] = Triangles.Count;
            foreach (Solid s in rig.Nodes[i].Solids) Add(s, i, pixelsPerUnit);
        }
        Starts[^1] = Triangles.Count;
        _known.Clear();
    }

    private void Add(Solid s, int node, float pixelsPerUnit)
    {
        float radius = MathF.Max(s.Round.Y, MathF.Max(s.Round.X, s.Round.Z)) * pixelsPerUnit;
        // Steps in a quarter turn: so many that none lies far inside the true curve. Many models share the screen in battle, and one has it for itself when it is close.
        float slack = pixelsPerUnit < 100 ? 0.8f : 0.4f;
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
            grid[i] = new(Rounded(point), Rounded(normal), new(node, s.Color + (s.Outlined ? 0 : 0.5f)));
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
            if (Corners.Count == ushort.MaxValue) return;
            _known[corner] = index = (ushort)Corners.Count;
            Corners.Add(corner);
        }
        Triangles.Add(index);
    }
}
