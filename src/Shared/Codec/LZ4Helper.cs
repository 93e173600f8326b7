using System.Buffers.Binary;
using K4os.Compression.LZ4;

namespace Varno.Shared;

/// <summary>Single LZ4 blocks, with or without their length before them.</summary>
public static class LZ4Helper
{
    /// <summary>No file or message of the game is longer than this when unpacked.</summary>
    public const int LongestBlock = 52_428_800;

    /// <summary>The length as four bytes, then the block. Throws for data that no reader would take back.</summary>
    public static byte[] EncodeWithHeader(ReadOnlySpan<byte> plain)
    {
        if (plain.Length > LongestBlock) throw new InvalidDataException($"{plain.Length} bytes are too many for one packed block");
        var buffer = new byte[4 + LZ4Codec.MaximumOutputSize(plain.Length)];
        BinaryPrimitives.WriteInt32LittleEndian(buffer, plain.Length);
        int size = plain.Length == 0 ? WriteEmpty(buffer.AsSpan(4)) : LZ4Codec.Encode(plain, buffer.AsSpan(4));
        return buffer[..(4 + size)];
    }

    /// <summary>A bare block.</summary>
    public static byte[] EncodeWithoutHeader(ReadOnlySpan<byte> plain) => EncodeWithHeader(plain)[4..];

    /// <summary>Throws when the block doesn't unpack to exactly the length that stands before it, or when that is more than the reader wants.</summary>
    public static byte[] DecodeWithHeader(ReadOnlySpan<byte> packed, int longest = LongestBlock)
    {
        if (packed.Length < 4) throw new InvalidDataException("the packed data is cut off");
        int length = BinaryPrimitives.ReadInt32LittleEndian(packed);
        if (length < 0 || length > longest) throw new InvalidDataException($"packed data with a length of {length}");
        if (length == 0) return [];
        // A byte of packed data never stands for more than 255: a hostile length costs nothing.
        if (length / 255 > packed.Length) throw new InvalidDataException("the packed data is shorter than it says");
        var plain = new byte[length];
        if (LZ4Codec.Decode(packed[4..], plain) != length) throw new InvalidDataException("the packed data is damaged");
        return plain;
    }

    /// <summary>For bare blocks that hardly shrank, such as encrypted texts: the block's own size bounds the result.</summary>
    public static byte[] DecodeWithoutHeader(ReadOnlySpan<byte> packed)
    {
        var buffer = new byte[LZ4Codec.MaximumOutputSize(packed.Length)];
        int length = LZ4Codec.Decode(packed, buffer);
        if (length < 0) throw new InvalidDataException("the packed data is damaged");
        return buffer[..length];
    }

    private static int WriteEmpty(Span<byte> to)
    {
        to[0] = 0;
        return 1;
    }
}
