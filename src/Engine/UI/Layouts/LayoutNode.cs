/*
 * Wraps one XML element and the scene object built from it, so that tag builders can read
 * attributes and add parts briefly. The reader first calls Place, then the builder of the tag
 * takes the attributes it understands, and SetFields comes last to give the remaining ones to
 * component fields. That order matters, because the node remembers in _taken which names were
 * asked for and in Eaten which child elements are already built. Problems go to the reader as
 * faults, and building goes on with a fallback where there is one.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Varno.Engine;

/// <summary>One element of a layout while it is built: its attributes, its object, and short ways to add what most elements need.</summary>
internal sealed class LayoutNode(LayoutReader reader, XElement element, SceneObject o)
{
    private static readonly HashSet<string> Common = ["id", "name", "class", "at", "x", "y", "w", "h", "l", "t", "r", "b", "anchors", "pivot", "off", "turn", "scale", "alpha", "layer"];
    /// <summary>
    /// Names asked for through Take, whether or not the element has them.
    /// </summary>
    private readonly HashSet<string> _taken = [];

    public XElement Element => element;
    public SceneObject Object => o;
    public RectTransform Rect => o.Rect!;
    /// <summary>The object that raises events, when it isn't the element's own.</summary>
    public SceneObject? Control;
    /// <summary>Child elements that the element has used up itself.</summary>
    public readonly HashSet<XElement> Eaten = [];

    /// <summary>
    /// Only looks. A name tested here still has to be taken or stand in Common, or SetFields will
    /// search the components for a field of that name.
    /// </summary>
    public bool Has(string name) => element.Attribute(name) is not null;

    /// <summary>An attribute, which from now on counts as known.</summary>
    public string? Take(string name)
    {
        _taken.Add(name);
        return (string?)element.Attribute(name);
    }

    public string[] Words(string name) => Take(name)?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];

    /// <summary>
    /// A missing attribute gives the fallback silently; an unreadable one gives it too, but with a
    /// fault.
    /// </summary>
    public float Number(string name, float otherwise = 0)
    {
        if (Take(name) is not { } text) return otherwise;
        if (TextLine.TryNumber(text, out float value)) return value;
        Fault($"{name}=\"{text}\" is no number");
        return otherwise;
    }

    public T Value<T>(string name, T otherwise)
    {
        if (Take(name) is not { } text) return otherwise;
        if (TemplateValues.TryRead(text, typeof(T), out object? value)) return (T)value!;
        Fault($"{name}=\"{text}\" is no {typeof(T).Name}");
        return otherwise;
    }

    public void Fault(string what) => reader.Fault(element, what);

    public SceneObject Add(XElement child, Transform below)
    {
        // Marked before the child is built and kept so, because the reader later walks over the
        // same child elements and would otherwise build this one a second time.
        Eaten.Add(child);
        return reader.Add(child, below);
    }

    /// <summary>Where it stands: at="fill" with insets, a strip, or a corner or middle with distances inward.</summary>
    public void Place()
    {
        // Inside a row, column or grid only the size counts.
        bool given = Rect.Parent is RectTransform { Group: not null };
        // Without "at", one of x or y is enough for the top left corner, but w or h only count as
        // a pair: w="300" alone still means "fill", where the width has no effect.
        string at = Take("at") ?? (given || Has("x") || Has("y") || Has("w") && Has("h") ? "topleft" : "fill");
        RectTransform r = Rect;
        float x = Number("x"), y = Number("y"), w = Number("w"), h = Number("h"), left = Number("l"), top = Number("t"), right = Number("r"), bottom = Number("b");
        switch (at)
        {
            case "fill":
                r.Stretch(new(left, top, right, bottom));
                break;
            case "top" or "bottom":
                // A strip spans the full width, so its width is stored as the difference to the
                // parent. With at="top", h="80", t="10", l="20" and r="10" the width difference is
                // -30, the middle shifts right by 5, and the height is centred at -10 - 40 = -50
                // from the top edge.
                float edge = at == "top" ? 1 : 0, inward = at == "top" ? -(y + top) : y + bottom;
                (r.AnchorMin, r.AnchorMax) = (new(0, edge), new(1, edge));
                r.SizeDelta = new(-left - right, h);
                r.AnchoredPosition = new((left - right) / 2, inward + (at == "top" ? -h / 2 : h / 2));
                break;
            case "left" or "right":
                edge = at == "right" ? 1 : 0;
                (r.AnchorMin, r.AnchorMax) = (new(edge, 0), new(edge, 1));
                r.SizeDelta = new(w, -top - bottom);
                // Distances count inward from the chosen edge, so the sign flips on the right:
                // w="100" with r="20" puts the middle at -(20 + 50) = -70.
                r.AnchoredPosition = new((x + (at == "left" ? left : right) + w / 2) * (at == "left" ? 1 : -1), (bottom - top) / 2);
                break;
            default:
                // The name is read by its start and end, and whatever matches neither becomes the
                // middle. An unknown place is therefore reported but still gets a position.
                Vector2 corner = new(at.EndsWith("left", StringComparison.Ordinal) ? 0 : at.EndsWith("right", StringComparison.Ordinal) ? 1 : 0.5f, at.StartsWith("top", StringComparison.Ordinal) ? 1 : at.StartsWith("bottom", StringComparison.Ordinal) ? 0 : 0.5f);
                if (at is not ("topleft" or "topright" or "bottomleft" or "bottomright" or "center" or "topcenter" or "bottomcenter" or "centerleft" or "centerright")) Fault($"at=\"{at}\" is no place");
                (r.AnchorMin, r.AnchorMax, r.SizeDelta) = (corner, corner, new(w, h));
                // The position is that of the rectangle's middle, hence the half sizes. At
                // "topright", x="10" and w="100" give -60. On a middle axis x and y shift the
                // centre itself, with y counted downward; at a bottom corner y counts upward from
                // the edge.
                r.AnchoredPosition = new(corner.X == 1 ? -x - w / 2 : corner.X == 0 ? x + w / 2 : x, corner.Y == 0 ? y + h / 2 : corner.Y == 1 ? -y - h / 2 : -y);
                break;
        }
        // Replaces only the anchors. The size and position worked out above stay as numbers and
        // are from now on measured from the new anchors.
        if (Take("anchors") is { } anchors && TemplateValues.TryRead(anchors, typeof(Vector4), out object? four))
        {
            var v = (Vector4)four!;
            (r.AnchorMin, r.AnchorMax) = (new(v.X, v.Y), new(v.Z, v.W));
        }
        if (Has("pivot"))
        {
            // The place stays; only what it turns about changes.
            Vector2 min = r.OffsetMin, max = r.OffsetMax;
            r.Pivot = Value("pivot", new Vector2(0.5f));
            (r.OffsetMin, r.OffsetMax) = (min, max);
        }
        if (Has("turn")) r.LocalEuler = new(0, 0, Number("turn"));
        if (Has("scale")) r.LocalScale = new(Number("scale", 1));
        if (Has("alpha")) o.Add<CanvasGroup>().Alpha = Number("alpha", 1);
    }

    /// <summary>A child that fills the element, or a part of it.</summary>
    public RectTransform Child(string name, Insets insets = default)
    {
        SceneObject child = SceneObject.Loose(name, new RectTransform(), o.Layer, true);
        Rect.Adopt(child.Transform);
        child.Rect!.Stretch(insets);
        return child.Rect;
    }

    /// <summary>A child of a size at a corner of the element, by distances inward.</summary>
    public RectTransform Child(string name, Vector2 corner, float x, float y, float w, float h)
    {
        // Takes back the stretching that the other overload has just done. Corner components of
        // exactly 0 or 1 select an edge in the next line, by the same arithmetic as in Place;
        // anything else counts as a middle.
        RectTransform r = Child(name);
        (r.AnchorMin, r.AnchorMax, r.SizeDelta) = (corner, corner, new(w, h));
        r.AnchoredPosition = new(corner.X == 1 ? -x - w / 2 : corner.X == 0 ? x + w / 2 : x, corner.Y == 0 ? y + h / 2 : corner.Y == 1 ? -y - h / 2 : -y);
        return r;
    }

    public Image Picture(RectTransform at, string sprite, Color color, ImageKind kind = ImageKind.Plain, bool hits = false)
    {
        var image = at.SceneObject.Add<Image>();
        // The theme's own picture goes before the general ones. If neither has it, the image is
        // kept without a sprite, so callers can go on setting it up.
        image.Sprite = Theme.Picture(sprite) ?? Pictures.Find(sprite);
        if (image.Sprite is null) Fault($"there is no picture \"{sprite}\"");
        (image.Color, image.Kind, image.RaycastTarget) = (color, kind, hits);
        return image;
    }

    /// <summary>
    /// The attribute names can be changed so that an element with two texts can read them apart, as
    /// an input does with "hint" and "hinttext". The text shrinks to its room and takes no pointer
    /// hits, unless the caller changes that afterwards.
    /// </summary>
    public Text Label(RectTransform at, string style, Color color, TextAlign align, string keyName = "key", string textName = "text")
    {
        var text = at.SceneObject.Add<Text>();
        if (Theme.FindText(style) is null) Fault($"there is no text style \"{style}\"");
        (text.Style, text.Color, text.Align, text.Overflow, text.RaycastTarget) = (Theme.Text(style), color, align, Overflow.Shrink, false);
        // XML text carries the two characters \ and n, which become a real line break here.
        if (Take(textName) is { } literal) text.Value = literal.Replace("\\n", "\n");
        if (Take(keyName) is { } key) text.Key = key;
        return text;
    }

    /// <summary>What no element has asked for is a setting of one of its components.</summary>
    public void SetFields()
    {
        foreach (XAttribute a in element.Attributes())
        {
            string name = a.Name.LocalName;
            if (Common.Contains(name) || _taken.Contains(name)) continue;
            bool set = false;
            // The components of the control are asked before those of the element, and the first
            // one with such a field gets the value. Distinct keeps a component from being asked
            // twice when both are the same object.
            foreach (Component c in (Control ?? o).Components.Concat(o.Components).Distinct())
            {
                if (TemplateFields.Of(c.GetType()).Find(name) is not { } member) continue;
                if (TemplateValues.TryRead(a.Value, TemplateFields.TypeOf(member), out object? value)) TemplateFields.Set(c, member, value);
                else Fault($"{name}=\"{a.Value}\" is no {TemplateFields.TypeOf(member).Name}");
                // A field that exists but can't read its value has had its own fault, so it also
                // counts as known here.
                set = true;
                break;
            }
            if (!set) Fault($"<{element.Name.LocalName}> knows no {name}");
        }
    }
}
