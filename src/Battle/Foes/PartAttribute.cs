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
            if (Find(owner, field.FieldType, name) is not { } part) Log.Error($"{owner.SceneObject.Name} has no part {name}");
            else field.SetValue(owner, field.FieldType == typeof(Transform) ? part : part.SceneObject.Get(field.FieldType) ?? part.SceneObject.Add(field.FieldType));
    }

    /// <summary>What strikes may be called like what is seen of it: whichever has the component is meant.</summary>
    private static Transform? Find(Component owner, Type kind, string name)
    {
        Transform? first = owner.Transform.FindDeep(name);
        if (first is null || kind == typeof(Transform) || first.SceneObject.Get(kind) is not null) return first;
        return owner.SceneObject.GetAllBelow<Component>(includeOff: true).FirstOrDefault(one => one.SceneObject.Name == name && kind.IsInstanceOfType(one))?.Transform ?? first;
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
