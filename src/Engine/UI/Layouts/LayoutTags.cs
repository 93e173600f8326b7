using System.Numerics;
using System.Xml.Linq;

namespace Varno.Engine;

/// <summary>The elements of layouts. Each dresses its object and says where its children go.</summary>
internal static partial class LayoutTags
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
        ["figure"] = n => { n.Object.Add<RawImage>().RaycastTarget = false; return n.Rect; },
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
        if (n.Take("cover") == "true" && image.Sprite is { } whole) Cover(n.Object, whole.Size.X / whole.Size.Y);
        return n.Rect;
    }

    /// <summary>Fills the space above it in its own shape, whatever the window's: what is too much lies beyond.</summary>
    private static void Cover(SceneObject o, float ratio)
    {
        var fitter = o.Add<AspectFitter>();
        (fitter.Mode, fitter.Ratio) = (AspectMode.Envelope, ratio);
    }

    private static RectTransform Part(LayoutNode n)
    {
        n.Picture(n.Rect, "parts/" + (n.Take("part") ?? "lean"), n.Value("color", Theme.Color("control")), ImageKind.Sliced, n.Take("hits") == "true");
        return n.Rect;
    }

    private static RectTransform Icon(LayoutNode n)
    {
        Image image = n.Picture(n.Rect, "icons/" + (n.Take("icon") ?? "box"), n.Value("color", Theme.Color(OnPorcelain(n.Element) ? "text" : "bright-text")));
        image.KeepShape = true;
        if (n.Element.Parent?.Name.LocalName == "button") n.Object.Add<Quiet>();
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

    /// <summary>Whether nothing but porcelain lies behind an element, so that nothing pale would be seen there.</summary>
    private static bool OnPorcelain(XElement e)
    {
        for (XElement? above = e.Parent; above is not null; above = above.Parent)
            if (above.Name.LocalName == "window") return true;
            else if (above.Name.LocalName is "button" or "tile" or "toggle" or "choice" or "tab" or "part") return false;
            else if ((above.Name.LocalName == "panel" ? above : above.Elements("part").FirstOrDefault(part => part.Attribute("at") is null)) is { } ground) return (string?)ground.Attribute("color") == "porcelain";
        return false;
    }

    /// <summary>Whether an element lies on something pale: a dialog, a plate or a row.</summary>
    private static bool OnPlate(XElement e)
    {
        for (XElement? above = e.Parent; above is not null; above = above.Parent)
            if (above.Name.LocalName == "panel") return above.Attribute("color") is not null;
            else if (above.Name.LocalName == "window" || above.Parent is not null && above.Elements("part").Any(part => part.Attribute("at") is null)) return true;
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
        // What a button says has the colour of its kind, unless it has one of its own. Rows hold all kinds of texts.
        bool follows = !n.Has("color") && n.Element.Parent is { Name.LocalName: "button" } button && (string?)button.Attribute("style") is null or "go" or "quiet";
        Text text = n.Label(n.Rect, n.Take("style") ?? "body", n.Value("color", Theme.Color(InDish(n.Element) ? "bright-text" : "text")), n.Value("align", TextAlign.Left));
        text.Overflow = n.Value("overflow", Overflow.Shrink);
        text.Anchor = n.Value("anchor", text.Overflow == Overflow.Wrap ? TextAnchor.Top : TextAnchor.Middle);
        if (n.Take("edge") is { } edge) Edge(text, edge);
        if (n.Has("spacing")) text.Style = text.Style with { LetterSpacing = n.Number("spacing") };
        if (n.Take("initial") is { } initial) text.Style = text.Style with { Initial = Theme.Color(initial) };
        if (n.Take("fit") == "true") n.Object.Add<SizeFitter>().Vertical = Fit.Preferred;
        if (!follows) n.Object.Add<Quiet>();
        return n.Rect;
    }

    /// <summary>The town at the foot of whatever may be high enough; how high it really is shows only on the page.</summary>
    private static void Foot(LayoutNode n, float least, float side, float below, float strength)
    {
        if (HeightOf(n.Element) < least) return;
        var town = n.Child("Foot", new(side, 0, side, below)).SceneObject.Add<Town>();
        (town.Least, town.Color, town.RaycastTarget) = (least - below, Color.White.Fade(strength), false);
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

    private static RectTransform Use(LayoutNode n)
    {
        string part = n.Take("part") ?? "";
        if (Layouts.Find(part) is not { } template)
        {
            n.Fault($"there is no part \"{part}\"");
            return n.Rect;
        }
        // A row asks its children for their width, a column for their height; a part that fills its place has none of its own.
        if (n.Element.Parent is { Name.LocalName: "row" or "column" } line && (line.Name.LocalName == "row" ? "w" : "h") is var size && !n.Has(size)) n.Fault($"in a {line.Name.LocalName} the part \"{part}\" needs its {size}");
        SceneObject copy = template.CopyInto(n.Rect);
        copy.Name = part;
        copy.Rect!.Stretch();
        n.Control = copy;
        return n.Rect;
    }
}
