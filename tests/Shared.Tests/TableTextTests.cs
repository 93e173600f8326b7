namespace Varno.Shared.Tests;

public class TableTextTests
{
    private const long Midnight = 1614556800;

    [Fact]
    public void Dates_are_of_the_servers_clock()
    {
        Assert.Equal(Midnight, TableTexts.UnixTime("2021-03-01 08:00:00", 8));
        Assert.Equal(Midnight, TableTexts.UnixTime("2021-03-01 8:00:00", 8));
        Assert.Equal(Midnight, TableTexts.UnixTime("2021-02-28 19:00:00", -5));
        foreach (string wrong in new[] { "2021-3-1 08:00:00", " 2021-03-01 08:00:00", "" }) Assert.Throws<FormatException>(() => TableTexts.Date(wrong));
    }

    [Theory]
    [InlineData("2021-03-01 08:00:00", "2021-03-01 09:00:00", true, true, false)]
    [InlineData("null", "2021-03-01 09:00:00", true, true, true)]
    [InlineData("2021-03-01 08:00:00", "", true, true, true)]
    [InlineData("2021-03-01 08:00:01", "2021-03-01 09:00:00", false, true, false)]
    public void Periods_open_with_their_first_second(string begin, string end, bool atFirst, bool beforeLast, bool atLast) =>
        Assert.Equal((atFirst, beforeLast, atLast),
            (TableTexts.IsOpen(begin, end, Midnight, 8), TableTexts.IsOpen(begin, end, Midnight + 3599, 8), TableTexts.IsOpen(begin, end, Midnight + 3600, 8)));

    [Fact]
    public void Rows_are_found_by_other_columns_also_after_a_reload()
    {
        var index = new RowIndex<int, SKIN_TABLE>(r => r.n_MAINID);
        var table = new Dictionary<int, SKIN_TABLE> { [9] = new() { n_ID = 9, n_MAINID = 1 }, [2] = new() { n_ID = 2, n_MAINID = 1 } };
        Assert.Equal([9, 2], index.All(table, 1).Select(r => r.n_ID));
        Assert.Null(index.First(table, 5));
        table = new() { [3] = new() { n_ID = 3, n_MAINID = 5 }, [4] = new() { n_ID = 4, n_MAINID = 5 } };
        Assert.Equal(3, index.First(table, 5)?.n_ID);
        Assert.Empty(index.All(table, 1));
    }
}
