/*
 * Turns an enciphered table file into tables, constants and a creation time. Open decrypts, and
 * Read walks the plain bytes once, front to back, through a Cursor passed by reference so that
 * ReadTable moves the same position. Large files are kept by content hash and share one parsed
 * body, so callers must leave its lists alone. A count that cannot fit the remaining bytes throws
 * before anything is allocated for it.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.IO.Hashing;
using System.Runtime.InteropServices;

namespace Varno.Shared;

/// <summary>What one table file says, read whole before any of it counts. Nobody changes it afterwards.</summary>
internal sealed class TableBody
{
    private const int TableSection = 2, SmallFile = 10_000, KeptFiles = 8;

    /// <summary>Large files by their content: client and servers in one program read the same ones.</summary>
    private static readonly ConcurrentDictionary<UInt128, Lazy<TableBody>> Known = [];

    public readonly List<TemTable> Tables = [];
    public readonly List<KeyValuePair<string, string>> Constants = [];
    public string CreateTime = "";

    /// <summary>An enciphered file. Whoever reads it while another thread does so waits for that one.</summary>
    public static TableBody Open(ReadOnlySpan<byte> encrypted)
    {
        if (encrypted.Length < SmallFile) return Read(TemDatagram.Decrypt(encrypted));
        UInt128 content = XxHash128.HashToUInt128(encrypted);
        if (!Known.TryGetValue(content, out Lazy<TableBody>? body))
        {
            // A ninth distinct file empties the whole store first; bodies already handed out live
            // on with their holders.
            if (Known.Count >= KeptFiles) Known.Clear();
            // The lambda cannot capture a span and runs only when Value is asked for, so it gets
            // its own copy.
            byte[] bytes = encrypted.ToArray();
            // Threads that race here get the one stored Lazy, so the file is parsed once; an
            // exception is kept too and thrown again for the same content.
            body = Known.GetOrAdd(content, _ => new(() => Read(TemDatagram.Decrypt(bytes))));
        }
        return body.Value;
    }

    private static TableBody Read(ReadOnlySpan<byte> bytes)
    {
        var body = new TableBody();
        var r = new Cursor(bytes);
        for (int sections = r.Int(); sections > 0; sections--)
            if (r.Int() == TableSection) body.Tables.Add(ReadTable(ref r));
        int constants = Math.Max(0, r.Int());
        // A constant takes at least 8 bytes, the length prefixes of its key and value, so 80 bytes
        // left allow at most 10.
        if (constants > r.Left / 8) throw new InvalidDataException($"a table file with {constants} constants");
        var keys = new string[constants];
        for (int i = 0; i < constants; i++) keys[i] = r.Text();
        foreach (string key in keys) body.Constants.Add(new(key, r.Text()));
        body.CreateTime = r.Text();
        return body;
    }

    private static TemTable ReadTable(ref Cursor r)
    {
        string name = r.Text();
        int count = r.Int();
        if (count < 0 || count > r.Left / 8) throw new InvalidDataException($"table {name} with {count} columns");
        var names = new string[count];
        for (int i = 0; i < count; i++) names[i] = r.Text();
        var columns = new TemColumn[count];
        int smallestRow = 0;
        for (int i = 0; i < count; i++)
        {
            int code = r.Int();
            // An undefined code such as 4 is read as text.
            columns[i] = new(names[i], Enum.IsDefined((ColumnType)code) ? (ColumnType)code : ColumnType.Text);
            // Sums the fewest bytes a row can take, text counting only its length prefix: Int,
            // Long and Byte give 4 + 8 + 1 = 13.
            smallestRow += columns[i].Type switch { ColumnType.Long or ColumnType.Float => 8, ColumnType.Byte => 1, _ => 4 };
        }
        int rows = Math.Max(0, r.Int());
        // The product is taken as long so that it cannot overflow, and counting at least 1 byte
        // per row keeps a table without columns from claiming endless rows.
        if ((long)rows * Math.Max(1, smallestRow) > r.Left) throw new InvalidDataException($"table {name} with {rows} rows");
        foreach (TemColumn c in columns) Reserve(c, rows);
        for (int row = 0; row < rows; row++)
            foreach (TemColumn c in columns)
                switch (c.Type)
                {
                    case ColumnType.Int: c.Ints.Add(r.Int()); break;
                    case ColumnType.Float: c.Floats.Add((float)r.Double()); break;
                    case ColumnType.Long: c.Longs.Add(r.Long()); break;
                    case ColumnType.Byte: c.Longs.Add(r.Byte()); break;
                    default: c.Texts.Add(r.Text()); break;
                }
        return new(name, columns, rows);
    }

    private static void Reserve(TemColumn c, int rows)
    {
        if (c.Type == ColumnType.Int) c.Ints.Capacity = rows;
        else if (c.Type == ColumnType.Float) c.Floats.Capacity = rows;
        else if (c.Type is ColumnType.Long or ColumnType.Byte) c.Longs.Capacity = rows;
        else c.Texts.Capacity = rows;
    }

    /// <summary>Reads little-endian values and says so when the file ends early.</summary>
    private ref struct Cursor(ReadOnlySpan<byte> bytes)
    {
        private ReadOnlySpan<byte> _rest = bytes;

        public readonly int Left => _rest.Length;

        private ReadOnlySpan<byte> Take(int count)
        {
            // As uint a negative count turns huge, -1 into 4294967295, so one test catches both.
            if ((uint)count > (uint)_rest.Length) throw new InvalidDataException("the table file ends early");
            ReadOnlySpan<byte> taken = _rest[..count];
            _rest = _rest[count..];
            return taken;
        }

        public int Int() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));
        public long Long() => BinaryPrimitives.ReadInt64LittleEndian(Take(8));
        public double Double() => BinaryPrimitives.ReadDoubleLittleEndian(Take(8));
        public byte Byte() => Take(1)[0];

        public string Text()
        {
            int count = Int();
            if (count == 0) return "";
            // The prefix counts bytes, two per UTF-16 character: "null" comes with 8.
            ReadOnlySpan<char> text = MemoryMarshal.Cast<byte, char>(Take(count));
            return text is "null" ? "null" : new string(text);              // most empty cells say "null"
        }
    }
}
