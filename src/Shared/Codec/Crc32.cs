namespace Varno.Shared;

/// <summary>The common CRC-32 checksum, as in zip files.</summary>
public static class Crc32
{
    /// <summary>The checksum of all bytes; 0 for none.</summary>
    public static uint Compute(ReadOnlySpan<byte> bytes) => System.IO.Hashing.Crc32.HashToUInt32(bytes);
}
