/*
 * Builds the controls of a layout out of components, pictures and child objects. The reader places
 * the element first and then calls the builder for its tag, which takes the attributes it knows,
 * hands the parts it made to the control component and returns the element's own rectangle as the
 * place for further children. Event links for click, changed and entered are added by the reader
 * afterwards, apart from the one a tab makes for its place in the row. Parts that belong under
 * another part are made loose and adopted by hand, because Child hangs them directly below the
 * element.
 */
using System.Xml.Linq;

namespace Varno.Engine;

/// <summary>What a player presses, drags and types into.</summary>
internal static partial class LayoutTags
{
    /// <summary>
    /// Makes a button of any rectangle, not only of the element's own; the node lends its layer and
    /// takes the faults. The icon keeps 18 free on each side.
    /// </summary>
    private static void IconButton(LayoutNode n, RectTransform at, string icon)
    {
        at.SceneObject.Add<Face>().Look = "icon";
        at.SceneObject.Add<Button>();
        var o = SceneObject.Loose("Icon", new RectTransform(), n.Object.Layer, true);
        at.Adopt(o.Transform);
        o.Rect!.Stretch(Insets.All(18));
        n.Picture(o.Rect, "icons/" + icon, Theme.Color("bright-text")).KeepShape = true;
        o.Add<Quiet>();
    }

    /// <summary>A golden button of this height is what a screen is for, and a light runs across it now and then.</summary>
    private const float MainAction = 120;

    private static RectTransform Button(LayoutNode n)
    {
        string style = n.Take("style") ?? "normal", icon = n.Take("icon") ?? "";
        // A bare button has no face, icon or label of its own: it only answers the pointer, and
        // its look comes from the child elements.
        if (style == "bare")
        {
            n.Object.Add<HitArea>();
            n.Object.Add<Engine.Button>();
            return n.Rect;
        }
        if (Theme.FindButton(style) is not { } look)
        {
            // An unknown style is reported and drawn as "normal", which the theme must therefore
            // have.
            n.Fault($"there is no button style \"{style}\"");
            look = Theme.FindButton("normal")!;
            style = "normal";
        }
        n.Object.Add<Face>().Look = style;
        n.Object.Add<Engine.Button>();
        // The size itself is already set by Place. The height is read again because icon, insets
        // and text style are all shares of it.
        float height = n.Number("h", 80);
        bool text = n.Has("key") || n.Has("text");
        // Space to keep free beside the text: above zero it is added on the right, below zero on
        // the left. A "go" button 120 high without an icon gets 42 on the left and 42 + 42 = 84 on
        // the right.
        float room = style == "go" ? height * 0.35f : 0;
        if (style == "go" && height >= MainAction)
        {
            var light = n.Object.Add<GraphicEffect>();
            (light.Kind, light.Every) = (EffectKind.Shine, 6);
        }
        if (icon.Length > 0)
        {
            float size = text ? height * 0.5f : height * 0.52f;
            // An icon alone stands in the middle; beside a text it starts at 0.36 of the height
            // from the left.
            RectTransform i = text ? n.Child("Icon", MiddleLeft, height * 0.36f, 0, size, size) : n.Child("Icon", Middle, 0, 0, size, size);
            n.Picture(i, "icons/" + icon, look.Text).KeepShape = true;
            i.SceneObject.Add<Quiet>();
            // With a little air between the two, however long the text is.
            if (text) room -= size + height * 0.12f;
        }
        if (text)
        {
            // For a normal button 80 high with an icon, room is -(40 + 9.6) = -49.6, so the label
            // starts at 28 + 49.6 = 77.6, while the icon ends at 28.8 + 40 = 68.8. On the right
            // only the 28 remain.
            RectTransform label = n.Child("Label", new(height * 0.35f + Math.Max(0, -room), 0, height * 0.35f + Math.Max(0, room), 3));
            // Buttons in a row, column or grid share their text size; one that stands elsewhere
            // has only its own text to fit.
            n.Label(label, n.Take("label") ?? (height < 72 ? "strong" : "label"), look.Text, TextAlign.Center).SharesSize = n.Element.Parent?.Name.LocalName is "row" or "column" or "grid";
        }
        return n.Rect;
    }

    /// <summary>A way to another screen: icon above name.</summary>
    private static RectTransform Tile(LayoutNode n)
    {
        n.Object.Add<Face>().Look = "tile";
        n.Object.Add<Engine.Button>();
        // The whole tile is laid out in shares of its height. At 132 the icon is 59.4 high and
        // starts 20.5 below the top, so it ends at about 80, just where the label begins.
        float h = n.Number("h", 132);
        RectTransform icon = n.Child("Icon", new(0.5f, 1), h * 0.03f, h * 0.155f, h * 0.45f, h * 0.45f);
        n.Picture(icon, "icons/" + (n.Take("icon") ?? "box"), Theme.Color("bright-text")).KeepShape = true;
        icon.SceneObject.Add<Quiet>();
        RectTransform label = n.Child("Label", new(h * 0.13f, h * 0.6f, h * 0.28f, h * 0.06f));
        n.Label(label, h > 120 ? "strong" : "note", Theme.Color("bright-text"), TextAlign.Center);
        return n.Rect;
    }

    /// <summary>
    /// Add marks these parts as used up, so the reader doesn't build them again as ordinary
    /// children. If a part occurs twice, the toggle gets the later one.
    /// </summary>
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
        // The standard box is made only when neither part was given. With just one of them the
        // other stays null, and the label below isn't made either.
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
            // The ring is 56 wide around a box of 48: starting at -4 its middle lies at 24, the
            // same as that of the box. The label then begins at 64, which leaves 16 beside the
            // box.
            toggle.Ring = Ring(n, n.Child("Ring", MiddleLeft, -4, 0, 56, 56));
            if (n.Has("key") || n.Has("text")) n.Label(n.Child("Label", new(64, 0, 0, 0)), n.Take("style") ?? "body", n.Value("color", Theme.Color("text")), TextAlign.Left);
        }
        toggle.Sound = "toggle";
        // Comes after the mark and rest are known and before the reader adds any event link.
        // Anything but "on" starts it off.
        toggle.SetQuietly(n.Take("start") == "on");
        return n.Rect;
    }

    /// <summary>The gold ring of a control under the pointer.</summary>
    private static SceneObject Ring(LayoutNode n, RectTransform place, string part = "box-ring")
    {
        n.Picture(place, "parts/" + part, Theme.Color("focus"), ImageKind.Sliced);
        // Starts switched off; the control it is returned to holds it as its Ring.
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
        // Writes a numbered call into each tab before the reader builds them, so changed="OnTab"
        // reaches the second tab as pick="OnTab(1)". Only the name before the bracket is used. A
        // tab with a "changed" of its own keeps that, but still counts in the numbering.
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
        // Looks only at the direct parent, unlike a choice, which searches all the way up for its
        // group.
        toggle.Group = n.Object.Transform.Parent?.SceneObject.Get<ToggleGroup>();
        // Without "w" the placing has left the width at 0 or at a difference to the parent, so a
        // fixed one is set here.
        if (!n.Has("w")) n.Rect.SizeDelta = new(260, n.Rect.SizeDelta.Y);
        // The resting plate ends 12 above the bottom of the tab, while the chosen one below
        // reaches 3 past it and so touches what comes next.
        RectTransform rest = n.Child("Rest", new(0, 0, 0, 12));
        n.Picture(rest, "parts/lean", Theme.Color("control"), ImageKind.Sliced);
        RectTransform mark = n.Child("Mark", new(0, 0, 0, -3));
        mark.SceneObject.Add<Mask>();
        var face = SceneObject.Loose("Face", new RectTransform(), n.Object.Layer, true);
        mark.Adopt(face.Transform);
        // Reaches 9 further down than the mark, so the lower edge of the picture lies outside the
        // mask.
        face.Rect!.Stretch(new(0, 0, 0, -9));
        n.Picture(face.Rect, "parts/lean", Theme.Color("field"), ImageKind.Sliced);
        // Made below the tab and then moved under the mark, so that it belongs to the chosen look.
        // With keepWorld false its distances stay as numbers and now count from the mark's corner.
        n.Picture(n.Child("Ornament", TopLeft, 34, 3, 28, 56), "parts/ornament", Color.White).SceneObject.Transform.SetParent(mark, keepWorld: false);
        toggle.Mark = mark.SceneObject;
        toggle.Rest = rest.SceneObject;
        // The pointer colours go to the resting plate only. If the theme has no "icon" style, the
        // toggle keeps its own settings.
        if (Theme.FindButton("icon") is { } look) (toggle.Target, toggle.Colors) = (rest.SceneObject.Get<Image>(), new(look.Normal, look.Hover, look.Pressed, default));
        var label = n.Object.Add<TabLabel>();
        (label.Label, label.Room) = (n.Label(n.Child("Label", new(72, 0, 28, 8)), "label", Theme.Color("quiet-bright-text"), TextAlign.Center), 72);
        (label.Label.SharesSize, toggle.Sound) = (true, "tab");
        toggle.SetQuietly(n.Take("start") == "on");
        // Written by Tabs. The number in the call is passed instead of the toggle's own on or off,
        // because EventLink prefers written values.
        if (n.Take("pick") is { } pick)
        {
            var link = n.Object.Add<EventLink>();
            (link.Event, link.Call) = ("changed", pick);
            if (EventLink.Find(n.Object, pick.Split('(')[0]) is null) n.Fault($"no class above has an operation {pick}");
        }
        return n.Rect;
    }

    /// <summary>One of a few answers, of the nearest group above it. The chosen one stands out: dark on a plate, pale on a dark ground.</summary>
    private static RectTransform Choice(LayoutNode n)
    {
        bool plate = OnPlate(n.Element);
        n.Object.Add<HitArea>();
        var toggle = n.Object.Add<Toggle>();
        // The group may be several levels up, and it is found even while it is switched off.
        toggle.Group = n.Object.GetAbove<ToggleGroup>(includeOff: true);
        toggle.Ring = Ring(n, n.Child("Ring", Insets.All(-6)), "lean");
        // Both plates fill the whole element, so choosing swaps one for the other in the same
        // place.
        RectTransform rest = n.Child("Rest"), mark = n.Child("Mark");
        n.Picture(rest, "parts/lean", Theme.Color(plate ? "surface" : "control"), ImageKind.Sliced);
        n.Picture(mark, "parts/lean", Theme.Color(plate ? "chosen" : "field"), ImageKind.Sliced);
        (toggle.Mark, toggle.Rest) = (mark.SceneObject, rest.SceneObject);
        var label = n.Object.Add<TabLabel>();
        string? icon = n.Take("icon");
        if (icon is not null)
        {
            label.Icon = n.Picture(n.Child("Icon", MiddleLeft, 26, 0, 32, 32), "icons/" + icon, Theme.Color("quiet-text"));
            label.Icon.KeepShape = true;
        }
        // The icon covers 26 to 58 from the left, so the text begins at 66 and runs from the left.
        // Without an icon it is centred between equal insets of 24.
        label.Label = n.Label(n.Child("Label", new(icon is null ? 24 : 66, 0, icon is null ? 24 : 20, 0)), "strong", Theme.Color("quiet-text"), icon is null ? TextAlign.Center : TextAlign.Left);
        (label.On, label.Off) = plate ? ("bright-text", "quiet-text") : ("text", "quiet-bright-text");
        (label.Label.SharesSize, toggle.Sound) = (true, "choice");
        toggle.SetQuietly(n.Take("start") == "on");
        return n.Rect;
    }

    /// <summary>
    /// The bed and bar lie across the full width, 8 above and 8 below the middle line, and the
    /// handle is drawn over them. Minimum, maximum and whole steps are assigned before the value,
    /// so the value meets the range it belongs to. Without attributes the range is 0 to 1 and the
    /// value 0.
    /// </summary>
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
        // At both ends half of it stands outside.
        n.Picture(handle, "parts/panel", Theme.Color("surface"), ImageKind.Sliced, hits: true);
        slider.Handle = handle;
        // Hangs below the handle, not the element, so that it moves along with it.
        SceneObject ring = SceneObject.Loose("Ring", new RectTransform(), n.Object.Layer, true);
        handle.Adopt(ring.Transform);
        ring.Rect!.Stretch(Insets.All(-4));
        slider.Ring = Ring(n, ring.Rect);
        (slider.Min, slider.Max, slider.Whole, slider.Value) = (n.Number("min"), n.Number("max", 1), n.Take("whole") == "true", n.Number("value"));
        return n.Rect;
    }

    private static RectTransform Gauge(LayoutNode n)
    {
        // The element itself is the background, and the bar lies 4 inside it on each side.
        n.Picture(n.Rect, "parts/gauge", n.Value("back", Theme.Color("shade")), ImageKind.Sliced);
        RectTransform bar = n.Child("Bar", Insets.All(4));
        Image image = n.Picture(bar, "parts/gauge", n.Value("color", Theme.Color("filled")), ImageKind.Sliced);
        var gauge = n.Object.Add<Gauge>();
        gauge.Bar = image;
        // Comes after the bar is assigned; a gauge without "amount" starts at 1.
        gauge.Jump(n.Number("amount", 1));
        return n.Rect;
    }

    private static RectTransform Input(LayoutNode n)
    {
        n.Picture(n.Rect, "parts/box", n.Value("color", Theme.Color("field")), ImageKind.Sliced, hits: true);
        var input = n.Object.Add<InputField>();
        bool lines = n.Take("lines") == "true";
        // The hint and the typed text get the same room, so the one stands where the other will.
        // Space above and below is kept only for several lines.
        Insets room = new(24, lines ? 16 : 0, 24, lines ? 16 : 0);
        RectTransform hint = n.Child("Placeholder", room);
        Text placeholder = n.Label(hint, "body", Theme.Color("quiet-text"), TextAlign.Left, "hint", "hinttext");
        // The text sits in a masked window: a single line may run past its rectangle, and the mask
        // cuts it at the edge of the window.
        RectTransform window = n.Child("View", room);
        window.SceneObject.Add<Mask>();
        SceneObject shown = SceneObject.Loose("Text", new RectTransform(), n.Object.Layer, true);
        window.Adopt(shown.Transform);
        shown.Rect!.Stretch();
        // Set up by hand because Label would make the text shrink, while here it wraps or runs on.
        var text = shown.Add<Text>();
        (text.Style, text.Color, text.RaycastTarget, text.Overflow) = (Theme.Text("body"), Theme.Color("text"), false, lines ? Overflow.Wrap : Overflow.Overflow);
        // Several lines are read whole: Chinese and Japanese ones take twice the room.
        (text.BestFit, text.MaxSize) = (lines, (int)text.Style.Size);
        // Label has already set an alignment for the hint; this moves both texts to the top for
        // several lines, or to the middle for one.
        text.Anchor = placeholder.Anchor = lines ? TextAnchor.Top : TextAnchor.Middle;
        (input.Display, input.Placeholder, input.Lines, input.Limit, input.Password) = (text, hint.SceneObject, lines, (int)n.Number("limit"), n.Take("password") == "true");
        input.First = n.Take("first") == "true";
        input.Ring = Ring(n, n.Child("Ring"));
        return n.Rect;
    }

    private static RectTransform Dropdown(LayoutNode n)
    {
        n.Picture(n.Rect, "parts/box", n.Value("color", Theme.Color("field")), ImageKind.Sliced, hits: true);
        var dropdown = n.Object.Add<Dropdown>();
        // The 64 on the right keep the text clear of the arrow, which covers 20 to 48 from that
        // edge.
        Text shown = n.Label(n.Child("Text", new(24, 0, 64, 0)), "body", Theme.Color("text"), TextAlign.Left);
        n.Picture(n.Child("Arrow", MiddleRight, 20, 0, 28, 28), "icons/next", Theme.Color("quiet-text")).SceneObject.Transform.LocalEuler = new(0, 0, 270);
        // Anchored to the bottom edge of the control with its pivot at its own top, the list hangs
        // 8 below and grows downward. A width difference of 0 makes it as wide as the control, and
        // the fitter replaces the height of 100 with what the column needs.
        RectTransform list = n.Child("List");
        (list.AnchorMin, list.AnchorMax, list.Pivot) = (new(0, 0), new(1, 0), new(0.5f, 1));
        list.SizeDelta = new(0, 100);
        list.AnchoredPosition = new(0, -8);
        n.Picture(list, "parts/panel", Theme.Color("surface"), ImageKind.Sliced, hits: true);
        var column = list.SceneObject.Add<ColumnLayout>();
        column.Padding = Insets.All(8);
        list.SceneObject.Add<SizeFitter>().Vertical = Fit.Preferred;
        // A single row that the dropdown receives as its Item. It lies inside the list, so
        // switching the list off hides it as well.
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
        // Only the list is switched off; the row in it stays on and is ready as soon as the list
        // shows.
        list.SceneObject.IsOn = false;
        (dropdown.Display, dropdown.Template, dropdown.Item) = (shown, list.SceneObject, item);
        dropdown.Ring = Ring(n, n.Child("Ring"));
        return n.Rect;
    }
}
