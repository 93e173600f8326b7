/*
 * Turns layout XML into a tree of scene objects and collects problems as text instead of stopping
 * at the first. Read parses the XML and fills the root; Fill and Add then call each other down
 * through the elements, with LayoutTags building what each tag stands for. Only when the whole
 * tree stands does Read connect the settings gathered on the way, and after that FillGaps looks
 * for bound fields that are still null. A reader serves one reading and keeps its file name,
 * faults and class list for it.
 */
using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Varno.Engine;

/// <summary>Builds the tree of a layout from its XML. docs/layouts.md tells the format.</summary>
internal sealed class LayoutReader
{
    /// <summary>
    /// Names of the layouts being read at this moment. It is static because each Read makes a
    /// reader of its own, and a layout that leads back to itself can only be noticed across them.
    /// </summary>
    [OutlivesReset("empty again after every reading")]
    private static readonly HashSet<string> Open = [];
    private readonly string _file;
    private readonly List<string> _faults;
    private readonly List<(SceneObject Object, XElement From)> _classes = [];
    private readonly TemplateSettings _settings;

    private LayoutReader(string file, List<string> faults) => (_file, _faults, _settings) = (file, faults, new(file, faults.Add));

    public static SceneObject? Read(string name, string file, string xml, List<string> faults)
    {
        var reader = new LayoutReader(file, faults);
        XElement root;
        try { root = XElement.Parse(xml, LoadOptions.SetLineInfo); }
        catch (XmlException e)
        {
            faults.Add($"{file}:{e.LineNumber}: {e.Message}");
            return null;
        }
        // Entered only after the XML has parsed, and taken out again in the finally block, so
        // neither bad XML nor an exception leaves a name behind that would block later readings.
        if (!Open.Add(name))
        {
            faults.Add($"{file}: the layout contains itself");
            return null;
        }
        try
        {
            SceneObject built = SceneObject.Loose(name, new RectTransform(), Layers.Number("UI"), true);
            built.Rect!.Stretch();
            reader.Fill(new LayoutNode(reader, root, built), isRoot: true);
            reader._settings.Connect();
            reader.FillGaps();
            return built;
        }
        finally { Open.Remove(name); }
    }

    /// <summary>
    /// The line number is there because the XML was parsed with SetLineInfo.
    /// </summary>
    public void Fault(XElement at, string what) => _faults.Add($"{_file}:{((IXmlLineInfo)at).LineNumber}: {what}");

    /// <summary>Builds one element below a place.</summary>
    public SceneObject Add(XElement e, Transform below)
    {
        string tag = e.Name.LocalName, name = (string?)e.Attribute("name") ?? (string?)e.Attribute("id") ?? tag;
        // Whether a list is empty its screen knows only once it has filled it.
        bool isOff = (string?)e.Attribute("off") == "true" || tag == "template" || tag == "emptynote" && e.Attribute("id") is not null;
        SceneObject o = SceneObject.Loose(name, new RectTransform(), Layers.Number("UI"), !isOff);
        // Hung into the tree before it is filled: Place looks at the parent, and searches for
        // groups and operations walk upward from here.
        below.Adopt(o.Transform);
        Fill(new LayoutNode(this, e, o), isRoot: false);
        return o;
    }

    private void Fill(LayoutNode node, bool isRoot)
    {
        XElement e = node.Element;
        if (!isRoot) node.Place();
        // Classes come before the builder, the events and the children, so that an operation can
        // be found on the element itself as well as from below it.
        foreach (string name in node.Words("class"))
            if (ComponentTypes.Find(name, typeof(Component)) is { } type) node.Object.Add(type);
            else Fault(e, $"there is no class {name}");
        if (node.Has("class")) _classes.Add((node.Object, e));
        if (!isRoot && !LayoutTags.All.ContainsKey(e.Name.LocalName))
        {
            // An unknown element stays as an empty placed object; its children, events and other
            // attributes are not read.
            Fault(e, $"there is no element <{e.Name.LocalName}>");
            return;
        }
        RectTransform inside = isRoot ? LayoutTags.Root(node) : LayoutTags.All[e.Name.LocalName](node);
        foreach (string what in new[] { "click", "changed", "entered" })
            if (node.Take(what) is { } call)
            {
                var link = (node.Control ?? node.Object).Add<EventLink>();
                (link.Event, link.Call) = (what, call);
                // Checked while reading because EventLink itself returns without a word when it
                // finds no operation.
                if (EventLink.Find(node.Object, call.Split('(')[0].Trim()) is null) Fault(e, $"no class above has an operation {call}");
            }
        // An upper case first letter marks a component of this object, not a child element. Other
        // children go into the place the builder returned, except those it has built itself.
        foreach (XElement child in e.Elements())
            if (char.IsUpper(child.Name.LocalName[0])) _settings.AddComponent(child, node.Object, [.. node.Object.Components]);
            else if (!node.Eaten.Contains(child)) Add(child, inside);
        node.SetFields();
        if (!isRoot && (string?)e.Attribute("id") is { } id) _settings.Name(id, node.Object, e);
    }

    /// <summary>Fields that no node fills are told, and a visible stand-in lets the screen open all the same.</summary>
    private void FillGaps()
    {
        int gaps = 0;
        foreach ((SceneObject o, XElement from) in _classes)
            foreach (Component c in o.Components.ToArray())
                foreach (MemberInfo m in TemplateFields.Of(c.GetType()).Members)
                {
                    // Passes over members without the attribute, optional ones and those already
                    // filled.
                    if (m.GetCustomAttribute<BoundAttribute>() is not { Optional: false } || TemplateFields.Get(c, m) is not null) continue;
                    Type type = TemplateFields.TypeOf(m);
                    Fault(from, $"field {m.Name} ({type.Name}) of {c.GetType().Name} has no node");
                    if (type.IsArray || type.IsGenericType) continue;
                    SceneObject gap = SceneObject.Loose(m.Name, new RectTransform(), o.Layer, true);
                    o.Transform.Adopt(gap.Transform);
                    RectTransform r = gap.Rect!;
                    (r.AnchorMin, r.AnchorMax, r.SizeDelta, r.AnchoredPosition) = (new(0, 1), new(0, 1), new(420, 40), new(220, -30 - 44 * gaps++));
                    // A scene object, a transform or a component that can be created gets
                    // something to hold. For other types, such as an abstract component, the field
                    // stays null and only the label shows.
                    object? part = type == typeof(SceneObject) ? gap : type.IsInstanceOfType(r) ? r : typeof(Component).IsAssignableFrom(type) && !type.IsAbstract ? gap.Add(type) : null;
                    if (gap.Get<Graphic>() is null)
                    {
                        var label = gap.Add<Text>();
                        (label.Value, label.Color, label.Style) = (m.Name + "?", Theme.Color("danger"), Theme.Text("note"));
                    }
                    if (part is not null) TemplateFields.Set(c, m, part);
                }
    }
}
