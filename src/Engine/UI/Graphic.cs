using System.Numerics;

namespace Varno.Engine;

/// <summary>Whatever the UI draws. Its shape is built when something about it changed, never else.</summary>
public abstract class Graphic : Component
{
    private protected static readonly int MainTex = Shaders.Id("_MainTex");

    private readonly QuadBuffer _quads = new();
    private bool _dirty = true;
    private int _generation;
    private float _scale;
    private Rect _at;
    private long _stamp;

    /// <summary>Multiplies what it shows.</summary>
    [TemplateField] public Color Color { get; set { if (field == value) return; field = value; MarkDirty(); } } = Color.White;
    /// <summary>Shows it as clay that waits for its glaze: pale and matt, with all its lines.</summary>
    [TemplateField] public bool IsUnfired { get; set; }
    /// <summary>Whether pointers hit it.</summary>
    [TemplateField] public bool RaycastTarget { get; set; } = true;
    /// <summary>Values for its look, such as the offset of a moving picture.</summary>
    public Material? Material { get; set { field = value; MarkDirty(); } }

    /// <summary>Its rectangle.</summary>
    public RectTransform RectTransform => SceneObject.Rect ?? throw new InvalidOperationException($"\"{SceneObject.Name}\" has no rectangle");

    /// <summary>How far its picture is moved by its material, in parts of itself.</summary>
    private protected Vector2 Offset => Material?.GetOffset(MainTex) ?? default;

    /// <summary>It looks different now.</summary>
    public void MarkDirty() => _dirty = true;

    /// <summary>Writes the corners in the space of its rectangle.</summary>
    protected abstract void Build(QuadBuffer quads);

    /// <summary>Whether a point inside its rectangle belongs to it.</summary>
    internal virtual bool IsHit(Vector2 local) => true;

    /// <summary>The built shape, up to date for its rectangle and the present size of the screen.</summary>
    internal QuadBuffer Shape
    {
        get
        {
            float scale = UiSpace.PixelsPerPoint;
            Rect at = RectTransform.Rect;
            long stamp = Material?.Stamp ?? 0;
            if (!_dirty && _at == at && _stamp == stamp && _generation == UiAtlas.Generation && _scale == scale) return _quads;
            (_dirty, _scale, _at, _stamp) = (false, scale, at, stamp);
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
}

/// <summary>Covers its rectangle with one colour, but for a hole. It is one shape: between several a bright line would show.</summary>
public sealed class Surround : Graphic
{
    /// <summary>What stays free, in the space of its rectangle.</summary>
    public Rect Hole { get; set { if (field == value) return; field = value; MarkDirty(); } }

    internal override bool IsHit(Vector2 local) => !Hole.Contains(local);

    protected override void Build(QuadBuffer quads)
    {
        Rect all = RectTransform.Rect, hole = all.Cut(Hole);
        uint rgba = QuadVertex.Pack(Color);
        Span<float> x = [all.X, hole.X, hole.Right, all.Right], y = [all.Y, hole.Y, hole.Top, all.Top];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                if (row != 1 || column != 1) quads.Corners4(At(x[column], y[row], rgba), At(x[column + 1], y[row], rgba), At(x[column + 1], y[row + 1], rgba), At(x[column], y[row + 1], rgba));

        static QuadVertex At(float x, float y, uint rgba) => new(new(x, y, 0), default, rgba);
    }
}

/// <summary>Draws nothing and catches pointers.</summary>
public sealed class HitArea : Graphic
{
    protected override void Build(QuadBuffer quads) { }
}
