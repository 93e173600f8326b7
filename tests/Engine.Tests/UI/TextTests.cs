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

    [Theory]
    [InlineData(TextAlign.Center, "All the words but the very last one fit here", 0.7f)]
    [InlineData(TextAlign.Left, "All the words but the very last one fit in", 0.25f)]
    [InlineData(TextAlign.Center, "さいごのもじがひとりぼっちになりません", 0.7f)]
    public void No_word_stands_alone_in_the_last_line(TextAlign align, string value, float least)
    {
        Text text = Put(value);
        (text.Overflow, text.Style, text.Align, text.IsTyped) = (Overflow.Wrap, new(24), align, true);
        IReadOnlyList<Rect> Lines() => text.RangeBoxes(0, value.Length);
        IReadOnlyList<Rect> typed = Lines();
        text.IsTyped = false;
        IReadOnlyList<Rect> shown = Lines();
        Assert.Equal(typed.Count, shown.Count);
        Assert.InRange(typed[^1].Width / typed[0].Width, 0, least * 0.8f);
        Assert.InRange(shown[^1].Width / shown[0].Width, least, 1.4f);
        if (align == TextAlign.Center) Assert.All(shown, line => Assert.Equal(text.RectTransform.Rect.Center.X, line.Center.X, 6f));
    }

    [Fact]
    public void Nor_does_a_long_one_in_any_paragraph()
    {
        Text text = Put("Everything for somebody in a workshop\nNothing for everybody in a workshop");
        (text.Overflow, text.Style) = (Overflow.Wrap, new(24));
        Assert.All([text.Value.IndexOf('\n'), text.Value.Length], end => Assert.Single(text.RangeBoxes(end - "a workshop".Length, "a workshop".Length)));
    }

    [Theory]
    [InlineData("The oven is hot. Open it all the same?", 16)]
    [InlineData("Oh. The oven is hot, open it all the same?", 21)]            // a word would stand alone
    [InlineData("かまどは熱いですよ。それでも開けてみますか？", 10)]
    public void Two_centred_lines_part_between_sentences(string value, int first)
    {
        Text text = Put(value);
        (text.Overflow, text.Style, text.Align) = (Overflow.Wrap, new(24), TextAlign.Center);
        Assert.Equal(2, text.RangeBoxes(0, value.Length).Count);
        Assert.Single(text.RangeBoxes(0, first));
        Assert.Equal(2, text.RangeBoxes(0, first + 2).Count);
    }

    [Theory]
    [InlineData(60, 2, 0.75f)]
    [InlineData(40, 1, 0)]                                 // dots
    public void What_is_too_long_for_a_line_takes_two_where_they_fit(float height, int lines, float fits)
    {
        Text text = _page.Put<Text>(0, 0, 220, height);
        (text.Value, text.Overflow, text.Align, text.Style) = ("Too long for a single line", Overflow.Shrink, TextAlign.Center, new(28));
        IReadOnlyList<Rect> boxes = text.RangeBoxes(0, text.Value.Length);
        Assert.Equal((lines, fits), (boxes.Count, text.Fits));
        Assert.All(boxes, line => Assert.InRange(line.Center.X, -8, 8));
    }

    [Fact]
    public void A_text_that_takes_the_best_size_tears_no_word()
    {
        Text text = _page.Put<Text>(0, 0, 150, 80);
        (text.Value, text.Overflow, text.BestFit, text.MaxSize, text.Style) = ("Suppenkanone", Overflow.Wrap, true, 28, new(28));
        Assert.Single(text.RangeBoxes(0, text.Value.Length));
        Assert.InRange(text.Fits, 0.75f, 1);
        // Joiners keep a Japanese word whole, and its comma.
        string name = string.Join('\u2060', "ヴァーミル".AsEnumerable()) + "、";
        text.Value = name + "呼び鈴";
        Assert.Single(text.RangeBoxes(0, name.Length));
        Assert.Equal(2, text.RangeBoxes(0, text.Value.Length).Count);
        // Where a word just fits by its length, its letters may still need a little more.
        for (int width = 120; width < 200; width++)
        {
            text.RectTransform.SizeDelta = new(width, 80);
            text.Value = "เกลือกับพริกไทย";
            Assert.Single(text.RangeBoxes(0, text.Value.Length));
        }
    }

    /// <summary>Thai ends its lines at spaces only, seen or not, Japanese never before a full stop or within a word that joiners keep whole.</summary>
    [Theory]
    [InlineData("ผ่านในเวลาไม่ถึง 210 วิ", 17)]
    [InlineData("กิลด์ต้องการพลังรบ\u200Bมากกว่านี้", 19)]
    [InlineData("ここは燃\u2060え\u2060て\u2060い\u2060ま\u2060せ\u2060ん。", 3)]
    public void A_text_shrinks_before_its_lines_tear_a_word(string value, int end)
    {
        Text text = _page.Put<Text>(0, 0, 170, 100);
        (text.Value, text.Overflow, text.Align, text.Style) = (value, Overflow.Wrap, TextAlign.Center, new(24));
        Assert.Equal(2, text.RangeBoxes(0, value.Length).Count);
        Assert.Single(text.RangeBoxes(0, end));
        Assert.Single(text.RangeBoxes(end, value.Length - end));
        Assert.InRange(text.Fits, 0.75f, 1);
    }

    [Fact]
    public void No_line_begins_with_the_dot_between_two_things()
    {
        Text text = _page.Put<Text>(0, 0, 0, 100);
        (text.Value, text.Overflow, text.Style) = ("Paper Knife · Moon Ladle", Overflow.Wrap, new(24));
        for (int width = 130; width < 200; width++)
        {
            text.RectTransform.SizeDelta = new(width, 100);
            Assert.Single(text.RangeBoxes("Paper Knif".Length, "e ·".Length));
        }
    }

    [Fact]
    public void What_a_player_writes_keeps_its_size_and_breaks()
    {
        Text text = _page.Put<Text>(0, 0, 170, 100);
        (text.Value, text.Overflow, text.Rich, text.Style) = (new('x', 16), Overflow.Wrap, false, new(24));
        Assert.Equal((1, 2), (text.Fits, text.RangeBoxes(0, 16).Count));
    }

    /// <summary>Also before a line's end, which other fonts draw than the letters before it.</summary>
    [Theory]
    [InlineData("ja", "下から順に。\n上は熱い")]
    [InlineData("th", "ผ่านทีละชั้น\nชั้นบนร้อน")]
    public void All_lines_are_equally_high(string language, string value)
    {
        TextFonts.Language = language;
        Text text = Put(value);
        text.Style = new(30);
        IReadOnlyList<Rect> lines = text.RangeBoxes(0, value.Length);
        Assert.Equal(2, lines.Count);
        Assert.Equal(lines[1].Height, lines[0].Height, 1f);
    }

    /// <summary>Japanese and Chinese write many words with the same characters, and draw them differently.</summary>
    [Fact]
    public void Another_language_paints_the_same_words_anew()
    {
        var word = (default(TextLayout.Key) with { Text = "港口，直" }, 1f, 0f);
        TextFonts.Language = "zh-Hans";
        UiAtlas.Add(word, 10, 10, static _ => { });
        Assert.True(UiAtlas.TryFind(word, out _));
        TextFonts.Language = "zh-Hant";
        Assert.False(UiAtlas.TryFind(word, out _));
    }

    /// <summary>As in the rows of a list that scrolls.</summary>
    [Fact]
    public void Words_that_come_again_allocate_nothing()
    {
        string[] names = ["Flying Dumpling", "Woodpecker", "Salt and Pepper"];
        RectTransform row = Page.Box("row", _page.Canvas, 0, 0, 400, 80);
        row.SceneObject.Add<RowLayout>();
        Text name = _page.Put<Text>(0, 0, 150, 80, row), number = _page.Put<Text>(0, 0, 100, 80, row);
        (name.Overflow, name.BestFit, name.MaxSize, name.Align) = (Overflow.Wrap, true, 28, TextAlign.Center);
        Turn(30);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Turn(30);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Turn(int times)
        {
            for (int i = 0; i < times; i++)
            {
                (name.Value, number.Value) = (names[i % names.Length], names[(i + 1) % names.Length]);
                Page.Frame();
                UiSystem.Walk();
            }
        }
    }

    /// <summary>Licences are as long as that in a large window: the game stood still while it painted the atlas over and over.</summary>
    [Fact]
    public void Of_a_text_longer_than_the_atlas_only_what_is_seen_is_painted()
    {
        const int Height = 26000, Lines = 320;
        Text text = _page.Put<Text>(0, 1080 - Height, 1900, Height);
        (text.Style, text.Anchor, text.Overflow) = (new(60), TextAnchor.Top, Overflow.Wrap);
        text.Value = string.Join('\n', Enumerable.Repeat("Whoever copies this cup copies its crack, and the gold.", Lines));
        int before = UiAtlas.Generation;
        UiSystem.Walk();
        int first = text.Shape.Count;
        text.RectTransform.AnchoredPosition += new Vector2(0, Height / 2);
        UiSystem.Walk();
        Assert.Equal(before, UiAtlas.Generation);
        Assert.InRange(first, 4, 12);
        Assert.InRange(text.Shape.Count, 4, 16);
    }

    /// <summary>Letters and terms of use lost the ends of their lines there.</summary>
    [Fact]
    public void Lines_across_a_very_large_screen_keep_their_end()
    {
        Screen.SetSize(3840, 2160);
        Text text = Put("Whoever copies this cup copies its crack, and the gold in it, and whatever was in the cup before, and pays for the soup.");
        text.Style = new(28);
        UiSystem.Walk();
        float width = text.Shape.Corners.Take(text.Shape.Count).Max(c => c.Position.X) - text.Shape.Corners.Take(text.Shape.Count).Min(c => c.Position.X);
        Assert.InRange(text.PreferredSize.X, 1200, 1800);
        Assert.True(width >= text.PreferredSize.X);
    }
}
