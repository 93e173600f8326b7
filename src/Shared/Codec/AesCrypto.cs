using System.Security.Cryptography;
using System.Text;

namespace Varno.Shared;

/// <summary>AES in CBC mode with PKCS7 padding, under the shared key of the game or one that a server handed out. Safe on any thread.</summary>
public static class AesCrypto
{
    /// <summary>Encrypts with the shared key.</summary>
    public static byte[] Encode(byte[] data) => Encode(data, CodecSettings.Key, CodecSettings.Iv);

    /// <summary>Decrypts with the shared key; throws a <see cref="CryptographicException"/> for a wrong length or padding.</summary>
    public static byte[] Decode(byte[] data) => Decode(data, CodecSettings.Key, CodecSettings.Iv);

    /// <summary>Encrypts with the UTF-8 bytes of the given texts: a key of 16, 24 or 32 bytes and a vector of 16.</summary>
    public static byte[] Encode(byte[] data, string key, string iv)
    {
        using Aes aes = WithKey(key);
        return aes.EncryptCbc(data, Encoding.UTF8.GetBytes(iv));
    }

    /// <summary>Decrypts what <see cref="Encode(byte[], string, string)"/> made with the same texts.</summary>
    public static byte[] Decode(byte[] data, string key, string iv)
    {
        using Aes aes = WithKey(key);
        return aes.DecryptCbc(data, Encoding.UTF8.GetBytes(iv));
    }

    /// <summary>Encrypts a text with the shared key and gives it as Base64.</summary>
    public static string Encode(string text) => Convert.ToBase64String(Encode(Encoding.UTF8.GetBytes(text)));

    /// <summary>Reads what <see cref="Encode(string)"/> made; anything unreadable gives the empty text, which callers take for "missing".</summary>
    public static string Decode(string? text)
    {
        if (string.IsNullOrEmpty(text)) return "";
        try
        {
            return Encoding.UTF8.GetString(Decode(Convert.FromBase64String(text)));
        }
        catch (Exception unreadable) when (unreadable is FormatException or CryptographicException)
        {
            return "";
        }
    }

    private static Aes WithKey(string key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }
}
