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
    private protected IEnumerable<RectTransform> Children()
    {
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.Child(i) is RectTransform { SceneObject.IsOn: true, IsRemoved: false } r && r.SceneObject.Get<LayoutOut>() is null) yield return r;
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

    protected override void OnRemoved()
    {
        if (Own is { } r && ReferenceEquals(r.Group, this)) r.Group = null;
    }
}

/// <summary>Keeps an object out of the layout group above it.</summary>
public sealed class LayoutOut : Component;

/// <summary>One beside the other.</summary>
public sealed class RowLayout : LayoutGroup
{
    /// <summary>Between two children.</summary>
    [TemplateField] public float Spacing { get; set { field = value; Changed(); } }
    /// <summary>Children take the full height.</summary>
    [TemplateField] public bool Stretch { get; set { field = value; Changed(); } } = true;

    protected override void Place(Vector2 size)
    {
        float width = Preferred(0).X, x = Padding.Left + Math.Max(0, size.X - width) * Align.X, height = size.Y - Padding.Top - Padding.Bottom;
        foreach (RectTransform r in Children())
        {
            Vector2 s = Wanted(r);
            float h = Stretch ? height : s.Y;
            r.Given = new(x, Padding.Top + (height - h) * Align.Y, s.X, h);
            x += s.X + Spacing;
        }
    }

    /// <inheritdoc/>
    public override Vector2 Preferred(float width)
    {
        Vector2 all = default;
        foreach (RectTransform r in Children())
        {
            Vector2 s = Wanted(r);
            all = new(all.X + s.X + Spacing, Math.Max(all.Y, s.Y));
        }
        return new(Math.Max(0, all.X - Spacing) + Padding.Left + Padding.Right, all.Y + Padding.Top + Padding.Bottom);
    }
}

/// <summary>One below the other.</summary>
public sealed class ColumnLayout : LayoutGroup
{
    /// <inheritdoc cref="RowLayout.Spacing"/>
    [TemplateField] public float Spacing { get; set { field = value; Changed(); } }
    /// <summary>Children take the full width.</summary>
    [TemplateField] public bool Stretch { get; set { field = value; Changed(); } } = true;

    protected override void Place(Vector2 size)
    {
        float width = size.X - Padding.Left - Padding.Right, y = Padding.Top + Math.Max(0, size.Y - Preferred(size.X).Y) * Align.Y;
        foreach (RectTransform r in Children())
        {
            Vector2 s = Wanted(r, Stretch ? width : 0);
            float w = Stretch ? width : s.X;
            r.Given = new(Padding.Left + (width - w) * Align.X, y, w, s.Y);
            y += s.Y + Spacing;
        }
    }

    /// <inheritdoc/>
    public override Vector2 Preferred(float width)
    {
        Vector2 all = default;
        foreach (RectTransform r in Children())
        {
            Vector2 s = Wanted(r, Stretch && width > 0 ? width - Padding.Left - Padding.Right : 0);
            all = new(Math.Max(all.X, s.X), all.Y + s.Y + Spacing);
        }
        return new(all.X + Padding.Left + Padding.Right, Math.Max(0, all.Y - Spacing) + Padding.Top + Padding.Bottom);
    }
}

/// <summary>What a grid has a fixed number of.</summary>
public enum GridLimit
{
    /// <summary>As many columns as fit.</summary>
    None,
    /// <summary>Columns.</summary>
    Columns,
    /// <summary>Rows; the grid grows to the right.</summary>
    Rows,
}

/// <summary>Cells of one size in rows and columns.</summary>
public sealed class GridLayout : LayoutGroup
{
    /// <summary>The size of every cell.</summary>
    [TemplateField] public Vector2 CellSize { get; set { field = value; Changed(); } } = new(100);
    /// <summary>Between two cells.</summary>
    [TemplateField] public Vector2 Spacing { get; set { field = value; Changed(); } }
    /// <summary>What <see cref="LimitCount"/> counts.</summary>
    [TemplateField] public GridLimit Limit { get; set { field = value; Changed(); } }
    /// <summary>The fixed number.</summary>
    [TemplateField] public int LimitCount { get; set { field = value; Changed(); } } = 1;

    private (int Columns, int Rows) Shape(int count, float width)
    {
        if (Limit == GridLimit.Rows)
        {
            int rows = Math.Max(1, LimitCount);
            return ((count + rows - 1) / rows, Math.Min(rows, count));
        }
        int columns = Limit == GridLimit.Columns ? Math.Max(1, LimitCount)
            : Math.Max(1, (int)((width - Padding.Left - Padding.Right + Spacing.X + 0.01f) / Math.Max(1, CellSize.X + Spacing.X)));
        return (Math.Min(columns, Math.Max(1, count)), (count + columns - 1) / columns);
    }

    protected override void Place(Vector2 size)
    {
        (int columns, int rows) = Shape(Children().Count(), size.X);
        Vector2 all = Extent(columns, rows), from = new Vector2(Padding.Left, Padding.Top) + Vector2.Max(Vector2.Zero, size - all) * Align;
        int i = 0;
        foreach (RectTransform r in Children())
        {
            (int x, int y) = Limit == GridLimit.Rows ? (i / rows, i % rows) : (i % columns, i / columns);
            r.Given = new(from.X + x * (CellSize.X + Spacing.X), from.Y + y * (CellSize.Y + Spacing.Y), CellSize.X, CellSize.Y);
            i++;
        }
    }

    private Vector2 Extent(int columns, int rows) =>
        new(Math.Max(0, columns * (CellSize.X + Spacing.X) - Spacing.X) + Padding.Left + Padding.Right, Math.Max(0, rows * (CellSize.Y + Spacing.Y) - Spacing.Y) + Padding.Top + Padding.Bottom);

    /// <inheritdoc/>
    public override Vector2 Preferred(float width)
    {
        (int columns, int rows) = Shape(Children().Count(), width > 0 ? width : float.MaxValue / 4);
        return Extent(columns, rows);
    }
}

/// <summary>Where a size comes from.</summary>
public enum Fit
{
    /// <summary>From the rectangle.</summary>
    Free,
    /// <summary>From what is inside.</summary>
    Preferred,
}

/// <summary>Makes a rectangle as large as what is inside it.</summary>
public sealed class SizeFitter : Component
{
    /// <summary>Its width.</summary>
    [TemplateField] public Fit Horizontal { get; set { field = value; SceneObject?.Rect?.MarkLayout(); } }
    /// <summary>Its height.</summary>
    [TemplateField] public Fit Vertical { get; set { field = value; SceneObject?.Rect?.MarkLayout(); } }

    internal void Fit(ref Vector2 size)
    {
        if (!ComponentEnabled) return;
        Vector2 wanted = LayoutGroup.Content(SceneObject.Rect!, Horizontal == Engine.Fit.Free ? size.X : 0);
        if (Horizontal == Engine.Fit.Preferred) size.X = wanted.X;
        if (Vertical == Engine.Fit.Preferred) size.Y = wanted.Y;
    }

    protected internal override void OnAttached()
    {
        if (SceneObject.Rect is not { } r) return;
        r.Fitter = this;
        r.MarkLayout();
    }
}

/// <summary>How a picture with a fixed shape fills its space.</summary>
public enum AspectMode
{
    /// <summary>All of it shows.</summary>
    Fit,
    /// <summary>It covers the whole space.</summary>
    Envelope,
}

/// <summary>Keeps the shape of a rectangle.</summary>
public sealed class AspectFitter : Component
{
    /// <summary>How it fills the space above it.</summary>
    [TemplateField] public AspectMode Mode { get; set; }
    /// <summary>Width over height.</summary>
    [TemplateField] public float Ratio { get; set { field = value; SceneObject?.Rect?.MarkLayout(); } } = 1;

    internal void Fit(ref Vector2 size, Vector2 space)
    {
        if (!ComponentEnabled || Ratio <= 0 || space.Y <= 0) return;
        bool wide = space.X / space.Y > Ratio;
        size = wide == (Mode == AspectMode.Envelope) ? new(space.X, space.X / Ratio) : new(space.Y * Ratio, space.Y);
    }

    protected internal override void OnAttached()
    {
        if (SceneObject.Rect is { } r) r.Aspect = this;
    }
}
