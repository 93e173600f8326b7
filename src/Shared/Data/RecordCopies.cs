namespace Varno.Shared;

/// <summary>Copies a record, and finds what differs between two: battles change and send rows this way.</summary>
public static class RecordCopies
{
    /// <summary>A row of its own with the same values.</summary>
    public static T Clone<T>(this T record) where T : TemTableBase, new()
    {
        var copy = new T();
        foreach (RecordColumn c in TableColumns<T>.All)
            switch (c.Type)
            {
                case ColumnType.Int: c.Setter<T, int>()(copy, c.Getter<T, int>()(record)); break;
                case ColumnType.Float: c.Setter<T, float>()(copy, c.Getter<T, float>()(record)); break;
                default: c.Setter<T, string>()(copy, c.Getter<T, string>()(record)); break;
            }
        return copy;
    }

    internal static bool Differs<T>(RecordColumn c, T a, T b) where T : TemTableBase => c.Type switch
    {
        ColumnType.Int => c.Getter<T, int>()(a) != c.Getter<T, int>()(b),
        ColumnType.Float => c.Getter<T, float>()(a) != c.Getter<T, float>()(b),
        _ => !string.Equals(c.Getter<T, string>()(a), c.Getter<T, string>()(b), StringComparison.Ordinal),
    };
}
