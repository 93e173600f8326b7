using System.Buffers;
using System.Buffers.Binary;
using K4os.Compression.LZ4;

namespace Varno.Shared;

/// <summary>Single raw LZ4 blocks, with or without their unpacked length in front. Safe on any thread.</summary>
public static class LZ4Helper
{
    /// <summary>The largest unpacked length that is believed, so that a damaged or hostile header can't claim all memory.</summary>
    public const int MaxLength = 52_428_800;

    private const int HeaderSize = sizeof(int);

    /// <summary>Packs the data behind its length.</summary>
    public static byte[] EncodeWithHeader(byte[] data)
    {
        if (data.Length > MaxLength) throw new ArgumentException($"{data.Length} bytes are more than a packed block may hold", nameof(data));
        if (data.Length == 0) return new byte[HeaderSize + 1]; // the codec leaves out the one 0 that is a valid block of nothing
        byte[] scratch = ArrayPool<byte>.Shared.Rent(HeaderSize + LZ4Codec.MaximumOutputSize(data.Length));
        try
        {
            BinaryPrimitives.WriteInt32LittleEndian(scratch, data.Length);
            int packed = LZ4Codec.Encode(data, scratch.AsSpan(HeaderSize));
            return scratch[..(HeaderSize + packed)];
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(scratch);
        }
    }

    /// <summary>Unpacks what <see cref="EncodeWithHeader"/> made; throws an <see cref="InvalidDataException"/> for anything else.</summary>
    public static byte[] DecodeWithHeader(byte[] packed)
    {
        if (packed.Length < HeaderSize) throw new InvalidDataException($"a packed block of {packed.Length} bytes has no length in front");
        int length = BinaryPrimitives.ReadInt32LittleEndian(packed);
        if (length is < 0 or > MaxLength) throw new InvalidDataException($"a packed block claims to hold {length} bytes");
        byte[] data = new byte[length];
        int found = LZ4Codec.Decode(packed.AsSpan(HeaderSize), data);
        if (found != length) throw new InvalidDataException($"a packed block should hold {length} bytes but is damaged");
        return data;
    }

    /// <summary>Unpacks a bare block that grew when it was packed, as enciphered text does; one that unpacks to more than that is refused.</summary>
    public static byte[] DecodeWithoutHeader(byte[] packed)
    {
        int limit = LZ4Codec.MaximumOutputSize(packed.Length);
        byte[] scratch = ArrayPool<byte>.Shared.Rent(limit);
        try
        {
            int found = LZ4Codec.Decode(packed, scratch.AsSpan(0, limit));
            if (found < 0) throw new InvalidDataException($"a packed block of {packed.Length} bytes is damaged or holds more than {limit}");
            return scratch[..found];
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(scratch);
        }
    }
}
