using System.Numerics;
using System.Xml.Linq;

namespace Varno.Engine;

/// <summary>What holds other things: dishes, windows, pages and lists.</summary>
internal static partial class LayoutTags
{
    /// <summary>A dish, dark inside, for rows and cards; with a colour a plain plate, for text.</summary>
    private static RectTransform Panel(LayoutNode n)
    {
        bool plate = n.Has("color");
        n.Picture(n.Rect, plate ? "parts/panel" : "parts/dish", n.Value("color", Color.White), ImageKind.Sliced, hits: true);
        if (!plate && n.Take("town") != "false") Foot(n, 460, 14, 20, 1);
        if (n.Take("fit") is { } fit ? fit == "true" : !plate && IsListOfPage(n.Element)) n.Object.Add<DishFit>();
        return n.Rect;
    }

    /// <summary>Whether a dish has a page's width to itself and holds one list, with nothing beside that: it may end with the last row.</summary>
    private static bool IsListOfPage(XElement dish)
    {
        static bool IsAbove(XElement e) => e.Name.LocalName is "emptynote" or "template" || (string?)e.Attribute("at") is { } at && at.StartsWith("top", StringComparison.Ordinal) | at.StartsWith("bottom", StringComparison.Ordinal);
        return dish.Attribute("at") is null && !dish.Ancestors("window").Any() && dish.Parent?.Elements("panel").Count() == 1
            && dish.Elements("looplist").ToArray() is [var list] && list.Attribute("at") is null && list.Attribute("dir") is null && list.Attribute("across") is null
            && dish.Elements().All(e => e == list || IsAbove(e));
    }

    /// <summary>A dialog: shadow, plate with a head, title and a way out.</summary>
    private static RectTransform Window(LayoutNode n)
    {
        RectTransform shade = n.Child("Shadow", new(-36, -24, -36, -48));
        n.Picture(shade, "parts/shadow", Theme.Color("shade"), ImageKind.Sliced);
        n.Picture(n.Child("Plate"), "parts/panel", n.Value("color", Theme.Color("surface")), ImageKind.Sliced, hits: true);
        Foot(n, 600, 3, 9, 0.08f);
        if (n.Take("fit") == "true") n.Object.Add<WindowFit>();
        RectTransform head = n.Child("Head");
        (head.AnchorMin, head.OffsetMin, head.OffsetMax) = (new(0, 1), new(3, -131), new(-3, -3));
        n.Picture(head, "parts/head", Color.White, ImageKind.Sliced);
        n.Picture(n.Child("Ornament", TopLeft, 40, 3, 40, 80), "parts/ornament", Color.White);
        var label = new XElement("label", new XAttribute("name", (string?)n.Element.Attribute("titleid") ?? "Title"), new XAttribute("style", "title"), new XAttribute("color", "bright-text"));
        foreach ((string from, string to) in new[] { ("title", "key"), ("titletext", "text"), ("titleid", "id") })
            if (n.Take(from) is { } value) label.SetAttributeValue(to, value);
        RectTransform title = n.Add(label, n.Rect).Rect!;
        (title.AnchorMin, title.AnchorMax, title.OffsetMin, title.OffsetMax) = (new(0, 1), new(1, 1), new(96, -76), new(-100, -12));
        if (n.Take("close") is { } close)
        {
            RectTransform x = n.Child("CloseBtn", TopRight, 8, 0, 88, 88);
            x.SceneObject.Add<HitArea>();
            x.SceneObject.Add<Button>();
            var icon = SceneObject.Loose("Icon", new RectTransform(), n.Object.Layer, true);
            x.Adopt(icon.Transform);
            icon.Rect!.Stretch(Insets.All(26));
            n.Picture(icon.Rect, "icons/close", Theme.Color("bright-text")).KeepShape = true;
            var link = x.SceneObject.Add<EventLink>();
            (link.Event, link.Call) = ("click", close);
        }
        return n.Child("Body", new(48, 120, 48, 48));
    }

    /// <summary>A whole page: sky, way back, title.</summary>
    private static RectTransform Page(LayoutNode n)
    {
        RectTransform sky = n.Child("Sky");
        Cover(sky.SceneObject, 16 / 9f);
        n.Picture(sky, "scenes/" + (n.Take("scene") ?? "page"), Color.White, ImageKind.Sliced, hits: true);
        if (n.Take("back") is { } back)
        {
            RectTransform b = n.Child("BackBtn", TopLeft, 48, 32, 83, 72);
            IconButton(n, b, "back");
            var link = b.SceneObject.Add<EventLink>();
            (link.Event, link.Call) = ("click", back);
        }
        if (n.Has("title") || n.Has("titletext")) Edge(n.Label(n.Child("Title", TopLeft, 156, 32, 700, 72), "title", Theme.Color("bright-text"), TextAlign.Left, "title", "titletext"), "shade");
        return n.Child("Body", new(48, 128, 48, 32));
    }

    /// <summary>The bar, and what is free beside it.</summary>
    private const float BarRoom = 28;

    /// <summary>The handle stands out from its bed: bright on dark ground, dark on a plate.</summary>
    private static void Bar(LayoutNode n, ScrollView view)
    {
        if (n.Take("bar") is not { } kind || kind == "none") return;
        bool plate = OnPlate(n.Element);
        RectTransform bar = n.Child("Bar");
        (bar.AnchorMin, bar.AnchorMax) = (new(1, 0), new(1, 1));
        (bar.OffsetMin, bar.OffsetMax) = (new(-12, 10), new(0, -10));
        n.Picture(bar, "parts/box", Theme.Color(plate ? "field" : "shade"), ImageKind.Sliced, hits: true);
        // A mouse needn't strike the thin line itself: the room beside it belongs to it.
        SceneObject reach = SceneObject.Loose("Reach", new RectTransform(), n.Object.Layer, true);
        bar.Adopt(reach.Transform);
        reach.Rect!.Stretch(new(12 - BarRoom, 0, -10, 0));
        reach.Add<HitArea>();
        SceneObject handle = SceneObject.Loose("Handle", new RectTransform(), n.Object.Layer, true);
        bar.Adopt(handle.Transform);
        handle.Rect!.Stretch();
        n.Picture(handle.Rect, "parts/box", Theme.Color(plate ? "quiet-text" : "quiet-bright-text"), ImageKind.Sliced);
        var scroll = bar.SceneObject.Add<ScrollBar>();
        scroll.Handle = handle.Rect;
        (view.Bar, view.HidesBar, view.BarRoom) = (scroll, kind != "always", BarRoom);
    }

    private static RectTransform Scroll(LayoutNode n)
    {
        var view = n.Object.Add<ScrollView>();
        bool across = n.Take("dir") == "horizontal";
        (view.Horizontal, view.Vertical) = (across, !across);
        n.Object.Add<HitArea>();
        RectTransform window = n.Child("View", new(0, 0, n.Has("bar") ? BarRoom : 0, 0));
        window.SceneObject.Add<Mask>();
        SceneObject content = SceneObject.Loose("Content", new RectTransform(), n.Object.Layer, true);
        window.Adopt(content.Transform);
        RectTransform c = content.Rect!;
        (c.AnchorMin, c.AnchorMax, c.Pivot) = across ? (new Vector2(0, 0), new Vector2(0, 1), new Vector2(0, 0.5f)) : (new(0, 1), new(1, 1), new(0.5f, 1));
        (c.SizeDelta, c.AnchoredPosition) = (Vector2.Zero, Vector2.Zero);
        LayoutGroup group = across ? content.Add<RowLayout>() : content.Add<ColumnLayout>();
        Layout(n, group);
        var fitter = content.Add<SizeFitter>();
        if (across) fitter.Horizontal = Fit.Preferred;
        else fitter.Vertical = Fit.Preferred;
        view.Content = c;
        Bar(n, view);
        return c;
    }

    private static RectTransform LoopList(LayoutNode n)
    {
        var list = n.Object.Add<LoopScroll>();
        if (n.Has("across")) n.Fault("a list runs sideways with dir=\"horizontal\", or nobody could move it that way");
        bool across = n.Take("dir") == "horizontal";
        (list.Horizontal, list.Vertical, list.Across) = (across, !across, across);
        (list.Gap, list.Columns, list.ColumnGap) = (n.Number("gap", 8), (int)n.Number("columns", 1), n.Number("columngap", 8));
        list.Padding = n.Value("pad", default(Insets));
        n.Object.Add<HitArea>();
        RectTransform window = n.Child("View", new(0, 0, n.Has("bar") ? BarRoom : 0, 0));
        window.SceneObject.Add<Mask>();
        SceneObject content = SceneObject.Loose("Content", new RectTransform(), n.Object.Layer, true);
        window.Adopt(content.Transform);
        content.Rect!.Stretch();
        list.Content = content.Rect;
        Bar(n, list);
        return content.Rect;
    }

    private static void Layout(LayoutNode n, LayoutGroup group)
    {
        group.Padding = n.Value("pad", default(Insets));
        group.Align = n.Value("align", Vector2.Zero);
        bool stretch = n.Take("stretch") != "false";
        if (group is RowLayout row) (row.Spacing, row.Stretch) = (n.Number("gap", 8), stretch);
        if (group is ColumnLayout column) (column.Spacing, column.Stretch) = (n.Number("gap", 8), stretch);
        if (n.Take("fit") != "true") return;
        var fitter = n.Object.Add<SizeFitter>();
        if (group is RowLayout) fitter.Horizontal = Fit.Preferred;
        else fitter.Vertical = Fit.Preferred;
    }

    private static RectTransform Grid(LayoutNode n)
    {
        var grid = n.Object.Add<GridLayout>();
        grid.CellSize = n.Value("cell", new Vector2(100));
        grid.Spacing = n.Value("gap", new Vector2(8));
        grid.Padding = n.Value("pad", default(Insets));
        grid.Align = n.Value("align", Vector2.Zero);
        if (n.Has("columns")) (grid.Limit, grid.LimitCount) = (GridLimit.Columns, (int)n.Number("columns", 1));
        if (n.Take("fit") == "true") n.Object.Add<SizeFitter>().Vertical = Fit.Preferred;
        return n.Rect;
    }

    /// <summary>What a list shows while it has nothing: a sentence above whoever stands in the part "EmptyNote".</summary>
    private static RectTransform EmptyNote(LayoutNode n)
    {
        const float Foot = 74, Height = 320;
        var label = new XElement("label", new XAttribute("style", "label"), new XAttribute("color", "bright-text"), new XAttribute("align", "center"),
            new XAttribute("at", "bottom"), new XAttribute("l", 48), new XAttribute("r", 48), new XAttribute("y", Foot + Height + 12), new XAttribute("h", 90),
            new XAttribute("overflow", "wrap"), new XAttribute("anchor", "bottom"), new XAttribute("BestFit", true), new XAttribute("MaxSize", 32));
        foreach ((string from, string to) in new[] { ("key", "key"), ("textid", "id") })
            if (n.Take(from) is { } value) label.SetAttributeValue(to, value);
        n.Add(new("use", new XAttribute("part", "EmptyNote"), new XAttribute("at", "bottomcenter"), new XAttribute("y", Foot), new XAttribute("w", Height), new XAttribute("h", Height)), n.Rect);
        n.Add(label, n.Rect);
        return n.Rect;
    }
}
