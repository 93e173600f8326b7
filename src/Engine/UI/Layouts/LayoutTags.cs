using System.Numerics;
using System.Xml.Linq;

namespace Varno.Engine;

/// <summary>The elements of layouts. Each dresses its object and says where its children go.</summary>
internal static class LayoutTags
{
    private static readonly Vector2 TopLeft = new(0, 1), TopRight = new(1, 1), Middle = new(0.5f, 0.5f), MiddleLeft = new(0, 0.5f), MiddleRight = new(1, 0.5f);

    public static readonly Dictionary<string, Func<LayoutNode, RectTransform>> All = new()
    {
        ["box"] = n => n.Rect,
        ["template"] = n => n.Rect,
        ["on"] = n => n.Rect,
        ["off"] = n => n.Rect,
        ["image"] = Picture,
        ["part"] = Part,
        ["icon"] = Icon,
        ["raw"] = n => { n.Object.Add<RawImage>().Color = n.Value("color", Color.White); return n.Rect; },
        ["hit"] = n => { n.Object.Add<HitArea>(); return n.Rect; },
        ["label"] = Label,
        ["panel"] = Panel,
        ["window"] = Window,
        ["page"] = Page,
        ["button"] = Button,
        ["tile"] = Tile,
        ["toggle"] = Toggle,
        ["tabs"] = Tabs,
        ["tab"] = Tab,
        ["choice"] = Choice,
        ["slider"] = Slider,
        ["gauge"] = Gauge,
        ["input"] = Input,
        ["dropdown"] = Dropdown,
        ["scroll"] = Scroll,
        ["looplist"] = LoopList,
        ["row"] = n => { Layout(n, n.Object.Add<RowLayout>()); return n.Rect; },
        ["column"] = n => { Layout(n, n.Object.Add<ColumnLayout>()); return n.Rect; },
        ["grid"] = Grid,
        ["mask"] = n => { n.Object.Add<Mask>(); return n.Rect; },
        ["emptynote"] = EmptyNote,
        ["dot"] = Dot,
        ["use"] = Use,
        ["effect"] = Effect,
        ["figure"] = n => { n.Object.Add<RawImage>(); return n.Rect; },
    };

    /// <summary>The screen itself: it covers the canvas, and dims what is below if asked.</summary>
    public static RectTransform Root(LayoutNode n)
    {
        n.Object.Add<Canvas>();
        n.Object.Add<CanvasGroup>();
        n.Take("name");
        if (n.Take("dim") == "true")
        {
            var shade = n.Child("Dim").SceneObject.Add<Image>();
            shade.Color = Theme.Color("shade").Fade(0.43f);
        }
        if (n.Has("w") || n.Has("h"))
        {
            RectTransform r = n.Rect;
            (r.AnchorMin, r.AnchorMax, r.SizeDelta, r.AnchoredPosition) = (Middle, Middle, new(n.Number("w"), n.Number("h")), Vector2.Zero);
        }
        return n.Rect;
    }

    private static RectTransform Picture(LayoutNode n)
    {
        var image = n.Object.Add<Image>();
        if (n.Take("sprite") is { } name && (image.Sprite = Theme.Picture(name) ?? Pictures.Find(name)) is null) n.Fault($"there is no picture \"{name}\"");
        if (image.Sprite is { } s && s.Border != default) image.Kind = ImageKind.Sliced;
        image.Color = n.Value("color", Color.White);
        image.RaycastTarget = n.Take("hits") == "true";
        return n.Rect;
    }

    private static RectTransform Part(LayoutNode n)
    {
        n.Picture(n.Rect, "parts/" + (n.Take("part") ?? "lean"), n.Value("color", Theme.Color("control")), ImageKind.Sliced, n.Take("hits") == "true");
        return n.Rect;
    }

    private static RectTransform Icon(LayoutNode n)
    {
        Image image = n.Picture(n.Rect, "icons/" + (n.Take("icon") ?? "box"), n.Value("color", Theme.Color("bright-text")));
        image.KeepShape = true;
        return n.Rect;
    }

    /// <summary>Whether an element lies on the dark ground of a dish, with no plate between.</summary>
    private static bool InDish(XElement e)
    {
        while (e.Parent is { } above && !above.Elements("part").Any())
        {
            if (above.Name.LocalName == "panel") return above.Attribute("color") is null;
            if (above.Name.LocalName is not ("box" or "row" or "column" or "grid" or "scroll" or "mask")) return false;
            e = above;
        }
        return false;
    }

    /// <summary>Whether an element lies on something pale: a dialog, a plate or a row.</summary>
    private static bool OnPlate(XElement e)
    {
        for (XElement? above = e.Parent; above is not null; above = above.Parent)
            if (above.Name.LocalName == "panel") return above.Attribute("color") is not null;
            else if (above.Name.LocalName == "window" || above.Parent is not null && above.Elements("part").Any()) return true;
        return false;
    }

    /// <summary>How high an element is at the canvas's own size, as far as the layout tells.</summary>
    private static float HeightOf(XElement e)
    {
        float Of(string name) => e.Attribute(name) is { } text && TextLine.TryNumber(text.Value, out float value) ? value : 0;
        return Of("h") is > 0 and var own ? own : (e.Parent is null ? 1080 : HeightOf(e.Parent) - (e.Parent.Name.LocalName == "window" ? 168 : 0)) - Of("t") - Of("b");
    }

    /// <summary>Text straight on a scene has an ink edge, one eleventh of its size.</summary>
    private static void Edge(Text text, string color) => text.Style = text.Style with { EdgeColor = Theme.Color(color), EdgeWidth = text.Style.Size / 11 };

    private static RectTransform Label(LayoutNode n)
    {
        Text text = n.Label(n.Rect, n.Take("style") ?? "body", n.Value("color", Theme.Color(InDish(n.Element) ? "bright-text" : "text")), n.Value("align", TextAlign.Left));
        text.Overflow = n.Value("overflow", Overflow.Shrink);
        text.Anchor = n.Value("anchor", text.Overflow == Overflow.Wrap ? TextAnchor.Top : TextAnchor.Middle);
        if (n.Take("edge") is { } edge) Edge(text, edge);
        if (n.Take("fit") == "true") n.Object.Add<SizeFitter>().Vertical = Fit.Preferred;
        n.Object.Add<Quiet>();
        return n.Rect;
    }

    /// <summary>The picture at the foot of whatever is high enough, so that no large plate is ever empty.</summary>
    private static void Foot(LayoutNode n, float least, float side, float below, float strength)
    {
        if (HeightOf(n.Element) < least) return;
        RectTransform picture = n.Child("Foot");
        (picture.AnchorMax, picture.OffsetMin, picture.OffsetMax) = (new(1, 0), new(side, below), new(-side, below + 320));
        n.Picture(picture, "parts/foot", Color.White.Fade(strength), ImageKind.Sliced);
    }

    /// <summary>A dish, dark inside, for rows and cards; with a colour a plain plate, for text.</summary>
    private static RectTransform Panel(LayoutNode n)
    {
        bool plate = n.Has("color");
        n.Picture(n.Rect, plate ? "parts/panel" : "parts/dish", n.Value("color", Color.White), ImageKind.Sliced, hits: true);
        if (!plate) Foot(n, 420, 14, 20, 1);
        return n.Rect;
    }

    /// <summary>A dialog: shadow, plate with a head, title and a way out.</summary>
    private static RectTransform Window(LayoutNode n)
    {
        RectTransform shade = n.Child("Shadow", new(-36, -24, -36, -48));
        n.Picture(shade, "parts/shadow", Theme.Color("shade"), ImageKind.Sliced);
        n.Picture(n.Child("Plate"), "parts/panel", n.Value("color", Theme.Color("surface")), ImageKind.Sliced, hits: true);
        Foot(n, 600, 3, 9, 0.08f);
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
        var fitter = sky.SceneObject.Add<AspectFitter>();
        (fitter.Mode, fitter.Ratio) = (AspectMode.Envelope, 16 / 9f);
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

    private static void IconButton(LayoutNode n, RectTransform at, string icon)
    {
        at.SceneObject.Add<Face>().Look = "icon";
        at.SceneObject.Add<Button>();
        var o = SceneObject.Loose("Icon", new RectTransform(), n.Object.Layer, true);
        at.Adopt(o.Transform);
        o.Rect!.Stretch(Insets.All(18));
        n.Picture(o.Rect, "icons/" + icon, Theme.Color("bright-text")).KeepShape = true;
    }

    /// <summary>A golden button of this height is what a screen is for, and a light runs across it now and then.</summary>
    private const float MainAction = 120;

    private static RectTransform Button(LayoutNode n)
    {
        string style = n.Take("style") ?? "normal", icon = n.Take("icon") ?? "";
        if (style == "bare")
        {
            n.Object.Add<HitArea>();
            n.Object.Add<Engine.Button>();
            return n.Rect;
        }
        if (Theme.FindButton(style) is not { } look)
        {
            n.Fault($"there is no button style \"{style}\"");
            look = Theme.FindButton("normal")!;
            style = "normal";
        }
        n.Object.Add<Face>().Look = style;
        n.Object.Add<Engine.Button>();
        float height = n.Number("h", 80);
        bool text = n.Has("key") || n.Has("text");
        float room = style == "go" ? height * 0.35f : 0;
        if (style == "go" && height >= MainAction)
        {
            var light = n.Object.Add<GraphicEffect>();
            (light.Kind, light.Every) = (EffectKind.Shine, 6);
        }
        if (icon.Length > 0)
        {
            float size = text ? height * 0.5f : height * 0.52f;
            RectTransform i = text ? n.Child("Icon", MiddleLeft, height * 0.42f, 0, size, size) : n.Child("Icon", Middle, 0, 0, size, size);
            n.Picture(i, "icons/" + icon, look.Text).KeepShape = true;
            if (text) room -= size;
        }
        if (text)
        {
            RectTransform label = n.Child("Label", new(height * 0.35f + Math.Max(0, -room), 0, height * 0.35f + Math.Max(0, room), 3));
            n.Label(label, n.Take("label") ?? (height < 72 ? "strong" : "label"), look.Text, TextAlign.Center).SharesSize = n.Element.Parent?.Name.LocalName is "row" or "column" or "grid";
        }
        return n.Rect;
    }

    /// <summary>A way to another screen: icon above name.</summary>
    private static RectTransform Tile(LayoutNode n)
    {
        n.Object.Add<Face>().Look = "tile";
        n.Object.Add<Engine.Button>();
        float h = n.Number("h", 132);
        n.Picture(n.Child("Icon", new(0.5f, 1), h * 0.03f, h * 0.155f, h * 0.45f, h * 0.45f), "icons/" + (n.Take("icon") ?? "box"), Theme.Color("bright-text")).KeepShape = true;
        RectTransform label = n.Child("Label", new(h * 0.1f, h * 0.6f, h * 0.25f, h * 0.06f));
        n.Label(label, h > 120 ? "strong" : "note", Theme.Color("bright-text"), TextAlign.Center);
        return n.Rect;
    }

    private static void Split(LayoutNode n, Toggle toggle)
    {
        foreach (XElement e in n.Element.Elements())
            if (e.Name.LocalName == "on") toggle.Mark = n.Add(e, n.Rect);
            else if (e.Name.LocalName == "off") toggle.Rest = n.Add(e, n.Rect);
    }

    /// <summary>A switch: a box with a tick, or whatever its "on" and "off" parts show.</summary>
    private static RectTransform Toggle(LayoutNode n)
    {
        n.Object.Add<HitArea>();
        var toggle = n.Object.Add<Toggle>();
        Split(n, toggle);
        if (toggle.Mark is null && toggle.Rest is null)
        {
            n.Picture(n.Child("Box", MiddleLeft, 0, 0, 48, 48), "parts/box", Theme.Color("off"), ImageKind.Sliced);
            RectTransform mark = n.Child("Mark", MiddleLeft, 0, 0, 48, 48);
            n.Picture(mark, "parts/box", Theme.Color("filled"), ImageKind.Sliced);
            var tick = SceneObject.Loose("Tick", new RectTransform(), n.Object.Layer, true);
            mark.Adopt(tick.Transform);
            tick.Rect!.Stretch(Insets.All(8));
            n.Picture(tick.Rect, "icons/check", Theme.Color("bright-text")).KeepShape = true;
            toggle.Mark = mark.SceneObject;
            toggle.Ring = Ring(n, n.Child("Ring", MiddleLeft, -4, 0, 56, 56));
            if (n.Has("key") || n.Has("text")) n.Label(n.Child("Label", new(64, 0, 0, 0)), n.Take("style") ?? "body", n.Value("color", Theme.Color("text")), TextAlign.Left);
        }
        toggle.Sound = "toggle";
        toggle.SetQuietly(n.Take("start") == "on");
        return n.Rect;
    }

    /// <summary>The gold ring of a control under the pointer.</summary>
    private static SceneObject Ring(LayoutNode n, RectTransform place, string part = "box-ring")
    {
        n.Picture(place, "parts/" + part, Theme.Color("focus"), ImageKind.Sliced);
        place.SceneObject.IsOn = false;
        return place.SceneObject;
    }

    /// <summary>Leaning tabs; the chosen one opens into the panel below.</summary>
    private static RectTransform Tabs(LayoutNode n)
    {
        n.Object.Add<ToggleGroup>();
        var row = n.Object.Add<RowLayout>();
        row.Spacing = n.Number("gap", -8);
        row.Stretch = true;
        if (n.Take("changed") is { } call)
            foreach ((XElement tab, int i) in n.Element.Elements("tab").Select((t, i) => (t, i)))
                if (tab.Attribute("changed") is null) tab.SetAttributeValue("pick", $"{call.Split('(')[0]}({i})");
        n.Take("start");
        return n.Rect;
    }

    private static RectTransform Tab(LayoutNode n)
    {
        n.Object.Add<HitArea>();
        var toggle = n.Object.Add<Toggle>();
        toggle.Group = n.Object.Transform.Parent?.SceneObject.Get<ToggleGroup>();
        if (!n.Has("w")) n.Rect.SizeDelta = new(260, n.Rect.SizeDelta.Y);
        RectTransform rest = n.Child("Rest", new(0, 0, 0, 12));
        n.Picture(rest, "parts/lean", Theme.Color("control"), ImageKind.Sliced);
        RectTransform mark = n.Child("Mark", new(0, 0, 0, -3));
        mark.SceneObject.Add<Mask>();
        var face = SceneObject.Loose("Face", new RectTransform(), n.Object.Layer, true);
        mark.Adopt(face.Transform);
        face.Rect!.Stretch(new(0, 0, 0, -9));
        n.Picture(face.Rect, "parts/lean", Theme.Color("field"), ImageKind.Sliced);
        n.Picture(n.Child("Ornament", TopLeft, 34, 3, 28, 56), "parts/ornament", Color.White).SceneObject.Transform.SetParent(mark, keepWorld: false);
        toggle.Mark = mark.SceneObject;
        toggle.Rest = rest.SceneObject;
        if (Theme.FindButton("icon") is { } look) (toggle.Target, toggle.Colors) = (rest.SceneObject.Get<Image>(), new(look.Normal, look.Hover, look.Pressed, default));
        var label = n.Object.Add<TabLabel>();
        (label.Label, label.Room) = (n.Label(n.Child("Label", new(66, 0, 28, 8)), "label", Theme.Color("quiet-bright-text"), TextAlign.Center), 66);
        (label.Label.SharesSize, toggle.Sound) = (true, "tab");
        toggle.SetQuietly(n.Take("start") == "on");
        if (n.Take("pick") is { } pick)
        {
            var link = n.Object.Add<EventLink>();
            (link.Event, link.Call) = ("changed", pick);
            if (EventLink.Find(n.Object, pick.Split('(')[0]) is null) n.Fault($"no class above has an operation {pick}");
        }
        return n.Rect;
    }

    /// <summary>One of a few answers beside each other. The chosen one stands out: dark on a plate, pale on a dark ground.</summary>
    private static RectTransform Choice(LayoutNode n)
    {
        bool plate = OnPlate(n.Element);
        n.Object.Add<HitArea>();
        var toggle = n.Object.Add<Toggle>();
        toggle.Group = n.Object.Transform.Parent?.SceneObject.Get<ToggleGroup>();
        toggle.Ring = Ring(n, n.Child("Ring", Insets.All(-6)), "lean");
        RectTransform rest = n.Child("Rest"), mark = n.Child("Mark");
        n.Picture(rest, "parts/lean", Theme.Color(plate ? "surface" : "control"), ImageKind.Sliced);
        n.Picture(mark, "parts/lean", Theme.Color(plate ? "chosen" : "field"), ImageKind.Sliced);
        (toggle.Mark, toggle.Rest) = (mark.SceneObject, rest.SceneObject);
        var label = n.Object.Add<TabLabel>();
        label.Label = n.Label(n.Child("Label", new(24, 0, 24, 0)), "strong", Theme.Color("quiet-text"), TextAlign.Center);
        (label.On, label.Off) = plate ? ("bright-text", "quiet-text") : ("text", "quiet-bright-text");
        (label.Label.SharesSize, toggle.Sound) = (true, "choice");
        toggle.SetQuietly(n.Take("start") == "on");
        return n.Rect;
    }

    private static RectTransform Slider(LayoutNode n)
    {
        n.Object.Add<HitArea>();
        var slider = n.Object.Add<Slider>();
        RectTransform bed = n.Child("Bed", MiddleLeft, 0, 0, 0, 16);
        (bed.AnchorMin, bed.AnchorMax) = (new(0, 0.5f), new(1, 0.5f));
        (bed.OffsetMin, bed.OffsetMax) = (new(0, -8), new(0, 8));
        n.Picture(bed, "parts/box", Theme.Color("off"), ImageKind.Sliced);
        RectTransform bar = n.Child("Bar");
        (bar.AnchorMin, bar.AnchorMax) = (new(0, 0.5f), new(1, 0.5f));
        (bar.OffsetMin, bar.OffsetMax) = (new(0, -8), new(0, 8));
        slider.Bar = n.Picture(bar, "parts/box", Theme.Color("filled"), ImageKind.Filled);
        RectTransform handle = n.Child("Handle", MiddleLeft, -24, 0, 48, 48);
        n.Picture(handle, "parts/panel", Theme.Color("surface"), ImageKind.Sliced);
        slider.Handle = handle;
        SceneObject ring = SceneObject.Loose("Ring", new RectTransform(), n.Object.Layer, true);
        handle.Adopt(ring.Transform);
        ring.Rect!.Stretch(Insets.All(-4));
        slider.Ring = Ring(n, ring.Rect);
        (slider.Min, slider.Max, slider.Whole, slider.Value) = (n.Number("min"), n.Number("max", 1), n.Take("whole") == "true", n.Number("value"));
        return n.Rect;
    }

    private static RectTransform Gauge(LayoutNode n)
    {
        n.Picture(n.Rect, "parts/gauge", n.Value("back", Theme.Color("shade")), ImageKind.Sliced);
        RectTransform bar = n.Child("Bar", Insets.All(4));
        Image image = n.Picture(bar, "parts/gauge", n.Value("color", Theme.Color("filled")), ImageKind.Sliced);
        var gauge = n.Object.Add<Gauge>();
        gauge.Bar = image;
        gauge.Jump(n.Number("amount", 1));
        return n.Rect;
    }

    private static RectTransform Input(LayoutNode n)
    {
        n.Picture(n.Rect, "parts/box", n.Value("color", Theme.Color("field")), ImageKind.Sliced, hits: true);
        var input = n.Object.Add<InputField>();
        bool lines = n.Take("lines") == "true";
        Insets room = new(24, lines ? 16 : 0, 24, lines ? 16 : 0);
        RectTransform hint = n.Child("Placeholder", room);
        Text placeholder = n.Label(hint, "body", Theme.Color("quiet-text"), TextAlign.Left, "hint", "hinttext");
        RectTransform window = n.Child("View", room);
        window.SceneObject.Add<Mask>();
        SceneObject shown = SceneObject.Loose("Text", new RectTransform(), n.Object.Layer, true);
        window.Adopt(shown.Transform);
        shown.Rect!.Stretch();
        var text = shown.Add<Text>();
        (text.Style, text.Color, text.RaycastTarget, text.Overflow) = (Theme.Text("body"), Theme.Color("text"), false, lines ? Overflow.Wrap : Overflow.Overflow);
        text.Anchor = placeholder.Anchor = lines ? TextAnchor.Top : TextAnchor.Middle;
        (input.Display, input.Placeholder, input.Lines, input.Limit, input.Password) = (text, hint.SceneObject, lines, (int)n.Number("limit"), n.Take("password") == "true");
        input.Ring = Ring(n, n.Child("Ring"));
        return n.Rect;
    }

    private static RectTransform Dropdown(LayoutNode n)
    {
        n.Picture(n.Rect, "parts/box", n.Value("color", Theme.Color("field")), ImageKind.Sliced, hits: true);
        var dropdown = n.Object.Add<Dropdown>();
        Text shown = n.Label(n.Child("Text", new(24, 0, 64, 0)), "body", Theme.Color("text"), TextAlign.Left);
        n.Picture(n.Child("Arrow", MiddleRight, 20, 0, 28, 28), "icons/next", Theme.Color("quiet-text")).SceneObject.Transform.LocalEuler = new(0, 0, 270);
        RectTransform list = n.Child("List");
        (list.AnchorMin, list.AnchorMax, list.Pivot) = (new(0, 0), new(1, 0), new(0.5f, 1));
        list.SizeDelta = new(0, 100);
        list.AnchoredPosition = new(0, -8);
        n.Picture(list, "parts/panel", Theme.Color("surface"), ImageKind.Sliced, hits: true);
        var column = list.SceneObject.Add<ColumnLayout>();
        column.Padding = Insets.All(8);
        list.SceneObject.Add<SizeFitter>().Vertical = Fit.Preferred;
        SceneObject item = SceneObject.Loose("Item", new RectTransform(), n.Object.Layer, true);
        list.Adopt(item.Transform);
        item.Rect!.SizeDelta = new(100, 64);
        item.Add<HitArea>();
        item.Add<Engine.Button>();
        SceneObject label = SceneObject.Loose("Text", new RectTransform(), n.Object.Layer, true);
        item.Transform.Adopt(label.Transform);
        label.Rect!.Stretch(new(16, 0, 16, 0));
        var text = label.Add<Text>();
        (text.Style, text.Color, text.Overflow) = (Theme.Text("body"), Theme.Color("text"), Overflow.Shrink);
        list.SceneObject.IsOn = false;
        (dropdown.Display, dropdown.Template, dropdown.Item) = (shown, list.SceneObject, item);
        dropdown.Ring = Ring(n, n.Child("Ring"));
        return n.Rect;
    }

    private static void Bar(LayoutNode n, ScrollView view)
    {
        if (n.Take("bar") is not { } kind || kind == "none") return;
        RectTransform bar = n.Child("Bar");
        (bar.AnchorMin, bar.AnchorMax) = (new(1, 0), new(1, 1));
        (bar.OffsetMin, bar.OffsetMax) = (new(-12, 0), new(0, 0));
        n.Picture(bar, "parts/box", Theme.Color("off"), ImageKind.Sliced, hits: true);
        SceneObject handle = SceneObject.Loose("Handle", new RectTransform(), n.Object.Layer, true);
        bar.Adopt(handle.Transform);
        handle.Rect!.Stretch();
        n.Picture(handle.Rect, "parts/box", Theme.Color("quiet-text"), ImageKind.Sliced);
        var scroll = bar.SceneObject.Add<ScrollBar>();
        scroll.Handle = handle.Rect;
        (view.Bar, view.HidesBar) = (scroll, kind != "always");
    }

    private static RectTransform Scroll(LayoutNode n)
    {
        var view = n.Object.Add<ScrollView>();
        bool across = n.Take("dir") == "horizontal";
        (view.Horizontal, view.Vertical) = (across, !across);
        n.Object.Add<HitArea>();
        RectTransform window = n.Child("View", new(0, 0, n.Has("bar") ? 28 : 0, 0));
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
        bool across = n.Take("dir") == "horizontal";
        (list.Horizontal, list.Vertical, list.Across) = (across, !across, across);
        (list.Gap, list.Columns, list.ColumnGap) = (n.Number("gap", 8), (int)n.Number("columns", 1), n.Number("columngap", 8));
        list.Padding = n.Value("pad", default(Insets));
        n.Object.Add<HitArea>();
        RectTransform window = n.Child("View", new(0, 0, n.Has("bar") ? 28 : 0, 0));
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
        if (n.Take("fit") == "true") n.Object.Add<SizeFitter>().Vertical = Fit.Preferred;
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

    /// <summary>The red mark: empty for something new, or with a count.</summary>
    private static RectTransform Dot(LayoutNode n)
    {
        n.Picture(n.Rect, "parts/dot", Color.White, ImageKind.Sliced);
        Text count = n.Label(n.Child("Count"), "note", Theme.Color("bright-text"), TextAlign.Center);
        n.Rect.SizeDelta = RedMark.SizeFor(count.Value);
        n.Object.Add<RedMark>().Label = count;
        return n.Rect;
    }

    /// <summary>An effect among the other things of a page; one of its units measures so many points.</summary>
    private static RectTransform Effect(LayoutNode n)
    {
        SceneObject o = SceneObject.Loose(n.Take("look") ?? "", new Transform(), n.Object.Layer, true);
        n.Rect.Adopt(o.Transform);
        o.Transform.LocalScale = new(n.Number("size", 100));
        o.Add<ParticleSystem>().Look = o.Name;
        o.Add<ParticleRenderer>();
        if (o.Name.Length == 0) n.Fault("an effect needs its look");
        return n.Rect;
    }

    /// <summary>What a list shows while it has nothing: a sentence above whoever stands in the part "EmptyNote".</summary>
    private static RectTransform EmptyNote(LayoutNode n)
    {
        const float Foot = 74, Height = 320;
        var label = new XElement("label", new XAttribute("style", "label"), new XAttribute("color", "bright-text"), new XAttribute("align", "center"),
            new XAttribute("at", "bottom"), new XAttribute("l", 48), new XAttribute("r", 48), new XAttribute("y", Foot + Height + 12), new XAttribute("h", 60));
        foreach ((string from, string to) in new[] { ("key", "key"), ("textid", "id") })
            if (n.Take(from) is { } value) label.SetAttributeValue(to, value);
        n.Add(new("use", new XAttribute("part", "EmptyNote"), new XAttribute("at", "bottomcenter"), new XAttribute("y", Foot), new XAttribute("w", Height), new XAttribute("h", Height)), n.Rect);
        n.Add(label, n.Rect);
        return n.Rect;
    }

    private static RectTransform Use(LayoutNode n)
    {
        string part = n.Take("part") ?? "";
        if (Layouts.Find(part) is not { } template)
        {
            n.Fault($"there is no part \"{part}\"");
            return n.Rect;
        }
        SceneObject copy = template.CopyInto(n.Rect);
        copy.Name = part;
        copy.Rect!.Stretch();
        n.Control = copy;
        return n.Rect;
    }
}
