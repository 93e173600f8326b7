using System.Numerics;

namespace Varno.Engine;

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
        float width = size.X - Padding.Left - Padding.Right, spare = size.Y - Preferred(size.X).Y, y = Padding.Top + Math.Max(0, spare) * Align.Y;
        foreach (RectTransform r in Children())
        {
            Vector2 s = Wanted(r, Stretch ? width : 0);
            // A text that shrinks until it fits gives way.
            if (spare < 0 && r.SceneObject.Get<Text>() is { BestFit: true }) s.Y = Math.Max(0, s.Y + spare);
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
