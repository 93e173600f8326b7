namespace Varno.Game.Tests;

/// <summary>Where the servers are, what time it is there, and the pause.</summary>
public sealed class ServerClockTests : EngineFixture
{
    [Fact]
    public void Addresses_are_made_from_the_list_of_servers()
    {
        ServerConfig config = ServerConfig.Instance;
        SaveData save = VarnoPlayerLocalData.Instance.SaveData;
        Assert.Equal("", config.GetPreviousSelectedServerUrl());
        foreach (string root in new[] { "http://here/cdn", "http://here/cdn/" })
        {
            ServerConfig.ContentAddress = root;
            Assert.Equal("http://here/cdn/kr/kr.13.1.and.bin", config.GetBinPath());
        }

        config.ServerSetting = new()
        {
            Customer = "http://help/{0}?game={1}&zone={2}&player={3}&on={4}&at={5}&check={6}", Platform = new() { Event = "http://events/{7}" },
            Game = [new() { Zone = [new() { ID = 2, Host = "closed", Status = 3 }, new() { ID = 1, Host = "other" }] }, new() { Zone = [new() { ID = 2, Host = "open" }] }],
        };
        save.LastChoseServiceZoneID = 2;
        Assert.Equal(("open", config.ServerSetting.Customer), (config.GetPreviousSelectedServerUrl(), config.GetCustomerUrl()));
        save.CurrentPlayerID = "77";
        Assert.Matches("zone=2&player=77&on=Desktop&at=2026-12-22%2020:00:00&check=[0-9a-f]{64}$", config.GetCustomerUrl());
        Assert.Equal("", config.GetEventUrl());
        Assert.Equal("ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad", ServerConfig.GetPlatformChkCode("abc"));
    }

    [Theory]
    [InlineData(9, 0)]
    [InlineData(10, 10)]
    [InlineData(-9, 0)]
    [InlineData(-3600, -3600)]
    public void Small_differences_of_the_clocks_do_not_count(int ahead, int counted)
    {
        VarnoGameManager game = VarnoGameManager.Instance;
        game.UpdateCurrentServerTime((int)WallClock.UnixSeconds + ahead);
        Assert.Equal(WallClock.UnixSeconds + counted, game.ServerUnixTimeNowUTC);
    }

    [Theory]
    [InlineData(-36000, 0, 0)]
    [InlineData(36000, 0, 0)]
    [InlineData(100, 120, 100)]
    public void Whoever_sets_his_clock_while_he_plays_keeps_the_servers_time(int set, int underWay, int off)
    {
        VarnoGameManager game = VarnoGameManager.Instance;
        long server = WallClock.UnixSeconds;
        game.UpdateCurrentServerTime((int)server);
        WallClock.Set(WallClock.UtcNow.AddSeconds(set));
        Assert.Equal(server + set, game.ServerUnixTimeNowUTC);
        // An answer that has taken long tells an old time, and nobody has set anything.
        game.KeepInStep((int)server, game.ServerUnixTimeNowUTC - underWay);
        Assert.Equal(server + off, game.ServerUnixTimeNowUTC);
    }

    [Fact]
    public void Only_the_last_pause_that_was_asked_for_comes_into_force()
    {
        VarnoGameManager game = VarnoGameManager.Instance;
        Frames();
        game.IsGamePause = true;
        Frames(2);
        Assert.Equal((false, true), (game.IsGamePause, game.bLastGamePause));
        game.IsGamePause = false;
        Frames(5);
        Assert.False(game.IsGamePause || UpdateManager.Instance.Pause);
        game.IsGamePause = true;
        Frames(3);
        Assert.True(game.IsGamePause && UpdateManager.Instance.Pause && GameLogicUpdateManager.Instance.isPause);
    }
}
