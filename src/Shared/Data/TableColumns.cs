using System.Reflection;

namespace Varno.Shared;

/// <summary>The type of a column, as table files number it.</summary>
public enum ColumnType { Int, Long, Float, Text, Byte = 5 }

/// <summary>One column of a record class.</summary>
public sealed class RecordColumn
{
    private readonly PropertyInfo _property;
    private Delegate? _set, _get;

    internal RecordColumn(PropertyInfo property, int index)
    {
        _property = property;
        Index = index;
        Type = property.PropertyType == typeof(int) ? ColumnType.Int : property.PropertyType == typeof(float) ? ColumnType.Float : ColumnType.Text;
    }

    /// <summary>The column's name, and the property's.</summary>
    public string Name => _property.Name;
    /// <summary>Its place in declared order.</summary>
    public int Index { get; }
    /// <summary>What it holds.</summary>
    public ColumnType Type { get; }

    /// <summary>Writes the property without reflection.</summary>
    internal Action<TRecord, TValue> Setter<TRecord, TValue>() =>
        _set as Action<TRecord, TValue> ?? (Action<TRecord, TValue>)(_set = _property.SetMethod!.CreateDelegate(typeof(Action<TRecord, TValue>)));

    internal Func<TRecord, TValue> Getter<TRecord, TValue>() =>
        _get as Func<TRecord, TValue> ?? (Func<TRecord, TValue>)(_get = _property.GetMethod!.CreateDelegate(typeof(Func<TRecord, TValue>)));
}

/// <summary>The columns of a record class in declared order.</summary>
public static class TableColumns<T> where T : TemTableBase
{
    /// <summary>All of them.</summary>
    public static readonly RecordColumn[] All =
    [
        .. typeof(T).GetProperties(BindingFlags.Instance | BindingFlags.Public).Where(p => p.CanWrite).OrderBy(p => p.MetadataToken).Select((p, i) => new RecordColumn(p, i)),
    ];

    private static readonly Dictionary<string, RecordColumn> ByName = All.ToDictionary(c => c.Name);

    /// <summary>One by its exact name, or null.</summary>
    public static RecordColumn? Find(string name) => ByName.GetValueOrDefault(name);
}
