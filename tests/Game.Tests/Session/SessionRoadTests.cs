namespace Varno.Game.Tests;

/// <summary>What the start-up sets going, and what works by itself from then on.</summary>
public sealed class SessionRoadTests : ServedGame
{
    [Fact]
    public void A_player_who_leaves_is_reminded_of_full_energy_until_coming_back()
    {
        Start();
        Login();
        PlayerHelper player = PlayerHelper.Instance;
        Me.ActionPoint = player.GetStaminaLimit() - 5;
        Me.ActionPointTimer = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        Leave(true);
        (string _, string text, DateTime at) = Assert.Single(Notifications.Scheduled);
        Assert.Equal(LocalizationManager.Instance.GetStr("MESSAGE_PUSH_AP"), text);
        Assert.Equal(5 * VarnoConst.AP_RECOVER_TIME, (at - WallClock.Now).TotalMinutes, 0.1);
        Leave(false);
        Assert.Empty(Notifications.Scheduled);

        VarnoPlayerLocalData.Instance.SaveData.Setting.SettingNotify.AP = false;
        Leave(true);
        Assert.Empty(Notifications.Scheduled);

        static void Leave(bool away)
        {
            AppEvents.Pause(away);
            Frames();
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_content_server_of_a_shop_goes_before_the_usual_one(bool named)
    {
        StartServers();
        Boot();
        Publisher.ChannelId = "shop";
        if (named) (Publisher.ContentAddress, ServerConfig.ContentAddress) = (ServerConfig.ContentAddress + "/", "http://127.0.0.1:9");
        UntilTitle();
        Assert.Equal(named ? 0 : 4, Said.Count(line => line.Contains("names no content server", StringComparison.Ordinal)));
    }

    [Fact]
    public void The_time_left_is_told_in_the_largest_unit()
    {
        Start();
        static string Of(string key) => LocalizationManager.Instance.GetStr(key);
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        foreach ((long left, int count, string unit) in new[] { (86401L, 1, "TIME_DAY"), (86400, 24, "TIME_HOUR"), (3600, 60, "TIME_MINUTE"), (61, 1, "TIME_MINUTE") })
            Assert.Contains(count + Of(unit), VarnoGameUtility.GetRemainTimeText(now + left));
        foreach (long left in new[] { 60, 1, 0, -500 }) Assert.Equal(Of("TIME_LESS_THAN_MINUTE"), VarnoGameUtility.GetRemainTimeText(now + left));
        Assert.Equal(("", false), (VarnoGameUtility.GetRemainTimeText(now, now, out bool remain), remain));
        Assert.Equal($"61{Of("TIME_MINUTE")}1{Of("TIME_SECOND")}", VarnoGameUtility.GetRemainTimeTextDetail(3661, false, true));
    }
}
