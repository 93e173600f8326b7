using System.Collections;
using System.Reflection;

namespace Varno.Engine;

/// <summary>Ties the nodes of layouts and templates to the fields of the classes above them.</summary>
internal static class NodeBinding
{
    /// <summary>Gives the node to the field of its name in the nearest class above that has one.</summary>
    public static void Bind(SceneObject node, string id, Action<string> fault)
    {
        for (Transform? t = node.Transform.Parent; t is not null; t = t.Parent)
            foreach (Component c in t.SceneObject.Components)
            {
                MemberInfo? member = TemplateFields.Of(c.GetType()).Members.FirstOrDefault(m => m.Name == id && m.IsDefined(typeof(BoundAttribute)));
                if (member is null) continue;
                Type type = TemplateFields.TypeOf(member);
                Type wanted = type.IsArray ? type.GetElementType()! : type.IsGenericType ? type.GetGenericArguments()[0] : type;
                if (Part(node, wanted) is not { } part)
                {
                    fault($"{c.GetType().Name}.{id} wants a {wanted.Name}, and the node has none");
                    return;
                }
                // Whoever holds a thing shows it: the place that it has to itself can't stay hidden then.
                if (!node.IsOn && part is Component { SceneObject: var own } && own.Transform.Parent == node.Transform && node.Transform.ChildCount == 1 && node.Components.Count == 0)
                    (node.IsOn, own.IsOn) = (true, false);
                if (type.IsArray)
                {
                    var old = (Array?)TemplateFields.Get(c, member);
                    var longer = Array.CreateInstance(wanted, (old?.Length ?? 0) + 1);
                    old?.CopyTo(longer, 0);
                    longer.SetValue(part, longer.Length - 1);
                    TemplateFields.Set(c, member, longer);
                }
                else if (type.IsGenericType)
                {
                    var list = (IList)(TemplateFields.Get(c, member) ?? Activator.CreateInstance(type)!);
                    list.Add(part);
                    TemplateFields.Set(c, member, list);
                }
                else TemplateFields.Set(c, member, part);
                return;
            }
        fault($"no class above has a field {id}");
    }

    /// <summary>What a field of that type wants of a node: itself, its place, or a component on it or below.</summary>
    internal static object? Part(SceneObject o, Type wanted)
    {
        if (wanted == typeof(SceneObject)) return o;
        if (wanted.IsInstanceOfType(o.Transform)) return o.Transform;
        if (o.Get(wanted) is { } own) return own;
        foreach (Component c in o.GetAllBelow<Component>(includeOff: true))
            if (wanted.IsInstanceOfType(c)) return c;
        return null;
    }
}
