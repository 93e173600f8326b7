using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Varno.AssetBuilder;

/// <summary>Writes a template as text: its nodes, components, and every setting that isn't as its class has it.</summary>
internal static class ObjectText
{
    public static IEnumerable<string> Lines(SceneObject o, string indent)
    {
        Transform t = o.Transform;
        string at = t.LocalPosition == default ? "" : $" at {t.LocalPosition}", size = t.LocalScale == System.Numerics.Vector3.One ? "" : $" size {t.LocalScale}";
        yield return indent + o.Name + at + size + (o.IsOn ? "" : " off");
        foreach (Component c in o.GetAll<Component>())
        {
            object plain = Activator.CreateInstance(c.GetType())!;
            var changed = TemplateFields.Of(c.GetType()).Members.Where(m => Text(TemplateFields.Get(c, m)) != Text(TemplateFields.Get(plain, m)));
            yield return $"{indent}  <{c.GetType().Name}> {Settings(c, changed)}".TrimEnd();
        }
        for (int i = 0; i < t.ChildCount; i++)
            foreach (string line in Lines(t.Child(i).SceneObject, indent + "  ")) yield return line;
    }

    private static string Settings(object o, IEnumerable<MemberInfo> members) => string.Join(' ', members.Select(m => $"{m.Name}={Text(TemplateFields.Get(o, m))}"));

    private static string Text(object? value) => value switch
    {
        null => "none",
        string text => $"\"{text}\"",
        Color c => "#" + c.ToHex(),
        Sprite s => s.Name,
        Component c => c.SceneObject?.Name ?? "none",
        Transform t => t.SceneObject.Name,
        IEnumerable list => $"[{string.Join("; ", list.Cast<object?>().Select(Text))}]",
        _ when value.GetType().IsDefined(typeof(TemplateDataAttribute)) => $"({Settings(value, TemplateFields.Of(value.GetType()).Members)})",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };
}
