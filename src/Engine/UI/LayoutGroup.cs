using System.Numerics;

namespace Varno.Engine;

/// <summary>Says how large it would like to be.</summary>
public interface ISized
{
    /// <summary>For a width, when the height follows from it; 0 means any width.</summary>
    Vector2 Preferred(float width);
}

/// <summary>Places the rectangles directly below its own.</summary>
public abstract class LayoutGroup : Component, ISized
{
    private bool _arranged, _arranging;

    /// <summary>Free space inside its edges.</summary>
    [TemplateField] public Insets Padding { get; set { field = value; Changed(); } }
    /// <summary>Where the whole block stands when there is room left: 0 is left or top, 1 right or bottom.</summary>
    [TemplateField] public Vector2 Align { get; set { field = value; Changed(); } }

    internal RectTransform? Own => SceneObject?.Rect;

    internal void Changed()
    {
        _arranged = false;
        Own?.MarkLayout();
    }

    internal void Forget() => _arranged = false;

    /// <summary>Gives every child its place, if anything changed since the last time.</summary>
    internal void Arrange()
    {
        if (_arranging || _arranged || !ComponentEnabled) return;
        _arranging = true;
        Place(Own!.Rect.Size);
        _arranged = true;
        _arranging = false;
    }

    /// <summary>Gives each child its place in a space of that size.</summary>
    protected abstract void Place(Vector2 size);
    /// <inheritdoc/>
    public abstract Vector2 Preferred(float width);

    /// <summary>The children that take part: hidden ones don't.</summary>
    private protected Shown Children() => new(Transform);

    /// <summary>Goes through them without making anything: lists arrange their rows while they scroll.</summary>
    private protected struct Shown(Transform group)
    {
        private int _next;

        public RectTransform Current { get; private set; } = null!;
        public readonly Shown GetEnumerator() => this;

        public readonly int Count()
        {
            int count = 0;
            foreach (RectTransform _ in this) count++;
            return count;
        }

        public bool MoveNext()
        {
            while (_next < group.ChildCount)
                if (group.Child(_next++) is RectTransform { SceneObject.IsOn: true, IsRemoved: false } r && r.SceneObject.Get<LayoutOut>() is null)
                {
                    Current = r;
                    return true;
                }
            return false;
        }
    }

    /// <summary>The size that a child wants.</summary>
    internal static Vector2 Wanted(RectTransform r, float width = 0)
    {
        Vector2 size = r.SizeDelta;
        if (r.Fitter is { } fitter)
        {
            Vector2 wanted = Content(r, width > 0 ? width : fitter.Horizontal == Engine.Fit.Free ? size.X : 0);
            if (fitter.Horizontal == Engine.Fit.Preferred) size.X = wanted.X;
            if (fitter.Vertical == Engine.Fit.Preferred) size.Y = wanted.Y;
        }
        return size;
    }

    internal static Vector2 Content(RectTransform r, float width)
    {
        Vector2 size = default;
        foreach (Component c in r.SceneObject.Components)
            if (c is ISized sized && c.ComponentEnabled) size = Vector2.Max(size, sized.Preferred(width));
        return size;
    }

    protected internal override void OnAttached()
    {
        if (Own is { } r) r.Group = this;
    }

    protected override void OnEnabled() => Changed();
    protected override void OnDisabled() => Changed();
}

/// <summary>Keeps an object out of the layout group above it.</summary>
public sealed class LayoutOut : Component;
