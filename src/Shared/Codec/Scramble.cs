using System.Text;

namespace Varno.Shared;

/// <summary>Bytes mixed with a key text, which undoes itself.</summary>
public static class Scramble
{
    /// <summary>Mixes the bytes in place and gives them back.</summary>
    public static byte[] EncryptDecryptByte(byte[] bytes, string key)
    {
        if (bytes.Length == 0) return bytes;
        byte[] k = Encoding.UTF8.GetBytes(key);
        if (k.Length == 0) throw new ArgumentException("the key is empty", nameof(key));
        for (int i = 0, j = 0; i < bytes.Length; i++)
        {
            bytes[i] ^= k[j];
            if (++j == k.Length) j = 0;
        }
        return bytes;
    }

    /// <summary>A mixed text as Base64.</summary>
    public static string EncryptStringToBase64(string text, string key) => Convert.ToBase64String(EncryptDecryptByte(Encoding.UTF8.GetBytes(text), key));
}
