namespace Varno.Shared;

/// <summary>The three layers around the body of a table file: LZ4, a mixed key, AES.</summary>
public static class TemDatagram
{
    private static string XorKey => CodecSettings.EncryptKey + CodecSettings.Iv;

    /// <summary>The plain body; throws when a layer is damaged.</summary>
    public static byte[] Decrypt(ReadOnlySpan<byte> encryptedData) => LZ4Helper.DecodeWithHeader(TemUtility.EncryptDecryptByte(AesCrypto.Decode(encryptedData), XorKey));

    /// <summary>The inverse.</summary>
    public static byte[] Encrypt(ReadOnlySpan<byte> body) => AesCrypto.Encode(TemUtility.EncryptDecryptByte(LZ4Helper.EncodeWithHeader(body), XorKey));
}
