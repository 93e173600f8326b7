namespace Varno.Engine;

/// <summary>Lets the dish of a page end with the last row of its list or column, so that few rows don't lie in an ocean. With more of them it grows, as far as its layout has room.</summary>
public sealed class DishFit : Component
{
    /// <summary>Less than a row is no ocean: then the dish keeps its place beside others.</summary>
    private const float Little = 90;

    private LoopScroll? _list;
    private float? _foot;

    protected override void OnLateFrame()
    {
        RectTransform dish = SceneObject.Rect!;
        float foot = _foot ??= dish.OffsetMin.Y, end = (SpareOfColumn(dish) ?? SpareOfList()) is { } spare ? Math.Max(foot, dish.OffsetMin.Y + spare) : foot;
        if (end - foot < Little) end = foot;
        if (MathF.Abs(end - dish.OffsetMin.Y) > 0.5f) dish.OffsetMin = dish.OffsetMin with { Y = end };
    }

    private static float? SpareOfColumn(RectTransform dish)
    {
        for (int i = 0; i < dish.ChildCount; i++)
            if (dish.Child(i) is RectTransform { SceneObject.IsOn: true } column && column.SceneObject.Get<ColumnLayout>() is { } rows)
                return column.Rect.Height - rows.Preferred(column.Rect.Width).Y;
        return null;
    }

    private float? SpareOfList()
    {
        // Another tab may bring another list, or none.
        if (_list is not { SceneObject.IsOnInHierarchy: true }) _list = SceneObject.GetBelow<LoopScroll>();
        return _list is { Across: false } list ? list.Spare : null;
    }
}

/// <summary>The town at the foot of a large dish or dialog, so that none is ever empty. Where there is no room for it, it isn't drawn.</summary>
public sealed class Town : Graphic
{
    private const float Height = 320, Narrowest = 700;

    /// <summary>A lower place has no town.</summary>
    [TemplateField] public float Least { get; set; } = Height;

    protected override void Build(QuadBuffer quads)
    {
        Rect at = RectTransform.Rect;
        if (at.Height >= Least && at.Width >= Narrowest && Theme.Picture("parts/foot") is { } town) NinePatch.Draw(quads, town, at with { Height = Height }, Color);
    }
}
