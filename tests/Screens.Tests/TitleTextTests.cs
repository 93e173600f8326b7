using Varno.Screens.Account;
using Varno.Screens.Stories;
using Varno.Screens.Title;

namespace Varno.Screens.Tests;

public class TitleTextTests
{
    [Theory]
    [InlineData("one two three", Language.English, 7, "one two|three")]
    [InlineData("one two\nthree", Language.English, 99, "one two|three")]
    [InlineData("unbreakable is long", Language.GER, 7, "unbreakable|is long")]
    [InlineData("月が割れました", Language.Japanese, 3, "月が割|れまし|た")]
    [InlineData("ま\u2060ず次\u2060の「茶」。", Language.Japanese, 4, "まず次の|「茶」。")]
    [InlineData("a👩‍🔧b", Language.Japanese, 2, "a|👩‍🔧|b")]
    [InlineData("달이 갈\u2060라졌어요", Language.KOR, 6, "달이|갈라졌어요")]
    [InlineData("", Language.Thai, 5, "")]
    public void Stories_break_as_each_language_does(string text, Language language, float width, string lines) =>
        Assert.Equal(lines.Split('|'), DialogLines.Break(text, language, width, part => part.Length));

    [Theory]
    [InlineData("Mirela", "Mirela")]
    [InlineData("하루 ごはん", "하루 ごはん")]
    [InlineData("<b>🙂A©—b", "bAb")]
    [InlineData("0123456789abc", "0123456789")]
    [InlineData("\u3164Um\u00adi\ufe0f", "Umi")]             // what nobody sees
    public void Names_take_letters_and_no_more_than_fit(string typed, string kept)
    {
        Func<string, int, char, char> rule = TypingRules.Name(10);
        string end = "", start = "";
        foreach (char c in typed)
            if (rule(end, end.Length, c) != '\0') end += c;
        foreach (char c in typed.Reverse())                        // typing before the rest gets no more in
            if (rule(start, 0, c) != '\0') start = c + start;
        Assert.Equal(kept, end);
        Assert.Equal(kept.Length, start.Length);
    }

    [Theory]
    [InlineData("<html><head><title>x</title></head><body><h1>News</h1>\n<p>All   is\nwell.</p><script>alert('<p>')</script></body></html>", "<size=40><b>News</b></size>\n\nAll is well.")]
    [InlineData("a<br>b<ul><li>one</li><li>two &amp; <b>three</b></li></ul>", "a\nb\n• one\n• two & <b>three</b>")]
    [InlineData("&lt;size=400&gt;big", "‹size=400›big")]
    [InlineData("no page at all", "no page at all")]
    [InlineData("", "")]
    public void A_page_becomes_a_text(string page, string text) => Assert.Equal(text, PageText.Of(page));

    [Theory]
    [InlineData("<head><title>News &amp; more</title></head><h1>News &amp; more</h1><p>All is well.", "News & more", "All is well.")]
    [InlineData("<head><title>News</title></head><h1>Today</h1>", "News", "<size=40><b>Today</b></size>")]
    [InlineData("no title", "", "no title")]
    public void What_the_title_says_is_not_said_again(string page, string title, string text) => Assert.Equal((title, text), PageText.WithTitle(page));
}
