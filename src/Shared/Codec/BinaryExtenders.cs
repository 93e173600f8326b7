using System.Text;

namespace Varno.Shared;

/// <summary>Writes the texts and floats of the game's binary records.</summary>
public static class BinaryWriterExtender
{
    /// <summary>The steps in which floats are stored: thousandths.</summary>
    public const float TemFloatDigits = 1000;

    /// <summary>Writes the byte count of the UTF-16 text, then the text.</summary>
    public static void WriteExString(this BinaryWriter writer, string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        writer.Write((uint)text.Length * sizeof(char));
        writer.Write(Encoding.Unicode.GetBytes(text));
    }

    /// <summary>Writes the value in whole thousandths, halves to the even one; throws an <see cref="OverflowException"/> when they don't fit an int.</summary>
    public static void WriteExFloat(this BinaryWriter writer, float value) => writer.Write(Convert.ToInt32((double)(TemFloatDigits * value)));
}

/// <summary>Reads what <see cref="BinaryWriterExtender"/> writes, and the 8-bit texts that servers send.</summary>
public static class BinaryReaderExtender
{
    // Counts come from outside: memory for a long text is taken only as its bytes arrive.
    private const int FirstPiece = 4096;

    /// <summary>Reads a UTF-16 text behind its byte count; a text cut off by the end of the data gives what is there.</summary>
    public static string ReadExString(this BinaryReader reader) => ReadText(reader, Encoding.Unicode);

    /// <summary>Reads a 7-bit text behind its byte count; other bytes become question marks.</summary>
    public static string ReadASCIIString(this BinaryReader reader) => ReadText(reader, Encoding.ASCII);

    /// <summary>Reads a value stored in thousandths.</summary>
    public static float ReadExFloat(this BinaryReader reader) => reader.ReadInt32() / BinaryWriterExtender.TemFloatDigits;

    private static string ReadText(BinaryReader reader, Encoding encoding)
    {
        uint claimed = reader.ReadUInt32();
        if (claimed > int.MaxValue) throw new ArgumentException($"a text claims to be {claimed} bytes long");
        int count = (int)claimed;
        byte[] bytes = new byte[Math.Min(count, FirstPiece)];
        int have = 0;
        while (have < count)
        {
            if (have == bytes.Length) Array.Resize(ref bytes, (int)Math.Min(count, have * 2L));
            int read = reader.Read(bytes, have, bytes.Length - have);
            if (read == 0) break;
            have += read;
        }
        return encoding.GetString(bytes, 0, have);
    }
}
