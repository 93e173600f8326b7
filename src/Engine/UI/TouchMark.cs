using System.Numerics;

namespace Varno.Engine;

/// <summary>Shows on an icon or a cell that a pointer is over it or presses it. It is made when that happens for the first time.</summary>
internal sealed class TouchMark : Graphic
{
    public ControlState State { get; set { if (field == value) return; field = value; MarkDirty(); } }
    /// <summary>The colour of its ring.</summary>
    public Color Mark { get; set { if (field == value) return; field = value; MarkDirty(); } }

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

    /// <summary>Marks that hang over the edge lie above the ring, but not what is a ground or a frame for all of it.</summary>
    private static int Below(RectTransform body)
    {
        const float Over = 2;
        Rect own = body.Rect;
        for (int i = 0; i < body.ChildCount; i++)
        {
            if (body.Child(i) is not RectTransform child) continue;
            Vector2 place = new(child.LocalPosition.X, child.LocalPosition.Y), min = place + child.Rect.Min - own.Min, max = place + child.Rect.Max - own.Max;
            if ((max.X > Over || max.Y > Over) && (min.X > 0 || min.Y > 0 || max.X < 0 || max.Y < 0)) return i;
        }
        return int.MaxValue;
    }

    protected override void Build(QuadBuffer quads)
    {
        const float Ring = 5, Most = 3;
        Rect at = RectTransform.Rect;
        if (State == ControlState.Pressed && Theme.Picture("parts/box") is { } shade) NinePatch.Draw(quads, shade, at, Theme.Color("shade").Fade(0.3f));
        if (State != ControlState.Hover || Theme.Picture("parts/box-ring") is not { } ring) return;
        // As wide on a small icon as on a large one. It grows inwards: outside a list would cut it off.
        float thick = Math.Clamp(UiSpace.UnitsPerPoint / RectTransform.World.M11, 1, Most);
        Rect around = new(at.X - Ring, at.Y - Ring, at.Width + 2 * Ring, at.Height + 2 * Ring);
        NinePatch.Draw(quads, ring, around, around, Mark, thick: thick);
    }
}
