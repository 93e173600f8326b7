using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Varno.Engine;

/// <summary>
/// Gives components the settings that a text states: attributes for plain values and references to nodes, elements for settings that have
/// settings of their own. References are tied up when all nodes are there.
/// </summary>
internal sealed class TemplateSettings(string file, Action<string> fault)
{
    private readonly List<Action> _references = [];
    private readonly List<(string Id, SceneObject Node, XElement From)> _ids = [];
    private readonly HashSet<string> _wanted = [];

    public void Fault(XElement at, string what) => fault($"{file}:{((IXmlLineInfo)at).LineNumber}: {what}");

    /// <summary>Makes a node known by its id. Several with the same one fill a list.</summary>
    public void Name(string id, SceneObject node, XElement from) => _ids.Add((id, node, from));

    /// <summary>Adds the component that an element names, or changes one of those that are there already.</summary>
    public void AddComponent(XElement e, SceneObject node, List<Component> there)
    {
        if (ComponentTypes.Find(e.Name.LocalName, typeof(Component)) is not { } type)
        {
            Fault(e, $"there is no component <{e.Name.LocalName}>");
            return;
        }
        Component c = there.Find(type.IsInstanceOfType) ?? node.Add(type);
        there.Remove(c);
        Apply(c, e, node);
    }

    /// <summary>Ties up references and bound fields. An id that nobody asks for is a slip.</summary>
    public void Connect()
    {
        foreach (Action reference in _references) reference();
        foreach ((string id, SceneObject node, XElement from) in _ids)
            NodeBinding.Bind(node, id, what => { if (!_wanted.Contains(id)) Fault(from, what); });
    }

    private void Apply(object target, XElement e, SceneObject node)
    {
        foreach (XAttribute a in e.Attributes()) Set(target, a.Name.LocalName, e, (m, type) => Read(target, m, type, a, node));
        foreach (XElement child in e.Elements()) Set(target, child.Name.LocalName, child, (m, type) => TemplateFields.Set(target, m, Make(child, type, TemplateFields.Get(target, m), node)));
    }

    private void Set(object target, string name, XElement at, Action<MemberInfo, Type> set)
    {
        if (TemplateFields.Of(target.GetType()).Find(name) is { } member) set(member, TemplateFields.TypeOf(member));
        else Fault(at, $"{target.GetType().Name} has no setting {name}");
    }

    /// <summary>Settings with settings of their own, or a list of such, with one element for each.</summary>
    private object? Make(XElement e, Type type, object? old, SceneObject node)
    {
        if (TemplateValues.ElementOf(type) is { } element) return TemplateValues.NewList(type, element, [.. e.Elements().Select(i => Make(i, element, null, node))]);
        if (!type.IsClass || type == typeof(string) || IsNode(type) || type.GetConstructor(Type.EmptyTypes) is null)
        {
            Fault(e, $"{e.Name.LocalName} is a {type.Name}; write it as an attribute");
            return old;
        }
        object made = old ?? Activator.CreateInstance(type)!;
        Apply(made, e, node);
        return made;
    }

    private void Read(object target, MemberInfo member, Type type, XAttribute a, SceneObject node)
    {
        Type? element = TemplateValues.ElementOf(type);
        if (IsNode(element ?? type))
            _references.Add(() =>
            {
                object?[] found = [.. (element is null ? [a.Value] : a.Value.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)).Select(t => Refer(t, element ?? type, a, node))];
                TemplateFields.Set(target, member, element is null ? found[0] : TemplateValues.NewList(type, element, found));
            });
        else if (TemplateValues.TryRead(a.Value, type, out object? value)) TemplateFields.Set(target, member, value);
        else Fault(a.Parent!, $"{a.Name.LocalName}=\"{a.Value}\" is no {type.Name}");
    }

    private static bool IsNode(Type type) => typeof(EngineObject).IsAssignableFrom(type);

    /// <summary>"#id" is a node of this file, "template:name" another template, and anything else a path from the own node, or from the top after a slash.</summary>
    private object? Refer(string text, Type wanted, XAttribute a, SceneObject node)
    {
        SceneObject? found;
        if (text.StartsWith('#'))
        {
            _wanted.Add(text[1..]);
            found = _ids.Find(i => i.Id == text[1..]).Node;
        }
        else if (text.IndexOf(':') is > 0 and int colon && AssetKinds.Find(text[..colon]) is { } kind) found = kind.Load(new(text[(colon + 1)..], kind.Name, text[(colon + 1)..], default)) as SceneObject;
        else found = (text == "." ? node.Transform : text.StartsWith('/') ? node.Transform.Root.Find(text) : node.Transform.Find(text))?.SceneObject;
        if (found is null) Fault(a.Parent!, $"{a.Name.LocalName}: there is no node {text}");
        else if (NodeBinding.Part(found, wanted) is { } part) return part;
        else Fault(a.Parent!, $"{a.Name.LocalName}: {text} has no {wanted.Name}");
        return null;
    }
}
