using System.Text;

namespace Varno.Shared;

/// <summary>Small conversions that stored files and messages rely on: dates as seconds, and bytes mixed with a key text.</summary>
public static class TemUtility
{
    /// <summary>Seconds since 1970, to the nearest one with exact halves to the even one. The kind of the date plays no part.</summary>
    public static long DateToUnixTime(DateTime date) => (long)Math.Round((date - DateTime.UnixEpoch).TotalSeconds, MidpointRounding.ToEven);

    /// <summary>Seconds since 1970 as a date of universal time.</summary>
    public static DateTime UnixTimeToDate(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    /// <summary>Mixes the bytes in place with the key, repeated as often as needed, and gives them back; doing it twice undoes it.</summary>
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
}
