using System.Numerics;

namespace Varno.Engine;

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

/// <summary>Cells of one size in rows and columns. In a centred grid the last row stands in the middle, too.</summary>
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
    /// <summary>For leaning cells: each row begins farther left than the one above, so that their edges go on.</summary>
    [TemplateField] public bool Leans { get; set { field = value; Changed(); } }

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
        int last = Limit == GridLimit.Rows || Align.X != 0.5f ? 0 : (columns * rows - Children().Count()) % Math.Max(1, columns);
        float shift = Leans ? (CellSize.Y + Spacing.Y) * Theme.Lean : 0;
        foreach (RectTransform r in Children())
        {
            (int x, int y) = Limit == GridLimit.Rows ? (i / rows, i % rows) : (i % columns, i / columns);
            float free = y == rows - 1 ? last / 2f : 0;
            r.Given = new(from.X + (x + free) * (CellSize.X + Spacing.X) - y * shift, from.Y + y * (CellSize.Y + Spacing.Y), CellSize.X, CellSize.Y);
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
