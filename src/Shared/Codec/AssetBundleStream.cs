using System.Globalization;

namespace Varno.Shared;

/// <summary>Scrambles the bytes of bundle files, and undoes it: the same operation does both.</summary>
public static class AssetBundleStream
{
    /// <summary>The key of a bundle: one byte for each digit of its check sum.</summary>
    public static byte[] GenerateBytes(uint crc) => [.. crc.ToString(CultureInfo.InvariantCulture).Select(digit => CodecSettings.DigitKeys[digit - '0'])];

    /// <summary>Changes a whole file in place.</summary>
    public static void ReadBytes(byte[] keys, byte[] bytes)
    {
        if (keys.Length == 0) return;
        for (int i = 0, k = 0; i < bytes.Length; i++)
        {
            bytes[i] ^= keys[k];
            if (++k == keys.Length) k = 0;
        }
    }
}
