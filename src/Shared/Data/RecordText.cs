/*
 * Treats a record as the row of columns that TableColumns lists for its type, and branches on each
 * column's type to reach its value through a typed getter or setter. ConvertToString and
 * ConvertFromString are a pair: the text carries no column names or types, so both must walk the
 * same columns in the same order. Clone and EqualValue work on the values directly, without
 * packing.
 */
using System.Runtime.InteropServices;

namespace Varno.Shared;

/// <summary>Packs a record into a text and back, compares two, and finds what differs: battles copy and send rows this way.</summary>
public static class RecordText
{
    /// <summary>All columns in declared order as bytes, read as UTF-16.</summary>
    public static string ConvertToString<T>(this T record) where T : TemTableBase
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        foreach (RecordColumn c in TableColumns<T>.All)
            switch (c.Type)
            {
                case ColumnType.Int: writer.Write(c.Getter<T, int>()(record)); break;
                case ColumnType.Float: writer.Write(c.Getter<T, float>()(record)); break;
                // Null is packed as an empty text, so the packed form can't tell the two apart,
                // though Differs does.
                default: writer.WriteExString(c.Getter<T, string>()(record) ?? ""); break;
            }
        // Two bytes become one char: an int of 1 gives U+0001, then U+0000. The result can hold
        // zeros and lone surrogates, so an encoding that replaces invalid characters would corrupt
        // it.
        return new string(MemoryMarshal.Cast<byte, char>(stream.ToArray()));
    }

    /// <summary>Overwrites every column from such a text.</summary>
    public static void ConvertFromString<T>(this T record, string text) where T : TemTableBase
    {
        using var reader = new BinaryReader(new MemoryStream(MemoryMarshal.AsBytes(text.AsSpan()).ToArray()));
        foreach (RecordColumn c in TableColumns<T>.All)
            switch (c.Type)
            {
                // Values go straight into the record, so a text that ends too early throws with
                // the earlier columns already overwritten.
                case ColumnType.Int: c.Setter<T, int>()(record, reader.ReadInt32()); break;
                case ColumnType.Float: c.Setter<T, float>()(record, reader.ReadSingle()); break;
                default: c.Setter<T, string>()(record, reader.ReadExString()); break;
            }
    }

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

    /// <summary>Whether all columns are equal.</summary>
    public static bool EqualValue<T>(this T record, T other) where T : TemTableBase
    {
        foreach (RecordColumn c in TableColumns<T>.All)
            if (Differs(c, record, other)) return false;
        return true;
    }

    internal static bool Differs<T>(RecordColumn c, T a, T b) where T : TemTableBase => c.Type switch
    {
        // NaN differs even from itself, while 0 and -0 count as equal.
        ColumnType.Int => c.Getter<T, int>()(a) != c.Getter<T, int>()(b),
        ColumnType.Float => c.Getter<T, float>()(a) != c.Getter<T, float>()(b),
        _ => !string.Equals(c.Getter<T, string>()(a), c.Getter<T, string>()(b), StringComparison.Ordinal),
    };
}
