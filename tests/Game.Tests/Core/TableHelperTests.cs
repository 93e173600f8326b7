using System.Globalization;

namespace Varno.Game.Tests;

public class TableHelperTests : Workshop
{
    [Fact]
    public void Skills_come_in_the_order_of_their_columns()
    {
        foreach (int id in new[] { 101, 102 }) Data.SKILL_TABLE_DICT[id] = new() { n_ID = id };
        var mob = new MOB_TABLE { n_SKILL_2 = 102, n_SKILL_3 = 5, n_SKILL_4 = 101, n_SKILL_12 = 102 };
        Assert.Equal([102, 101, 102], Tables.GetEnemyAllSkillData(mob).Select(s => s.n_ID));
        Data.FS_TABLE_DICT[1] = new() { n_FS_ID = 6, n_LV = 2, n_SKILL_0 = 101, n_SKILL_5 = 102 };
        Assert.Equal([101, 102, null], new[] { 0, 5, 6 }.Select(star => Tables.getFS_SkillTable(6, 2, star)?.n_ID));
    }

    [Fact]
    public void Lists_belong_to_whoever_asked()
    {
        foreach ((int id, int type) in new[] { (1, 1), (2, 2), (3, 1) }) Data.STAGE_TABLE_DICT[id] = new() { n_ID = id, n_TYPE = type, n_MAIN = 10 * type };
        List<STAGE_TABLE> story = Tables.GetListStageByType(StageType.Scenario);
        story.RemoveAt(0);
        Assert.Equal([2], Tables.GetListStageByMain(20).Select(s => s.n_ID));
        Assert.Equal([3], story.Select(s => s.n_ID));
        Assert.Equal([1, 3], Tables.GetListStageByType(StageType.Scenario).Select(s => s.n_ID));
    }

    [Fact]
    public void Texts_of_the_tables_are_read()
    {
        Assert.Equal([1.5f, -2], Tables.GetCharacterTableExtraSize("1.5,-2"));
        Assert.Throws<FormatException>(() => Tables.GetCharacterTableExtraSize("1.5,x"));
        Assert.Equal([1.5f, -2], Tables.GetCharacterTableExtraSize("1.5,-2"));
        Assert.Equal("sheet|cue|", string.Join('|', Tables.ParseSE("sheet,cue")));
        Assert.Equal("a|b|c", string.Join('|', Tables.ParseSE("a,b,c,d")));
        Assert.Equal("||", string.Join('|', Tables.ParseSE("null")));
        Assert.Equal("ui_iconsource_card_ball_s_green", Tables.GetCardTypeAssetName(8));
        Assert.False(Tables.IsOpeningDate("2021-3-1 08:00:00", "2021-03-02 08:00:00", 1614556800));
        Assert.Equal((true, false), (Tables.IsTimeAfterDate("null", 0), Tables.IsTimeAfterDate("soon", 0)));
    }

    [Fact]
    public void Cards_stay_below_their_player()
    {
        Assert.Equal((6, 3), (Tables.GetCardRank(950), Tables.GetCardExpTable(250).n_ID));
        Assert.Equal((10, 10), (Tables.GetChipExpTable(99999).n_ID, Tables.GetExpMaxLevel()));
    }

    [Fact]
    public void The_servers_rows_replace_those_of_the_tables()
    {
        Data.ITEM_TABLE_DICT[1] = new() { n_ID = 1, n_MAX = 5, n_DNA_CONVERT = 9 };
        Data.ITEM_TABLE_DICT[2] = new() { n_ID = 2, n_MAX = 6 };
        Net.dicItemEx[1] = new() { netItemExInfo = new() { n_ID = 1, n_MAX = 50, f_VALUE_X = 3 } };
        Assert.Equal((50, 6, 0), (Tables.GetItemMax(1), Tables.GetItemMax(2), Tables.GetItemMax(3)));
        Assert.True(Tables.GetItem(1, out ITEM_TABLE? item));
        Assert.Equal((3f, 0), (item.f_VALUE_X, item.n_DNA_CONVERT));

        foreach ((int id, int region) in new[] { (1, 1), (2, 2) })
            Data.EVENT_TABLE_DICT[id] = new() { n_ID = id, n_TYPE = (int)EventType.EVENT_BONUS, n_TYPE_X = 10 + id, n_AREA_VERSION = region };
        Assert.Equal([true, false, false], new[] { (StageType)11, (StageType)12, StageType.None }.Select(Tables.IsAnyEventBonusByType));
    }

    /// <summary>Where clocks change twice a year, and where they differ by half an hour.</summary>
    [Theory]
    [InlineData("Europe/Berlin", "2026-07-01 14:00", "2026-12-01 13:00")]
    [InlineData("Europe/London", "2026-07-01 13:00", "2026-12-01 12:00")]
    [InlineData("Asia/Kolkata", "2026-07-01 17:30", "2026-12-01 17:30")]
    [InlineData("America/St_Johns", "2026-07-01 09:30", "2026-12-01 08:30")]
    public void Dates_are_those_of_the_clock_on_the_wall(string zone, string summer, string winter)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "the time zone is the machine's");
        string? before = Environment.GetEnvironmentVariable("TZ");
        try
        {
            SetZone(zone);
            foreach ((string noon, string shown) in new[] { ("2026-07-01 20:00:00", summer), ("2026-12-01 20:00:00", winter) })
            {
                // The tables' clock is 8 hours ahead.
                Assert.Equal(shown + ":00", Tables.ServerDateToLocalDate(noon));
                Assert.Equal(shown, DateTimeHelper.FromEpochLocalTime(Tables.ServerDateToUTC(noon)).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture));
            }
        }
        finally { SetZone(before); }
    }

    internal static void SetZone(string? name)
    {
        Environment.SetEnvironmentVariable("TZ", name);
        TimeZoneInfo.ClearCachedData();
    }
}
