/*
 * Checks LZ4Helper against blocks written by hand as well as its own output. The form with a
 * header puts the unpacked length in four little-endian bytes before the block, and decoding has
 * to match it exactly. The bare form carries no length, so its result is bounded by the size of
 * the block. Hello is the good block that the damaged cases are cut from.
 */
using System.Text;

namespace Varno.Shared.Tests;

public class LZ4HelperTests
{
    // Token 0x50: five plain bytes, no match.
    private static readonly byte[] Hello = [5, 0, 0, 0, 0x50, .. "hello"u8];

    [Fact]
    public void What_is_packed_comes_back()
    {
        Assert.Equal("hello"u8, LZ4Helper.DecodeWithHeader(Hello));

        byte[] text = Encoding.UTF8.GetBytes(string.Concat(Enumerable.Repeat("the same words again, ", 500)));
        byte[] packed = LZ4Helper.EncodeWithHeader(text);
        // The 22-byte phrase repeated 500 times makes 11,000 bytes, so the packed form must stay
        // under 1,100.
        Assert.True(packed.Length < text.Length / 10);
        Assert.Equal(text, LZ4Helper.DecodeWithHeader(packed));

        var noise = new byte[5000];
        new Random(7).NextBytes(noise);
        Assert.Equal(noise, LZ4Helper.DecodeWithHeader(LZ4Helper.EncodeWithHeader(noise)));
        Assert.Equal(noise, LZ4Helper.DecodeWithoutHeader(LZ4Helper.EncodeWithoutHeader(noise)));

        // Nothing still packs to a length of 0 and one empty token. The reader also takes the
        // header alone, but only when the length is 0.
        Assert.Equal([0, 0, 0, 0, 0], LZ4Helper.EncodeWithHeader([]));
        Assert.Empty(LZ4Helper.DecodeWithHeader([0, 0, 0, 0, 0]));
        Assert.Empty(LZ4Helper.DecodeWithHeader([0, 0, 0, 0]));
    }

    [Fact]
    public void A_wrong_length_or_block_is_refused()
    {
        // Most cases spoil the header and leave the block good. In the last one the length is
        // right, one plain byte plus the shortest match of 4, so only the offset 9 can be at
        // fault.
        byte[][] bad =
        [
            [], [5, 0, 0], [5, 0, 0, 0], // nothing, half a length, no block
            [4, .. Hello[1..]], [6, .. Hello[1..]], Hello[..^1], // too small, too large, cut off
            [0xFF, 0xFF, 0xFF, 0xFF, .. Hello[4..]], // -1
            [0x01, 0x00, 0x20, 0x03, .. Hello[4..]], // one more than is believed
            [0x80, 0xF0, 0xFA, 0x02, .. Hello[4..]], // 50 million from six bytes
            [5, 0, 0, 0, 0x10, (byte)'a', 9, 0, 0x00], // a match from before the start
        ];
        foreach (byte[] packed in bad) Assert.Throws<InvalidDataException>(() => LZ4Helper.DecodeWithHeader(packed));
        // Packing refuses what is over the limit.
        Assert.Throws<InvalidDataException>(() => LZ4Helper.EncodeWithHeader(new byte[LZ4Helper.LongestBlock + 1]));
    }

    [Fact]
    public void A_bare_block_may_unpack_to_what_packing_can_add_and_no_more()
    {
        Assert.Equal("hello"u8, LZ4Helper.DecodeWithoutHeader(Hello[4..]));
        // A block of n bytes may unpack to n + n/255 + 16, the most that packing can add in
        // reverse. For 255 bytes that is 255 + 1 + 16 = 272. The block yields 237 + repeats + 12,
        // so 23 repeats reach the limit and 24 pass it by one.
        Assert.Equal(272, LZ4Helper.DecodeWithoutHeader(Block255(repeats: 23)).Length);
        Assert.Throws<InvalidDataException>(() => LZ4Helper.DecodeWithoutHeader(Block255(repeats: 24)));
    }

    // 255 bytes: 237 plain ones, the last of them repeated, 12 plain ones.
    private static byte[] Block255(byte repeats) =>
        [0xFF, 237 - 15, .. new byte[237], 1, 0, (byte)(repeats - 19), 0xC0, .. new byte[12]];
}
