using System.Buffers.Binary;

namespace Varno.Shared;

/// <summary>The frame around every packet on the wire: the body's length, the body, and the body's checksum.</summary>
public static class SocketFrame
{
    /// <summary>Bytes before the body, and as many behind it.</summary>
    public const int Edge = 4;
    /// <summary>No packet or body is longer; a frame that claims more is refused before room is made for it.</summary>
    public const int Longest = LZ4Helper.LongestBlock;

    /// <summary>The whole frame around a body.</summary>
    public static byte[] Wrap(ReadOnlySpan<byte> body)
    {
        var frame = new byte[Edge + body.Length + Edge];
        BinaryPrimitives.WriteInt32LittleEndian(frame, body.Length);
        body.CopyTo(frame.AsSpan(Edge));
        BinaryPrimitives.WriteUInt32LittleEndian(frame.AsSpan(Edge + body.Length), Crc32.Compute(body));
        return frame;
    }

    /// <summary>The length that a frame begins with; throws when no frame can be so long.</summary>
    public static int ReadLength(ReadOnlySpan<byte> start)
    {
        int length = BinaryPrimitives.ReadInt32LittleEndian(start);
        return length is >= 0 and <= Longest ? length : throw new InvalidDataException($"a frame of {length} bytes");
    }

    /// <summary>Whether the body arrived as it was sent.</summary>
    public static bool IsWhole(ReadOnlySpan<byte> body, ReadOnlySpan<byte> checksum) =>
        Crc32.Compute(body) == BinaryPrimitives.ReadUInt32LittleEndian(checksum);

    /// <summary>A packet as an enciphered body.</summary>
    public static byte[] Encrypt(ReadOnlySpan<byte> packet, string key, string iv) => AesCrypto.Encode(LZ4Helper.EncodeWithHeader(packet), key, iv);

    /// <summary>The inverse; throws when the key is another one or the body was made up.</summary>
    public static byte[] Decrypt(ReadOnlySpan<byte> body, string key, string iv, int longest = Longest) => LZ4Helper.DecodeWithHeader(AesCrypto.Decode(body, key, iv), longest);
}
