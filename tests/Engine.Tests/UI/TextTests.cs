namespace Varno.Engine.Tests;

public class TextTests
{
    private readonly Page _page = new();

    private Text Put(string value)
    {
        var text = _page.Put<Text>(0, 0, 400, 60);
        (text.Value, text.Overflow) = (value, Overflow.Overflow);
        return text;
    }

    [Theory]
    // what outside texts may hold -> what it must be as wide as
    [InlineData("<COLOR=#FF0000>red</color>", "red")]
    [InlineData("<b>never closed", "<b>never closed</b>")]
    [InlineData("<size=9999>huge</size>", "<size=9999>huge</size>")]
    public void Marks_change_looks_and_all_else_is_text(string value, string like) => Assert.Equal(Put(like).PreferredSize, Put(value).PreferredSize);

    [Fact]
    public void Half_a_character_shows_as_a_mark() => Assert.Equal(Put("half \uFFFD a sign").PreferredSize, Put("half \uD83D a sign").PreferredSize);

    [Fact]
    public void Endless_texts_are_cut_and_keep_their_place()
    {
        Text text = Put(new string('x', 100_000));
        text.Overflow = Overflow.Wrap;
        Assert.InRange(text.PreferredSize.Y, 1000, 100_000);
        Assert.Equal(400, text.RectTransform.Rect.Width);
    }

    [Fact]
    public void A_centred_text_leaves_no_word_alone_in_its_last_line()
    {
        Text text = Put("All the words but the very last one fit here");
        (text.Overflow, text.Style) = (Overflow.Wrap, new(24));
        IReadOnlyList<Rect> Lines() => text.RangeBoxes(0, text.Value.Length);
        IReadOnlyList<Rect> left = Lines();
        text.Align = TextAlign.Center;
        IReadOnlyList<Rect> centred = Lines();
        Assert.Equal(left.Count, centred.Count);
        Assert.InRange(left[^1].Width / left[0].Width, 0, 0.5f);
        Assert.InRange(centred[^1].Width / centred[0].Width, 0.7f, 1.4f);
        Assert.All(centred, line => Assert.Equal(text.RectTransform.Rect.Center.X, line.Center.X, 6f));
    }
}
