using System.Security.Cryptography;
using System.Text;

namespace Varno.Shared;

/// <summary>The MD5 digest as text; it names files, it protects nothing.</summary>
public static class MD5Crypto
{
    /// <summary>The digest of the text's UTF-8 bytes as 32 lower-case hexadecimal digits.</summary>
    public static string Encode(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}

/// <summary>The common CRC-32, as in zip files.</summary>
public static class Crc32
{
    /// <summary>The checksum of all bytes; none give 0.</summary>
    public static uint Compute(ReadOnlySpan<byte> data) => System.IO.Hashing.Crc32.HashToUInt32(data);
}
