using System.Text;

namespace Varno.Shared;

/// <summary>Texts and decimal values in the binary records that peers exchange.</summary>
public static class BinaryWriterExtender
{
    /// <summary>The steps in which decimal values are stored.</summary>
    public const float TemFloatDigits = 1000;

    /// <summary>The number of bytes, then UTF-16.</summary>
    public static void WriteExString(this BinaryWriter writer, string text)
    {
        writer.Write((uint)text.Length * sizeof(char));
        writer.Write(Encoding.Unicode.GetBytes(text));
    }

    /// <summary>Whole thousandths; an exact half goes to the even one. Throws when they don't fit.</summary>
    public static void WriteExFloat(this BinaryWriter writer, float value) => writer.Write(Convert.ToInt32((double)(TemFloatDigits * value)));
}

/// <summary>Reads what <see cref="BinaryWriterExtender"/> writes, and the one-byte texts of servers.</summary>
public static class BinaryReaderExtender
{
    /// <summary>The inverse of WriteExString; a text that is cut off gives what is there.</summary>
    public static string ReadExString(this BinaryReader reader) => Encoding.Unicode.GetString(ReadCounted(reader));

    /// <summary>A text of one byte a character.</summary>
    public static string ReadASCIIString(this BinaryReader reader) => Encoding.ASCII.GetString(ReadCounted(reader));

    /// <summary>The inverse of WriteExFloat: a division, which differs from a multiplication in the last bit.</summary>
    public static float ReadExFloat(this BinaryReader reader) => reader.ReadInt32() / BinaryWriterExtender.TemFloatDigits;

    private static byte[] ReadCounted(BinaryReader reader)
    {
        uint count = reader.ReadUInt32();
        if (count > int.MaxValue) throw new InvalidDataException($"a text of {count} bytes");
        Stream stream = reader.BaseStream;
        // Never more room than there are bytes left, whatever the count says.
        return reader.ReadBytes(stream.CanSeek ? (int)Math.Min(count, stream.Length - stream.Position) : (int)count);
    }
}
