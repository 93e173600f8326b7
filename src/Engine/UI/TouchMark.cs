namespace Varno.Engine;

/// <summary>Shows on an icon or a cell that a pointer is over it or presses it. It is made when that happens for the first time.</summary>
internal sealed class TouchMark : Graphic
{
    public ControlState State { get; set { if (field == value) return; field = value; MarkDirty(); } }

    public static TouchMark On(RectTransform body)
    {
        SceneObject o = SceneObject.Loose("Touch", new RectTransform(), body.SceneObject.Layer, true);
        body.Adopt(o.Transform);
        o.Rect!.Stretch();
        var mark = o.Add<TouchMark>();
        mark.RaycastTarget = false;
        return mark;
    }

    protected override void Build(QuadBuffer quads)
    {
        (string part, Color color) = State == ControlState.Pressed ? ("parts/box", Theme.Color("ink").Fade(0.35f)) : ("parts/box-ring", Theme.Color("gold"));
        if (State is ControlState.Hover or ControlState.Pressed && Theme.Picture(part) is { } sprite) NinePatch.Draw(quads, sprite, RectTransform.Rect, color);
    }
}
