namespace Varno.Game.Tests;

public class UtilityTests
{
    [Fact]
    public void A_dictionary_fills_in_what_is_missing()
    {
        var lists = new Dictionary<int, List<int>>();
        Assert.Same(lists.Value(1), lists.Value(1));
    }

    [Theory]
    [InlineData("zh-TW", Language.ChineseTraditional)]
    [InlineData("zh-HK", Language.ChineseTraditional)]
    [InlineData("zh-Hant-MO", Language.ChineseTraditional)]
    [InlineData("zh-CN", Language.ChineseSimplified)]
    [InlineData("zh", Language.ChineseSimplified)]
    [InlineData("de-AT", Language.GER)]
    [InlineData("xx", Language.English)]
    public void The_game_speaks_the_systems_language_if_it_can(string system, Language language) => Assert.Equal(language, LocalizationManager.LanguageOf(system));

    [Fact]
    public void Lists_are_walked_while_they_grow_and_searched_for_any_type()
    {
        List<int> list = [5, 6];
        var seen = new List<(int, int)>();
        list.ForEach((item, i) => { seen.Add((item, i)); if (i == 0) list.Add(7); });
        Assert.Equal([(5, 0), (6, 1), (7, 2)], seen);

        Assert.True(list.TryGetValue(n => n > 5, out int found));
        Assert.Equal(6, found);
        Assert.False(list.TryGetValue(n => n > 50, out int _));
        Assert.False(new List<string> { null! }.TryGetValue(s => s is null, out _));
    }

    [Theory]
    [InlineData("PVP[1234]", false, false, "1234")]
    [InlineData("a]PVP[ 12 ]b", true, true, "PVP[ 12 ]")]
    [InlineData("PVE[1234]", true, true, "")]
    [InlineData("PVP[1234", false, false, "")]
    public void A_text_is_cut_between_tags(string source, bool withBegin, bool withEnd, string expected) =>
        Assert.Equal(expected, TemUtility.GetSubString("PVP[", "]", source, withBegin, withEnd));

    [Fact]
    public void Empty_table_texts_and_loose_rolls()
    {
        Assert.All([null, "", "  ", "null", "NULL"], text => Assert.True(text.IsNullString()));
        Assert.False("nul".IsNullString());
        Assert.Equal((3, int.MaxValue), (TemUtility.Random(3, 3), TemUtility.Random(int.MaxValue, int.MaxValue)));
    }

    [Fact]
    public void Dates_are_shown_as_the_language_writes_them()
    {
        var date = new DateTime(2020, 3, 4, 15, 6, 0);
        Assert.Equal("2020/3/4 15:06", date.ToFullDateString(Language.ChineseSimplified));
        Assert.Equal("04.03.2020 15:06", date.ToFullDateString(Language.GER));
        Assert.Equal("04/03/2020", date.ToDayString(Language.French));
        Assert.Equal("3/4/2020 3:06 PM", date.ToFullDateString(Language.English));
        Assert.Equal("2020/03/04 15:06", date.ToFullDateString(Language.Japanese));
        Assert.Equal("4/3/2563 15:06", date.ToFullDateString(Language.Thai));
        Assert.Equal("2020/3/4 下午 3:06", date.ToFullDateString(Language.ChineseTraditional));
    }

    [Fact]
    public void Server_seconds_become_local_dates()
    {
        DateTime zero = DateTimeHelper.FromEpochLocalTime(0);
        Assert.Equal(DateTime.UnixEpoch.ToLocalTime(), zero);
        Assert.Equal([1000, 1001, -1001], new[] { 1.0004, 1.0005, -1.0005 }.Select(s => (DateTimeHelper.FromEpochLocalTime(s) - zero).TotalMilliseconds));
    }
}
