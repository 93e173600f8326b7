using System.Security.Cryptography;

namespace Varno.Shared;

/// <summary>The three layers around the body of a table file: LZ4, a mixed key, AES.</summary>
public static class TemDatagram
{
    private static string XorKey => CodecSettings.EncryptKey + CodecSettings.Iv;

    /// <summary>The plain body; throws when a layer is damaged.</summary>
    public static byte[] Decrypt(ReadOnlySpan<byte> encryptedData)
    {
        try { return LZ4Helper.DecodeWithHeader(TemUtility.EncryptDecryptByte(AesCrypto.Decode(encryptedData), XorKey)); }
        catch (Exception e) when (e is CryptographicException or InvalidDataException) { throw new InvalidDataException("a file of tables is damaged", e); }
    }

    /// <summary>The inverse.</summary>
    public static byte[] Encrypt(ReadOnlySpan<byte> body) => AesCrypto.Encode(TemUtility.EncryptDecryptByte(LZ4Helper.EncodeWithHeader(body), XorKey));
}
