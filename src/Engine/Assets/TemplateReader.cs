using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Varno.Engine;

/// <summary>Builds the nodes of a template or scene. Every fault is told with file and line, and the rest still works.</summary>
internal sealed class TemplateReader
{
    /// <summary>What an attribute of a node does; other areas may add their own.</summary>
    [OutlivesReset("attributes are registered once")]
    public static readonly Dictionary<string, Action<SceneObject, TemplateText>> NodeAttributes = new()
    {
        ["name"] = (o, t) => o.Name = t.Value,
        ["off"] = (o, t) => o.IsOn = !t.Read<bool>(),
        ["layer"] = (o, t) =>
        {
            if (Layers.Number(t.Value) is >= 0 and int layer) o.Layer = layer;
            else t.Fault($"there is no layer {t.Value}");
        },
        ["at"] = (o, t) => o.Transform.LocalPosition = t.Read<System.Numerics.Vector3>(),
        ["turn"] = (o, t) => o.Transform.LocalRotation = t.Read<System.Numerics.Quaternion>(),
        ["size"] = (o, t) => o.Transform.LocalScale = TextLine.TryNumber(t.Value, out float all) ? new(all) : t.Read<System.Numerics.Vector3>(),
    };

    /// <summary>Attributes that give a node a whole tree of its own to begin with.</summary>
    private static readonly Dictionary<string, Func<string, SceneObject?>> Shared = new()
    {
        ["use"] = Templates.Find, ["model"] = ModelLibrary.Build, ["layout"] = Layouts.Find, ["effect"] = EffectLibrary.Build,
    };

    private readonly TemplateSettings _settings;

    private TemplateReader(string file, Action<string> fault) => _settings = new(file, fault);

    /// <summary>The topmost nodes of a text: one for a template, any number for a scene.</summary>
    public static List<SceneObject> Read(string file, string xml, Action<string> fault)
    {
        XElement top;
        try { top = XElement.Parse(xml, LoadOptions.SetLineInfo); }
        catch (XmlException e)
        {
            fault($"{file}:{e.LineNumber}: {e.Message}");
            return [];
        }
        var reader = new TemplateReader(file, fault);
        var roots = new List<SceneObject>();
        if (top.Name.LocalName == "scene")
            foreach (XElement e in top.Elements()) roots.Add(reader.Build(e, null, null));
        else roots.Add(reader.Build(top, Path.GetFileNameWithoutExtension(file), null));
        reader._settings.Connect();
        foreach (Component c in roots.SelectMany(r => r.GetAllBelow<Component>(includeOff: true)))
            foreach (MemberInfo m in TemplateFields.Of(c.GetType()).Members)
                if (m.GetCustomAttribute<BoundAttribute>() is { Optional: false } && TemplateFields.Get(c, m) is null) fault($"{file}: field {m.Name} of {c.GetType().Name} has no node");
        return roots;
    }

    private SceneObject Build(XElement e, string? name, Transform? parent)
    {
        SceneObject o = SceneObject.Loose("node", new Transform(), 0, isOn: true);
        foreach (var (kind, find) in Shared)
            if ((string?)e.Attribute(kind) is { } other)
            {
                if (find(other) is { } shared) o = shared.CopyLoose();
                else _settings.Fault(e, $"there is no {(kind == "use" ? "template" : kind)} \"{other}\"");
                o.Name = other;
            }
        if ((name ?? (string?)e.Attribute("id")) is { } known) o.Name = known;
        parent?.Adopt(o.Transform);
        Fill(e, o);
        return o;
    }

    private void Fill(XElement e, SceneObject o)
    {
        foreach (XAttribute a in e.Attributes())
            if (NodeAttributes.TryGetValue(a.Name.LocalName, out var set)) set(o, new(a.Value, what => _settings.Fault(e, what)));
            else if (a.Name.LocalName != "id" && !Shared.ContainsKey(a.Name.LocalName) && e.Name.LocalName != "change") _settings.Fault(e, $"a node has no {a.Name.LocalName}");
        // A shared part may have these already; then only its settings change.
        List<Component> there = [.. o.Components];
        foreach (XElement child in e.Elements())
            if (child.Name.LocalName is not ("node" or "change")) _settings.AddComponent(child, o, there);
        foreach (XElement child in e.Elements())
            if (child.Name.LocalName == "node") Build(child, null, o.Transform);
            else if (child.Name.LocalName == "change") Change(child, o);
        if ((string?)e.Attribute("id") is { } id) _settings.Name(id, o, e);
    }

    /// <summary>Changes a node that a shared part has brought along, by its path.</summary>
    private void Change(XElement e, SceneObject o)
    {
        string path = (string?)e.Attribute("node") ?? "";
        if (o.Transform.Find(path) is { } node && node != o.Transform) Fill(e, node.SceneObject);
        else _settings.Fault(e, $"there is no node \"{path}\" to change");
    }
}

/// <summary>The text of one attribute, and the place to complain about it.</summary>
internal readonly record struct TemplateText(string Value, Action<string> Fault)
{
    public T Read<T>() where T : struct
    {
        if (TemplateValues.TryRead(Value, typeof(T), out object? value)) return (T)value!;
        Fault($"\"{Value}\" is no {typeof(T).Name}");
        return default;
    }
}
