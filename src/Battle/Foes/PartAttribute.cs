using System.Reflection;

namespace Varno.Battle;

/// <summary>Fills a field with a part of the fighter's model, found by name: its transform, or a component of it that is added when it is missing.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PartAttribute(string name) : Attribute
{
    private static readonly Dictionary<Type, (FieldInfo Field, string Name)[]> Known = [];

    static PartAttribute() => Statics.OnReset(Known.Clear);

    public string Name { get; } = name;

    /// <summary>Fills all such fields, those of base classes too.</summary>
    public static void Fill(Component owner)
    {
        foreach ((FieldInfo field, string name) in Of(owner.GetType()))
            if (owner.Transform.FindDeep(name) is not { } part) Log.Error($"{owner.SceneObject.Name} has no part {name}");
            else field.SetValue(owner, field.FieldType == typeof(Transform) ? part : part.SceneObject.Get(field.FieldType) ?? part.SceneObject.Add(field.FieldType));
    }

    private static (FieldInfo, string)[] Of(Type type)
    {
        if (Known.TryGetValue(type, out (FieldInfo, string)[]? known)) return known;
        List<(FieldInfo, string)> found = [];
        for (Type? t = type; t is not null; t = t.BaseType)
            foreach (FieldInfo field in t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (field.GetCustomAttribute<PartAttribute>() is { } part) found.Add((field, part.Name));
        return Known[type] = [.. found];
    }
}
