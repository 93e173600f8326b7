using System.Collections;
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Varno.Engine;

/// <summary>Marks a setting: templates may give it a value, and copies take it over.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TemplateFieldAttribute : Attribute;

/// <summary>Marks a class of settings inside a component: all its public fields and properties are settings, and copies get their own.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TemplateDataAttribute : Attribute;

/// <summary>The settings of one class: read by templates, taken over by copies.</summary>
public sealed class TemplateFields
{
    private const int CompileAfter = 1;
    [OutlivesReset("classes stay what they are")]
    private static readonly ConcurrentDictionary<Type, TemplateFields> Known = [];

    private readonly Type _type;
    private readonly List<MemberInfo> _members = [];
    private Action<object, object, CopyMap>? _compiled;
    private int _copies;

    private TemplateFields(Type type)
    {
        _type = type;
        bool data = type.IsDefined(typeof(TemplateDataAttribute), true);
        for (Type? t = type; t is not null && t != typeof(EngineObject) && t != typeof(object); t = t.BaseType)
            foreach (MemberInfo m in t.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                bool open = m is FieldInfo { IsPublic: true, IsInitOnly: false } or PropertyInfo { GetMethod.IsPublic: true, SetMethod.IsPublic: true };
                bool indexed = m is PropertyInfo p && p.GetIndexParameters().Length > 0;
                if (m.IsDefined(typeof(TemplateFieldAttribute), false) || m.IsDefined(typeof(BoundAttribute), false) || data && open && !indexed) _members.Add(m);
            }
    }

    /// <summary>The settings of a class, its bases' included.</summary>
    public static TemplateFields Of(Type type) => Known.TryGetValue(type, out TemplateFields? fields) ? fields : Known.GetOrAdd(type, new TemplateFields(type));

    /// <summary>Makes ready what copies need, on any thread.</summary>
    public void Prepare()
    {
        if (_members.Count > 0) _compiled ??= Compile();
    }

    /// <summary>Fields and properties, the class's own first.</summary>
    public IReadOnlyList<MemberInfo> Members => _members;

    /// <summary>One of them by name, ignoring case and a leading underscore; null if there is none.</summary>
    public MemberInfo? Find(string name)
    {
        foreach (MemberInfo m in _members)
            if (m.Name.TrimStart('_').Equals(name.TrimStart('_'), StringComparison.OrdinalIgnoreCase)) return m;
        return null;
    }

    /// <summary>The type of a field or property.</summary>
    public static Type TypeOf(MemberInfo member) => member is FieldInfo f ? f.FieldType : ((PropertyInfo)member).PropertyType;

    /// <summary>Gives a setting its value.</summary>
    public static void Set(object target, MemberInfo member, object? value)
    {
        if (member is FieldInfo f) f.SetValue(target, value);
        else ((PropertyInfo)member).SetValue(target, value);
    }

    /// <summary>What a setting holds.</summary>
    public static object? Get(object target, MemberInfo member) => member is FieldInfo f ? f.GetValue(target) : ((PropertyInfo)member).GetValue(target);

    /// <summary>Takes the settings over; from the second copy on by compiled code: reflection would compile as much then.</summary>
    internal void Copy(object from, object to, CopyMap map)
    {
        if (_members.Count == 0) return;
        if (_compiled is null && ++_copies > CompileAfter) _compiled = Compile();
        if (_compiled is not null) _compiled(from, to, map);
        else
            foreach (MemberInfo m in _members)
            {
                object? value = Get(from, m);
                Set(to, m, Plain(TypeOf(m)) ? value : map.Translate(value));
            }
    }

    private static bool Plain(Type type) => type.IsValueType || type == typeof(string);

    private Action<object, object, CopyMap> Compile()
    {
        ParameterExpression from = Expression.Parameter(typeof(object)), to = Expression.Parameter(typeof(object)), map = Expression.Parameter(typeof(CopyMap));
        var lines = new List<Expression>();
        foreach (MemberInfo m in _members)
        {
            Expression value = Expression.MakeMemberAccess(Expression.Convert(from, m.DeclaringType!), m);
            if (!Plain(value.Type))
                value = Expression.Convert(Expression.Call(map, nameof(CopyMap.Translate), null, Expression.Convert(value, typeof(object))), value.Type);
            // Compiled code may not write what only the constructor may; reflection may.
            if (m is FieldInfo { IsInitOnly: true } once) lines.Add(Expression.Call(Expression.Constant(once), nameof(FieldInfo.SetValue), null, to, Expression.Convert(value, typeof(object))));
            else lines.Add(Expression.Assign(Expression.MakeMemberAccess(Expression.Convert(to, m.DeclaringType!), m), value));
        }
        return Expression.Lambda<Action<object, object, CopyMap>>(Expression.Block(lines), $"Copy {_type.Name}", [from, to, map]).Compile();
    }
}

/// <summary>Which object of a copy stands for which of the original, while the copy is made.</summary>
internal sealed class CopyMap
{
    private static CopyMap? _spare;
    private readonly Dictionary<object, object> _twins = new(ReferenceEqualityComparer.Instance);

    public static CopyMap Begin() => Interlocked.Exchange(ref _spare, null) ?? new();

    public void End()
    {
        _twins.Clear();
        _spare = this;
    }

    public void Add(EngineObject original, EngineObject twin) => _twins[original] = twin;

    /// <summary>References inside the tree point into the copy; collections and settings classes get copies of their own; the rest is shared.</summary>
    public object? Translate(object? value)
    {
        switch (value)
        {
            case null or string or Delegate:
                return value is Delegate ? null : value;
            case EngineObject:
                return _twins.GetValueOrDefault(value, value);
            case Array array:
                var twin = (Array)array.Clone();
                if (array.Rank == 1 && !array.GetType().GetElementType()!.IsValueType)
                    for (int i = 0; i < twin.Length; i++) twin.SetValue(Translate(twin.GetValue(i)), i);
                return twin;
            case IList list when value.GetType().IsGenericType:
                var copy = (IList)Activator.CreateInstance(value.GetType())!;
                foreach (object? item in list) copy.Add(Translate(item));
                return copy;
            case IDictionary table when value.GetType().IsGenericType:
                var other = (IDictionary)Activator.CreateInstance(value.GetType())!;
                foreach (DictionaryEntry entry in table) other.Add(entry.Key, Translate(entry.Value));
                return other;
        }
        Type type = value.GetType();
        if (!type.IsDefined(typeof(TemplateDataAttribute), true)) return value;
        if (_twins.TryGetValue(value, out object? known)) return known;
        object own = _twins[value] = Activator.CreateInstance(type)!;
        TemplateFields.Of(type).Copy(value, own, this);
        return own;
    }
}
