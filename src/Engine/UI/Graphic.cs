using System.Numerics;

namespace Varno.Engine;

/// <summary>Takes the corners that a graphic draws with, in its own space.</summary>
public sealed class QuadBuffer
{
    internal struct Run
    {
        public Texture? Texture;
        public int Start, End;
    }

    internal QuadVertex[] Corners = [];
    internal int Count;
    internal readonly List<Run> Runs = [];

    internal void Clear()
    {
        Count = 0;
        Runs.Clear();
    }

    /// <summary>What the next quads show; null for plain colour.</summary>
    public Texture? Texture { get; set; }

    /// <summary>A picture over a rectangle; the place in the texture counts downward.</summary>
    public void Quad(Rect at, Rect uv, Color color, float light = 0)
    {
        uint rgba = QuadVertex.Pack(color, light);
        Corners4(
            new(new(at.X, at.Y, 0), new(uv.X, uv.Top), rgba), new(new(at.Right, at.Y, 0), new(uv.Right, uv.Top), rgba),
            new(new(at.Right, at.Top, 0), new(uv.Right, uv.Y), rgba), new(new(at.X, at.Top, 0), new(uv.X, uv.Y), rgba));
    }

    /// <summary>A triangle of one colour.</summary>
    public void Triangle(Vector2 a, Vector2 b, Vector2 c, Color color)
    {
        uint rgba = QuadVertex.Pack(color);
        Corners4(new(new(a, 0), default, rgba), new(new(b, 0), default, rgba), new(new(c, 0), default, rgba), new(new(c, 0), default, rgba));
    }

    /// <summary>Any four corners.</summary>
    public void Corners4(in QuadVertex a, in QuadVertex b, in QuadVertex c, in QuadVertex d)
    {
        if (Count + 4 > Corners.Length) Array.Resize(ref Corners, Math.Max(16, Corners.Length * 2));
        (Corners[Count], Corners[Count + 1], Corners[Count + 2], Corners[Count + 3]) = (a, b, c, d);
        if (Runs.Count == 0 || !ReferenceEquals(Runs[^1].Texture, Texture)) Runs.Add(new() { Texture = Texture, Start = Count });
        Count += 4;
        Runs[^1] = Runs[^1] with { End = Count };
    }
}

/// <summary>Whatever the UI draws. Its shape is built when something about it changed, never else.</summary>
public abstract class Graphic : Component
{
    private readonly QuadBuffer _quads = new();
    private bool _dirty = true;
    private int _generation;
    private float _scale;

    /// <summary>Multiplies what it shows.</summary>
    [TemplateField] public Color Color { get; set { if (field == value) return; field = value; MarkDirty(); } } = Color.White;
    /// <summary>Whether pointers hit it.</summary>
    [TemplateField] public bool RaycastTarget { get; set; } = true;
    /// <summary>Parts more see-through than this are not hit.</summary>
    [TemplateField] public float HitAlpha { get; set; }
    /// <summary>Values for its look, such as the offset of a moving picture.</summary>
    public Material? Material { get; set { field = value; MarkDirty(); } }

    /// <summary>Its rectangle.</summary>
    public RectTransform RectTransform => SceneObject.Rect ?? throw new InvalidOperationException($"\"{SceneObject.Name}\" has no rectangle");

    /// <summary>It looks different now.</summary>
    public void MarkDirty() => _dirty = true;

    internal virtual void RectChanged() => _dirty = true;

    /// <summary>Writes the corners in the space of its rectangle.</summary>
    protected abstract void Build(QuadBuffer quads);

    /// <summary>Whether a point inside its rectangle belongs to it.</summary>
    internal virtual bool IsHit(Vector2 local) => true;

    /// <summary>The built shape, up to date for the present size of the screen.</summary>
    internal QuadBuffer Shape
    {
        get
        {
            float scale = UiSpace.PixelsPerPoint;
            if (!_dirty && _generation == UiAtlas.Generation && _scale == scale) return _quads;
            (_dirty, _scale) = (false, scale);
            // A full atlas begins anew; what was built from the old one is built again.
            do
            {
                _generation = UiAtlas.Generation;
                _quads.Clear();
                _quads.Texture = null;
                Build(_quads);
            }
            while (_generation != UiAtlas.Generation);
            return _quads;
        }
    }

    protected internal override void OnAttached()
    {
        if (SceneObject.Rect is { } r) r.Graphic ??= this;
    }

    protected override void OnEnabled() => MarkDirty();

    protected override void OnRemoved()
    {
        if (SceneObject.Rect is { } r && ReferenceEquals(r.Graphic, this)) r.Graphic = null;
    }
}

/// <summary>Draws nothing and catches pointers.</summary>
public sealed class HitArea : Graphic
{
    protected override void Build(QuadBuffer quads) { }
}
