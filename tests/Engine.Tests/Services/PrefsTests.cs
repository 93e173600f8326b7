namespace Varno.Engine.Tests;

public class PrefsTests : EngineFixture
{
    private string Stored => Path.Combine(Folder, "preferences.json");

    [Fact]
    public void Values_survive_a_restart_and_a_damaged_file_costs_no_more_than_the_last_session()
    {
        Prefs.Set("name", "Mirela\n\"ü\"");
        Prefs.Set("volume", 0.3f);
        Frames();
        Restart();
        Assert.Equal(("Mirela\n\"ü\"", 0.3f, 7), (Prefs.GetString("name"), Prefs.GetFloat("volume"), Prefs.GetInt("name", 7)));
        Prefs.Set("today", 1);
        Prefs.Flush();

        foreach (string damage in new[] { "", "{\"name\":", "[]", "null" })
        {
            File.WriteAllText(Stored, damage);
            Said.Clear();
            Restart();
            Assert.Equal(("Mirela\n\"ü\"", false), (Prefs.GetString("name"), Prefs.Has("today")));
            Assert.Equal(damage, File.ReadAllText(Stored + ".damaged"));
            Assert.Single(Said);
            Frames();
            Restart();
            Assert.Equal(0.3f, Prefs.GetFloat("volume"));
        }
    }

    [Fact]
    public void No_damage_costs_the_account_until_the_player_deletes_everything()
    {
        Publisher.AddGuest();
        string guest = Publisher.Accounts[0].Key;
        Prefs.Set("name", "Mirela");
        Frames();
        foreach (string file in new[] { Stored, Stored + ".last" }) File.WriteAllText(file, "{\"PublisherAccounts\":null,\"na");
        Restart();
        Assert.Equal((guest, ""), (Publisher.Accounts[0].Key, Prefs.GetString("name")));
        Assert.Single(Said);
        Assert.All([Stored, Stored + ".last"], file => Assert.Contains("null", File.ReadAllText(file + ".damaged")));

        File.WriteAllText(Stored, "{\"PublisherAccounts\":null,\"name\":null,\"volume\":\"3\"}");
        Restart();
        Assert.Equal((guest, "", false, 3), (Publisher.Accounts[0].Key, Prefs.GetString("name"), Prefs.Has("name"), Prefs.GetInt("volume")));

        Prefs.DeleteAll();
        Restart();
        Assert.Empty(Publisher.Accounts);
    }

    /// <summary>Games before knew one guest, whose key had a file of its own.</summary>
    [Fact]
    public void Whoever_played_before_there_was_a_list_is_its_first()
    {
        const string Old = "0123456789abcdef01234567";
        Directory.CreateDirectory(Folder);
        File.WriteAllText(Path.Combine(Folder, "PublisherGuest.once"), Old);
        Restart();
        Assert.Equal(Old, Publisher.Accounts[0].Key);
        // That key was the same everywhere. What becomes of it at one server is nothing to the others.
        foreach (string server in new[] { "here", "there" })
        {
            Publisher.Server = server;
            Assert.Equal(Old, Assert.Single(Publisher.Accounts).Key);
        }
        Publisher.Forget(Publisher.Accounts[0]);
        Restart();
        Publisher.Server = "there";
        Assert.Empty(Publisher.Accounts);
        Publisher.Server = "here";
        Publisher.AddGuest();
        Assert.Equal(Old, Publisher.Accounts[1].Key);
    }

    [Fact]
    public void Nobody_else_on_the_machine_can_read_the_secret_that_logs_the_player_in()
    {
        if (OperatingSystem.IsWindows()) return;                    // there a player's folder is closed to others
        Assert.Equal(32, Device.Data.UniqueId.Length);
        Frames();
        Restart();
        Assert.True(Prefs.Has("DeviceId"));
        foreach (string file in new[] { Stored, Stored + ".last" }) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void Only_a_game_that_runs_keeps_others_from_its_profile()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "nothing there is there and can't be written");
        File.CreateSymbolicLink(Path.Combine(AppFiles.ProfileDir, "in-use"), "/proc/self/exe");
        Assert.ThrowsAny<IOException>(AppFiles.Claim);
    }

    [Fact]
    public void A_slider_is_not_written_in_every_frame_but_its_end_is()
    {
        for (int i = 0; i < 30; i++)
        {
            Prefs.Set("volume", i);
            Frames();
        }
        Assert.Contains("\"0\"", File.ReadAllText(Stored));
        Frames(60);
        Assert.Contains("\"29\"", File.ReadAllText(Stored));
    }

    [Fact]
    public void A_full_disk_is_told_once_and_the_value_is_kept_when_there_is_room()
    {
        Prefs.Set("name", "old");
        Prefs.Flush();
        File.CreateSymbolicLink($"{Stored}.{Environment.ProcessId}.new", "/dev/full");
        Prefs.Set("name", "new");
        Frames(200);
        Assert.Contains("old", File.ReadAllText(Stored));
        Assert.Contains("can't be written", Assert.Single(Said));
        Assert.Equal("new", Prefs.GetString("name"));
        Frames(300);
        Assert.Contains("new", File.ReadAllText(Stored));
    }
}
