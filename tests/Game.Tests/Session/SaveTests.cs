namespace Varno.Game.Tests;

/// <summary>What this device remembers, and what must not get lost with it.</summary>
public sealed class SaveTests : EngineFixture
{
    private static VarnoPlayerLocalData Local => VarnoPlayerLocalData.Instance;

    [Theory]
    [InlineData("no cipher at all")]
    [InlineData("{\"UID\":")]
    [InlineData("{\"UID\":\"\"}")]
    [InlineData("[]")]
    public void A_save_that_can_not_be_read_costs_neither_the_account_nor_the_downloads(string damage)
    {
        string id = Local.SaveData.UID, download = Path.Combine(AppFiles.PersistentDir, "bundle");
        Assert.Equal(40, id.Length);
        File.WriteAllText(download, "far away");
        Prefs.Set("volume", 3);
        string stored = damage[0] == 'n' ? damage : AesCrypto.Encode(damage);
        Prefs.Set(VarnoPlayerLocalData.SAVE_KEY, stored);
        Prefs.Flush();
        Restart();
        Assert.Equal((id, 3, true), (Local.SaveData.UID, Prefs.GetInt("volume"), File.Exists(download)));
        Assert.Equal(stored, Prefs.GetString("SaveData.damaged"));
        Assert.Single(Said, line => line.Contains("the local save can't be read", StringComparison.Ordinal));
    }

    [Fact]
    public void Every_player_has_choices_of_their_own_and_nobody_has_none_to_keep()
    {
        SaveData save = Local.SaveData;
        save.CurrentPlayerID = "7";
        (save.LastSelectedStageID, save.LastWeaponSortKey, save.Setting.BgmVol) = (12, 3, 0.5f);
        save.HashBossSweepSelection.Add(4);
        save.DicEventStageDifficulties[1] = 9;
        save.CurrentPlayerID = "8";
        save.LastSelectedStageID = 20;
        Local.Save();
        Restart();

        save = Local.SaveData;
        Assert.Equal((20, 1, 1f), (save.LastSelectedStageID, save.LastWeaponSortKey, save.Setting.BgmVol));
        save.CurrentPlayerID = "7";
        Assert.Equal((12, 3, 0.5f, 9), (save.LastSelectedStageID, save.LastWeaponSortKey, save.Setting.BgmVol, save.DicEventStageDifficulties[1]));
        Assert.Equal([4], save.HashBossSweepSelection);
        save.CurrentPlayerID = "";
        Assert.Equal((0, false), (save.LastSelectedStageID, save.DictInGameData.ContainsKey("")));
    }

    /// <summary>A guest of two friends is the second player of both.</summary>
    [Fact]
    public void What_is_known_of_a_player_is_known_at_his_server_only()
    {
        SaveData save = Local.SaveData;
        foreach ((string server, bool isNew, int guild) in new[] { ("a", true, 0), ("b", true, 0), ("a", false, 5), ("b", false, 5) })
        {
            Publisher.Server = server;
            Assert.Equal((isNew, guild), (save.Play("2"), save.GuildID));
            save.GuildID = 5;
        }
    }

    [Fact]
    public void Whoever_logs_out_begins_as_somebody_else_and_finds_all_choices_when_he_comes_back()
    {
        SaveData old = Local.SaveData;
        (old.CurrentPlayerID, old.LastChoseServiceZoneID, old.DeviceID, old.DevicesInfo, old.LastSelectedStageID) = ("7", 1, "here", "{}", 5);
        Local.Logout();
        Restart();
        SaveData now = Local.SaveData;
        Assert.NotEqual(old.UID, now.UID);
        Assert.Equal(("here", "{}", true, ""), (now.DeviceID, now.DevicesInfo, now.IsNewAccount(), now.DisplayPlayerId()));
        now.CurrentPlayerID = "7";
        Assert.Equal(5, now.LastSelectedStageID);
    }

    [Fact]
    public void Whoever_deletes_everything_leaves_neither_ids_nor_downloads()
    {
        Publisher.AddGuest();
        string[] ids = [Local.SaveData.UID, Publisher.Accounts[0].Key, Device.Data.UniqueId];
        Restart();
        File.WriteAllText(Path.Combine(AppFiles.PersistentDir, "bundle"), "far away");
        Assert.Equal(ids[0], Local.SaveData.UID);
        Local.Clear();
        Restart();
        foreach (string file in Directory.GetFiles(Folder, "*", SearchOption.AllDirectories))
            Assert.DoesNotContain(ids.Append("far away"), File.ReadAllText(file).Contains);
        Assert.NotEqual(ids[0], Local.SaveData.UID);
    }
}
