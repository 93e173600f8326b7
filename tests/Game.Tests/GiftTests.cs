namespace Varno.Game.Tests;

/// <summary>What the server has for whoever reads: codes, and presents on its pages.</summary>
public sealed class GiftTests : ServedGame
{
    private static int Use(string code) => Ask(new GiftBagCodeUseReq { CodeKey = code }).ErrorCode;
    private static int Presents() => Ask(new RetrieveOperationDeliveryItemReq()).RewardEntities?.RewardList.Count ?? 0;

    private static string Read(string address)
    {
        using WebRequest page = Web.Get(address, 10);
        Until(() => page.IsDone);
        return System.Text.Encoding.UTF8.GetString(page.Body!);
    }

    [Fact]
    public void A_code_is_good_once_and_in_its_season()
    {
        WallClock.Set(new(2026, 12, 26, 12, 0, 0));
        Start();
        Login();
        int coppers = Player.GetCoppers();
        Assert.Contains("WARMSTOVE", Read(ServerConfig.Instance.ServerSetting!.Platform.Popup));
        Assert.Equal((0, 2, 3, 1), (Use(" warm-Stove "), Use("WARMSTOVE"), Use("LONGEVENING"), Use("")));
        Assert.True(Player.GetCoppers() > coppers);
        WallClock.Set(new(2027, 6, 1, 12, 0, 0));
        Login();
        Assert.Equal((0, 2), (Use("LONGEVENING"), Use("WARMSTOVE")));
        // The board tells the next winter's players the same one.
        WallClock.Set(new(2028, 1, 1, 12, 0, 0));
        Login();
        Assert.Equal((0, 2, 2), (Use("WARMSTOVE"), Use("WARMSTOVE"), Use("LONGEVENING")));
    }

    [Fact]
    public void Whoever_reads_of_festivals_has_a_present_for_each()
    {
        WallClock.Set(new(2026, 12, 26, 12, 0, 0));
        Start();
        Login();
        Ask<bool>(done => VarnoGameManager.Instance.RetrieveResetTime(() => done(true)));
        Assert.NotEqual(GameServerService.Instance.ServiceToken, VarnoGameManager.Instance.WebToken);
        Assert.Contains("1", Read(ServerConfig.Instance.GetEventReddotUrl()));
        Assert.Equal(0, Presents());
        Read(ServerConfig.Instance.GetEventUrl());
        Assert.Equal((2, 0), (Presents(), Presents()));
        Assert.Contains("0", Read(ServerConfig.Instance.GetEventReddotUrl()));
        // The next week's are others.
        WallClock.Set(new(2027, 1, 2, 12, 0, 0));
        Login();
        Assert.Equal(2, Presents());
    }

    [Fact]
    public void The_board_tells_of_a_feast_as_long_as_it_is_on()
    {
        WallClock.Set(new(2027, 7, 30, 12, 0, 0));
        Start();
        Login();
        Assert.Contains("Harbour Feast", Read(ServerConfig.Instance.ServerSetting!.Platform.Popup));
        // Its tasks can be fetched for another week.
        WallClock.Set(new(2027, 7, 31, 12, 0, 0));
        Assert.DoesNotContain("Harbour Feast", Read(ServerConfig.Instance.ServerSetting!.Platform.Popup));
    }
}
