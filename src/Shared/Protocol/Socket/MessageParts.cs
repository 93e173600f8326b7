using Google.FlatBuffers;

namespace Varno.Shared;

/// <summary>What the generated builders and decoders of messages have in common.</summary>
internal static class MessageParts
{
    public static StringOffset Text(this FlatBufferBuilder b, string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        return b.CreateString(text);
    }

    public static StringOffset[] Texts(this FlatBufferBuilder b, string[] texts) => Array.ConvertAll(texts, b.Text);

    public static SendProtocol Finished(this FlatBufferBuilder b, short type, int table)
    {
        b.Finish(table);
        return new SendProtocol(type, b.SizedByteArray());
    }

    /// <summary>Whether the bytes are a whole table of that kind. Tables are read in place, so nothing checks them later.</summary>
    public static bool Holds(this byte[] data, VerifyTableAction kind)
    {
        // The smallest table: the offset to it, the offset to its list of fields, and that list.
        if (data.Length < 12) return false;
        try { return new Verifier(new ByteBuffer(data)).VerifyBuffer(null, false, kind); }
        catch (Exception e) when (e is ArgumentException or IndexOutOfRangeException or OverflowException) { return false; }
    }
}
