namespace Varno.Game;

/// <summary>Moves single edges of a rectangle.</summary>
public static class RectTransformExtension
{
    public static void Left(this RectTransform rect, float value) => rect.OffsetMin = rect.OffsetMin with { X = value };
    public static void Right(this RectTransform rect, float value) => rect.OffsetMax = rect.OffsetMax with { X = -value };
    public static void Bottom(this RectTransform rect, float value) => rect.OffsetMin = rect.OffsetMin with { Y = value };
    public static void Top(this RectTransform rect, float value) => rect.OffsetMax = rect.OffsetMax with { Y = -value };

    /// <summary>Makes it as large as what is inside it.</summary>
    public static void RebuildLayout(this RectTransform rect)
    {
        rect.RebuildNow();
        if (rect.SceneObject.Get<ISized>() is { } content) rect.SetSize(content.Preferred(0));
    }
}

/// <summary>Sets several values of a grid at once.</summary>
public static class GridLayoutGroupExtension
{
    public static void SetPadding(this GridLayout grid, Insets offsets) => grid.Padding = offsets;

    public static void UpdateValue(this GridLayout grid, float cellSize_x, float cellSize_y, float spacing_x, float spacing_y, int constraintCount) =>
        (grid.CellSize, grid.Spacing, grid.LimitCount) = (new(cellSize_x, cellSize_y), new(spacing_x, spacing_y), constraintCount);
}
