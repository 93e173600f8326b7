namespace Varno.Engine;

/// <summary>Shows on an icon or a cell that a pointer is over it or presses it. It is made when that happens for the first time.</summary>
internal sealed class TouchMark : Graphic
{
    public ControlState State { get; set { if (field == value) return; field = value; MarkDirty(); } }

    public static TouchMark On(RectTransform body)
    {
        var place = new RectTransform();
        var o = new SceneObject("Touch", place) { Layer = body.SceneObject.Layer };
        place.SetParent(body, keepWorld: false);
        place.Stretch();
        place.SiblingIndex = Below(body);
        var mark = o.Add<TouchMark>();
        mark.RaycastTarget = false;
        return mark;
    }

    /// <summary>Marks that hang over the edge lie above the ring.</summary>
    private static int Below(RectTransform body)
    {
        const float Over = 2;
        Rect own = body.Rect;
        for (int i = 0; i < body.ChildCount; i++)
            if (body.Child(i) is RectTransform child && child.Rect is var at && (child.LocalPosition.X + at.Right > own.Right + Over || child.LocalPosition.Y + at.Top > own.Top + Over)) return i;
        return int.MaxValue;
    }

    protected override void Build(QuadBuffer quads)
    {
        const float Ring = 5, Most = 3;
        Rect at = RectTransform.Rect;
        if (State == ControlState.Pressed && Theme.Picture("parts/box") is { } shade) NinePatch.Draw(quads, shade, at, Theme.Color("shade").Fade(0.3f));
        if (State != ControlState.Hover || Theme.Picture("parts/box-ring") is not { } ring) return;
        // As wide around a small icon as around a large one.
        float thick = Math.Clamp(UiSpace.UnitsPerPoint / RectTransform.World.M11, 1, Most), beyond = Ring * thick;
        Rect around = new(at.X - beyond, at.Y - beyond, at.Width + 2 * beyond, at.Height + 2 * beyond);
        NinePatch.Draw(quads, ring, around, around, Theme.Color("focus"), thick: thick);
    }
}
