/*
 * Pins the byte layout of the text and float extensions on BinaryWriter and BinaryReader, and how
 * reading copes with damage. Written runs a write action on a fresh memory stream and returns its
 * bytes, while Over opens a reader on given bytes. Round trips chain the two, and the damage cases
 * hand Over bytes made by hand.
 */
namespace Varno.Shared.Tests;

public class BinaryExtenderTests
{
    private static byte[] Written(Action<BinaryWriter> write)
    {
        var stream = new MemoryStream();
        write(new BinaryWriter(stream));
        return stream.ToArray();
    }

    private static BinaryReader Over(params byte[] bytes) => new(new MemoryStream(bytes));

    [Fact]
    public void Texts_are_a_byte_count_and_their_characters()
    {
        // The prefix counts bytes, not characters: two UTF-16 characters give 4.
        Assert.Equal([4, 0, 0, 0, 0x61, 0, 0x62, 0], Written(w => w.WriteExString("ab")));
        Assert.Equal([0, 0, 0, 0], Written(w => w.WriteExString("")));
        Assert.ThrowsAny<Exception>(() => Written(w => w.WriteExString(null!)));

        foreach (string text in new[] { "", "ab", "𝄞 clef", new string('x', 10_000) })
            Assert.Equal(text, Over(Written(w => w.WriteExString(text))).ReadExString());
    }

    [Fact]
    public void Texts_are_read_leniently_but_never_past_the_data()
    {
        // Three bytes hold one whole character and half of another, and the half becomes U+FFFD.
        Assert.Equal("a\uFFFD", Over(3, 0, 0, 0, 0x61, 0, 0x62).ReadExString());
        // 0xD834 is the first half of a surrogate pair; without its second half it is replaced and
        // reading goes on.
        Assert.Equal("\uFFFDa", Over(4, 0, 0, 0, 0x34, 0xD8, 0x61, 0).ReadExString());
        Assert.Equal("k?y", Over(3, 0, 0, 0, (byte)'k', 0xC3, (byte)'y').ReadASCIIString());
        // The prefix claims 2,147,483,647 bytes, so the end of the data has to end the text.
        Assert.Equal("ab", Over(0xFF, 0xFF, 0xFF, 0x7F, (byte)'a', (byte)'b').ReadASCIIString());
        // Read as a signed number this prefix is negative, which is refused; below, the prefix
        // itself is cut short.
        Assert.Throws<InvalidDataException>(() => Over(0, 0, 0, 0x80, 1).ReadExString());
        Assert.Throws<EndOfStreamException>(() => Over(1, 0).ReadExString());
    }

    /// <summary>
    /// Halves go to the even neighbour: 0.0015 is 1.5 thousandths and 0.0025 is 2.5, and both store
    /// 2.
    /// </summary>
    [Theory]
    [InlineData(1.5f, 1500)]
    [InlineData(0.0005f, 0)]
    [InlineData(0.0015f, 2)]
    [InlineData(0.0025f, 2)]
    [InlineData(-0.0015f, -2)]
    [InlineData(-0.0025f, -2)]
    [InlineData(1.0005f, 1000)]
    public void Floats_are_whole_thousandths(float value, int stored)
    {
        byte[] bytes = Written(w => w.WriteExFloat(value));
        Assert.Equal(stored, BitConverter.ToInt32(bytes));
        Assert.Equal(stored / 1000f, Over(bytes).ReadExFloat());
    }

    [Theory]
    [InlineData(3e6f)]
    [InlineData(-3e6f)]
    [InlineData(float.NaN)]
    public void A_float_that_does_not_fit_writes_nothing(float value)
    {
        // 3e6 times 1000 is 3e9, above the int limit of 2,147,483,647. The check must come before
        // the first byte goes out, or the stream would keep half a record.
        var stream = new MemoryStream();
        Assert.Throws<OverflowException>(() => new BinaryWriter(stream).WriteExFloat(value));
        Assert.Equal(0, stream.Length);
    }
}
