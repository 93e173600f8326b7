using System.Numerics;

namespace Varno.Engine;

/// <summary>A part of a model that can be switched on and off by itself. Its figure draws all parts together.</summary>
public sealed class SkinnedRenderer : Renderer
{
    private Figure? _figure;
    private int _node = -1;
    private (long Look, bool Plain) _known = (-1, false);

    private Figure? Figure => _figure ??= SceneObject.GetAbove<Figure>(includeOff: true);

    private int Node => _node >= 0 ? _node : _node = Figure is { } f ? Array.IndexOf(f.Nodes, Transform) : -1;

    /// <summary>Whether it shows nothing but its colours; found out anew when its values change.</summary>
    internal bool IsPlain
    {
        get
        {
            long look = Look;
            if (_known.Look != look) _known = (look, ModelPainter.IsPlain(this));
            return _known.Plain;
        }
    }

    /// <summary>How much of it there is to see, from 0 to 1, while it is on.</summary>
    internal float Presence => IsPlain ? 1 : (1 - Gone) * ModelPainter.Cover(this);

    /// <inheritdoc/>
    public override Bounds Bounds
    {
        get
        {
            if (Node < 0 || Figure?.Shape.Rig is not { } rig) return base.Bounds;
            return MeshRenderer.Around(rig.NodeBounds(Node), Transform.World);
        }
    }

    /// <summary>How high it reaches above the feet of its figure, whatever that does just now.</summary>
    public float Top
    {
        get
        {
            if (Node < 0 || Figure?.Shape.Rig is not { } rig) return 0;
            Matrix4x4 rest = rig.Rest(Node);
            return rig.Mesh(0).Nodes[Node].Corners.Select(corner => Vector3.Transform(corner.Point, rest).Y).DefaultIfEmpty().Max() * Figure.Transform.WorldScale.Y;
        }
    }

    /// <summary>Points on its surface in the world, for effects that start there.</summary>
    public int Sample(Span<Vector3> points)
    {
        if (Node < 0 || Figure?.Shape.Rig is not { } rig) return 0;
        NodeMesh mesh = rig.Mesh(0).Nodes[Node];
        if (mesh.Triangles.Length == 0) return 0;
        for (int i = 0; i < points.Length; i++)
            points[i] = Transform.ToWorld(mesh.Corners[mesh.Triangles[(int)((long)i * mesh.Triangles.Length / points.Length)]].Point);
        return points.Length;
    }
}
