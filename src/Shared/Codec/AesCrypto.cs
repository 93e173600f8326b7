using System.Security.Cryptography;
using System.Text;

namespace Varno.Shared;

/// <summary>AES in CBC mode with PKCS7 padding, under the shared key or one that a server gave.</summary>
public static class AesCrypto
{
    /// <summary>Encrypts under the shared key.</summary>
    public static byte[] Encode(ReadOnlySpan<byte> plain) => Encode(plain, CodecSettings.EncryptKey, CodecSettings.Iv);

    /// <summary>Decrypts under the shared key; throws when the data isn't whole.</summary>
    public static byte[] Decode(ReadOnlySpan<byte> secret) => Decode(secret, CodecSettings.EncryptKey, CodecSettings.Iv);

    /// <summary>Encrypts under a key of 16, 24 or 32 bytes.</summary>
    public static byte[] Encode(ReadOnlySpan<byte> plain, string key, string iv)
    {
        using Aes aes = Make(key);
        return aes.EncryptCbc(plain, Encoding.UTF8.GetBytes(iv));
    }

    /// <summary>Decrypts under a key of 16, 24 or 32 bytes; throws when the data isn't whole.</summary>
    public static byte[] Decode(ReadOnlySpan<byte> secret, string key, string iv)
    {
        using Aes aes = Make(key);
        return aes.DecryptCbc(secret, Encoding.UTF8.GetBytes(iv));
    }

    /// <summary>Encrypts a text into Base64.</summary>
    public static string Encode(string text) => Convert.ToBase64String(Encode(Encoding.UTF8.GetBytes(text)));

    /// <summary>The inverse; the empty text for anything that can't be read.</summary>
    public static string Decode(string? base64)
    {
        if (string.IsNullOrEmpty(base64)) return "";
        try { return Encoding.UTF8.GetString(Decode(Convert.FromBase64String(base64))); }
        catch (Exception e) when (e is FormatException or CryptographicException or ArgumentException) { return ""; }
    }

    private static Aes Make(string key)
    {
        Aes aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }
}

/// <summary>Names files by texts.</summary>
public static class MD5Crypto
{
    /// <summary>The digest as 32 lower-case digits.</summary>
    public static string Encode(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
