/*
 * Holds the AES, MD5 and CRC-32 helpers to fixed results, so that data stays readable for other
 * programs using the same algorithms. The byte overloads of AesCrypto take an explicit key and IV
 * or fall back on a shared pair, and report bad input by throwing. The text overloads work with
 * Base64 and answer unreadable input with an empty string.
 */
using System.Security.Cryptography;
using System.Text;

namespace Varno.Shared.Tests;

public class CipherTests
{
    private const string Key = "0123456789abcdef0123456789abcdef";
    private const string Iv = "fedcba9876543210";

    /// <summary>
    /// A key of 32 characters selects AES-256 and one of 16 AES-128. Each text here fits one
    /// 16-byte block.
    /// </summary>
    [Theory]
    [InlineData("Hello, Varno", Key, "XBfXr4onzjq8IqhYaLdUSw==")]
    [InlineData("", Key, "BJiXSBVu/WANms7iJn3Mww==")]
    [InlineData("Hello, Varno", "0123456789abcdef", "XYNTvGKxe4rFVJ4bdicNTA==")]
    public void A_given_key_enciphers_as_every_other_AES_does(string text, string key, string expected)
    {
        byte[] packed = AesCrypto.Encode(Encoding.UTF8.GetBytes(text), key, Iv);
        Assert.Equal(expected, Convert.ToBase64String(packed));
        Assert.Equal(text, Encoding.UTF8.GetString(AesCrypto.Decode(packed, key, Iv)));
    }

    [Fact]
    public void Texts_use_the_shared_pair_and_an_unreadable_one_is_empty()
    {
        string packed = AesCrypto.Encode("Grüße 星");
        // The text form has to equal UTF-8 bytes, enciphered with the pair from CodecSettings,
        // then Base64.
        Assert.Equal(AesCrypto.Encode(Encoding.UTF8.GetBytes("Grüße 星"), CodecSettings.EncryptKey, CodecSettings.Iv), Convert.FromBase64String(packed));
        Assert.Equal("Grüße 星", AesCrypto.Decode(packed));
        // Padding adds a whole block to empty input, and 16 bytes are 24 Base64 characters.
        Assert.Equal(24, AesCrypto.Encode("").Length);

        // The two cut texts decode to 15 and 13 bytes and "AAAA" to 3, none of them a whole block.
        foreach (string? bad in new[] { null, "", "{\"a\":1}", packed[..^4], packed[4..], "AAAA" }) Assert.Equal("", AesCrypto.Decode(bad));
    }

    [Fact]
    public void Bytes_that_cannot_be_read_are_an_error()
    {
        byte[] packed = AesCrypto.Encode(new byte[20]);
        Assert.Equal(32, packed.Length);
        Assert.ThrowsAny<CryptographicException>(() => AesCrypto.Decode(packed[..31]));
        // 16 bytes are a whole block, so the length passes, but the block deciphers to zeros,
        // which are no valid padding.
        Assert.ThrowsAny<CryptographicException>(() => AesCrypto.Decode(packed[..16]));
        Assert.ThrowsAny<CryptographicException>(() => AesCrypto.Encode(packed, "short", Iv));
    }

    [Fact]
    public void Digests_and_checksums_are_the_standard_ones()
    {
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", MD5Crypto.Encode(""));
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", MD5Crypto.Encode("abc"));
        Assert.Equal(0xCBF43926, Crc32.Compute("123456789"u8));
        Assert.Equal(0x414FA339u, Crc32.Compute("The quick brown fox jumps over the lazy dog"u8));
        Assert.Equal(0u, Crc32.Compute([]));
    }
}
