namespace Varno.Game;

/// <summary>Moves single edges of a rectangle.</summary>
public static class RectTransformExtension
{
    public static void Left(this RectTransform rect, float value) => rect.OffsetMin = rect.OffsetMin with { X = value };
    public static void Right(this RectTransform rect, float value) => rect.OffsetMax = rect.OffsetMax with { X = -value };
    public static void Bottom(this RectTransform rect, float value) => rect.OffsetMin = rect.OffsetMin with { Y = value };
    public static void Top(this RectTransform rect, float value) => rect.OffsetMax = rect.OffsetMax with { Y = -value };

}

/// <summary>Sets several values of a grid at once.</summary>
public static class GridLayoutGroupExtension
{

    public static void UpdateValue(this GridLayout grid, float cellSize_x, float cellSize_y, float spacing_x, float spacing_y, int constraintCount) =>
        (grid.CellSize, grid.Spacing, grid.LimitCount) = (new(cellSize_x, cellSize_y), new(spacing_x, spacing_y), constraintCount);
}
