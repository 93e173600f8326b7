using System.Xml;
using System.Xml.Linq;

namespace Varno.Engine;

/// <summary>Objects of the world and whole scenes from their XML files; docs/assets.md tells the format. Each is read once and copied from then on.</summary>
public static class Templates
{
    private static readonly Dictionary<string, (string File, string Xml)> Sources = new(StringComparer.OrdinalIgnoreCase), SceneSources = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<string, SceneObject> Built = new(StringComparer.OrdinalIgnoreCase);

    static Templates()
    {
        Scenes.Source = FindScene;
        Statics.OnReset(() => { Built.Clear(); Scenes.Source = FindScene; });
    }

    /// <summary>Adds the template of a file; its name is the file's.</summary>
    public static void Add(string file, string xml)
    {
        string name = Path.GetFileNameWithoutExtension(file);
        Sources[name] = (file, xml);
        Built.Remove(name);
    }

    /// <summary>Adds a scene, loaded by its file's name.</summary>
    public static void AddScene(string file, string xml) => SceneSources[Path.GetFileNameWithoutExtension(file)] = (file, xml);

    /// <summary>The template of that name; copy it. Null when there is none.</summary>
    public static SceneObject? Find(string name)
    {
        if (Built.TryGetValue(name, out SceneObject? known) && EngineObject.Exists(known)) return known;
        if (!Sources.TryGetValue(name, out var source)) return null;
        SceneObject? built = Read(source.File, source.Xml, Log.Error).FirstOrDefault();
        if (built is not null) Built[name] = built;
        return built;
    }

    /// <summary>The topmost nodes of a text as templates. Every fault is told with file and line, and the rest still works.</summary>
    public static IReadOnlyList<SceneObject> Read(string file, string xml, Action<string> fault)
    {
        try
        {
            XElement root = XElement.Parse(xml, LoadOptions.SetLineInfo);
            var reader = new TemplateReader(file, fault);
            return [.. root.Name.LocalName == "scene" ? root.Elements().Select(e => reader.Build(e, null)) : [reader.Build(root, null)]];
        }
        catch (XmlException e)
        {
            fault($"{file}:{e.LineNumber}: {e.Message}");
            return [];
        }
    }

    private static Action<Scene>? FindScene(string name)
    {
        if (!SceneSources.TryGetValue(name, out var source)) return null;
        return scene =>
        {
            foreach (SceneObject root in Read(source.File, source.Xml, Log.Error)) root.Settle(null, scene);
        };
    }
}

/// <summary>Builds the nodes of one template: an element named node is an object, any other one is a component whose attributes are its settings.</summary>
internal sealed class TemplateReader(string file, Action<string> fault)
{
    public SceneObject Build(XElement e, Transform? parent)
    {
        string name = (string?)e.Attribute("name") ?? (string?)e.Attribute("id") ?? e.Name.LocalName;
        SceneObject o = Begin(e, name);
        parent?.Adopt(o.Transform);
        foreach (XAttribute a in e.Attributes())
            switch (a.Name.LocalName)
            {
                case "name" or "id" or "off" or "use" or "model": break;
                case "layer": o.Layer = Layers.Number(a.Value); break;
                case "at": o.Transform.LocalPosition = Value<System.Numerics.Vector3>(e, a); break;
                case "turn": o.Transform.LocalEuler = Value<System.Numerics.Vector3>(e, a); break;
                case "size": o.Transform.LocalScale = TextLine.TryNumber(a.Value, out float all) ? new(all) : Value<System.Numerics.Vector3>(e, a); break;
                default: Fault(e, $"a node has no {a.Name.LocalName}"); break;
            }
        foreach (XElement child in e.Elements())
            if (child.Name.LocalName == "node") Build(child, o.Transform);
            else AddComponent(child, o);
        if ((string?)e.Attribute("id") is { } id && parent is not null) NodeBinding.Bind(o, id, what => Fault(e, what));
        return o;
    }

    private SceneObject Begin(XElement e, string name)
    {
        bool on = (string?)e.Attribute("off") != "true";
        if (((string?)e.Attribute("use") ?? (string?)e.Attribute("model")) is not { } other) return SceneObject.Loose(name, new Transform(), 0, on);
        if ((e.Attribute("use") is not null ? Templates.Find(other) : ModelLibrary.Build(other)) is { } shared)
        {
            SceneObject copy = shared.CopyLoose();
            copy.Name = name;
            copy.IsOn = on;
            return copy;
        }
        Fault(e, $"there is no template \"{other}\"");
        return SceneObject.Loose(name, new Transform(), 0, on);
    }

    private void AddComponent(XElement e, SceneObject o)
    {
        if (ComponentTypes.Find(e.Name.LocalName, typeof(Component)) is not { } type)
        {
            Fault(e, $"there is no component <{e.Name.LocalName}>");
            return;
        }
        // A shared part may already have it; then only its settings change.
        Component c = o.Get(type) ?? o.Add(type);
        foreach (XAttribute a in e.Attributes())
            if (TemplateFields.Of(type).Find(a.Name.LocalName) is not { } member) Fault(e, $"{type.Name} has no setting {a.Name.LocalName}");
            else if (!TemplateValues.TryRead(a.Value, TemplateFields.TypeOf(member), out object? value)) Fault(e, $"{a.Name.LocalName}=\"{a.Value}\" is no {TemplateFields.TypeOf(member).Name}");
            else TemplateFields.Set(c, member, value);
    }

    private T Value<T>(XElement e, XAttribute a) where T : struct
    {
        if (TemplateValues.TryRead(a.Value, typeof(T), out object? value)) return (T)value!;
        Fault(e, $"{a.Name.LocalName}=\"{a.Value}\" is no {typeof(T).Name}");
        return default;
    }

    private void Fault(XElement e, string what) => fault($"{file}:{((IXmlLineInfo)e).LineNumber}: {what}");
}
