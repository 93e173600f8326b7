/*
 * Runs the codec helpers through round trips and damaged input: checksums, AES texts, LZ4 blocks,
 * key mixing, and the binary floats and texts. Noise supplies data that hardly compresses, drawn
 * from one generator shared by the whole class. Most tests encode, decode and compare, then change
 * a length or pass foreign data to see how the failure is reported.
 */
using System.Text;

namespace Varno.Shared.Tests;

public class CodecTests
{
    /// <summary>
    /// The seed is fixed, but the generator is static, so the bytes a test gets depend on what was
    /// drawn before it.
    /// </summary>
    private static readonly Random Chance = new(7);

    private static byte[] Noise(int length)
    {
        var bytes = new byte[length];
        Chance.NextBytes(bytes);
        return bytes;
    }

    [Theory]
    [InlineData("123456789", 0xCBF43926)]
    [InlineData("", 0)]
    [InlineData("The quick brown fox jumps over the lazy dog", 0x414FA339)]
    public void Checksums_are_the_common_ones(string text, uint crc) => Assert.Equal(crc, Crc32.Compute(Encoding.ASCII.GetBytes(text)));

    [Fact]
    public void Encrypted_texts_come_back_and_foreign_ones_give_nothing()
    {
        Assert.Equal(24, AesCrypto.Encode("").Length);
        foreach (string text in new[] { "", "a", "Good news: the bridge is mended.", "釉薬 👺" }) Assert.Equal(text, AesCrypto.Decode(AesCrypto.Encode(text)));
        // "YWJj" is valid Base64 for three bytes, which is no whole block. The 32 bytes of noise
        // are two whole blocks, so they get past the length and have to fail later.
        foreach (string? foreign in new[] { null, "", "not base64!", "YWJj", Convert.ToBase64String(Noise(32)) }) Assert.Equal("", AesCrypto.Decode(foreign));
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", MD5Crypto.Encode(""));
        byte[] own = AesCrypto.Encode([1, 2, 3], "0123456789abcdef", "fedcba9876543210");
        Assert.Equal([1, 2, 3], AesCrypto.Decode(own, "0123456789abcdef", "fedcba9876543210"));
    }

    [Fact]
    public void Packed_data_comes_back_and_damage_is_told()
    {
        // Covers nothing, a single byte, data without repeats and one long run.
        foreach (byte[] plain in new[] { [], [5], Noise(1000), Encoding.ASCII.GetBytes(new string('x', 70000)) })
            Assert.Equal(plain, LZ4Helper.DecodeWithHeader(LZ4Helper.EncodeWithHeader(plain)));
        // Without a header the decoder isn't told the unpacked size. 5000 bytes of noise become
        // 6668 Base64 characters, which LZ4 can hardly shrink.
        byte[] text = Encoding.ASCII.GetBytes(Convert.ToBase64String(Noise(5000)));
        Assert.Equal(text, LZ4Helper.DecodeWithoutHeader(LZ4Helper.EncodeWithoutHeader(text)));

        byte[] packed = LZ4Helper.EncodeWithHeader(Noise(100));
        foreach (int length in new[] { -1, 99, 101, int.MaxValue, 50_000_000 })
        {
            // Only the four header bytes change; the block behind them still unpacks to 100 bytes.
            // 99 and 101 therefore miss by one, and 50 million is more than so few bytes can
            // unpack to, since LZ4 grows data at most about 255 times.
            BitConverter.TryWriteBytes(packed, length);
            Assert.Throws<InvalidDataException>(() => LZ4Helper.DecodeWithHeader(packed));
        }
        // Two bytes can't even hold the four-byte length.
        Assert.Throws<InvalidDataException>(() => LZ4Helper.DecodeWithHeader([1, 2]));
    }

    [Fact]
    public void Mixing_twice_gives_the_same_bytes()
    {
        // "A" is 0x41, and 1, 2 and 3 XOR 0x41 are 0x40, 0x43 and 0x42.
        Assert.Equal([0x40, 0x43, 0x42], Scramble.EncryptDecryptByte([1, 2, 3], "A"));
        byte[] plain = Noise(50);
        // The spread passes a copy, so plain stays as it was for the comparison even if the mixing
        // works in place.
        Assert.Equal(plain, Scramble.EncryptDecryptByte(Scramble.EncryptDecryptByte([.. plain], "moon"), "moon"));
    }

    /// <summary>
    /// Rounding goes half to even: -0.0025 is -2.5 thousandths and stores -2, not -3.
    /// </summary>
    [Theory]
    [InlineData(1.5f, 1500)]
    [InlineData(0.0005f, 0)]
    [InlineData(0.0015f, 2)]
    [InlineData(-0.0025f, -2)]
    [InlineData(1.0005f, 1000)]
    public void Decimal_values_travel_as_thousandths(float value, int stored)
    {
        var stream = new MemoryStream();
        new BinaryWriter(stream).WriteExFloat(value);
        Assert.Equal(stored, BitConverter.ToInt32(stream.ToArray()));
        stream.Position = 0;
        Assert.Equal(stored / 1000f, new BinaryReader(stream).ReadExFloat());
        // 3e9 thousandths don't fit an int, and this must throw rather than wrap round.
        Assert.Throws<OverflowException>(() => new BinaryWriter(Stream.Null).WriteExFloat(3e6f));
    }

    [Fact]
    public void Texts_travel_with_their_length_and_hostile_lengths_cost_nothing()
    {
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        foreach (string text in new[] { "ab", "", "🏺" }) writer.WriteExString(text);
        // The first 12 bytes are the length 4, "ab" in UTF-16, and the length 0 of the empty text.
        Assert.Equal([4, 0, 0, 0, 97, 0, 98, 0, 0, 0, 0, 0], stream.ToArray()[..12]);
        stream.Position = 0;
        var reader = new BinaryReader(stream);
        Assert.Equal(["ab", "", "🏺"], [reader.ReadExString(), reader.ReadExString(), reader.ReadExString()]);
        // The length claims 2,147,483,647 bytes where two follow; the text ends with the data.
        Assert.Equal("a", new BinaryReader(new MemoryStream([255, 255, 255, 127, 97, 0])).ReadExString());
    }
}
