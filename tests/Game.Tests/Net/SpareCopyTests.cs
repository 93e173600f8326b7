using Microsoft.Data.Sqlite;
using Varno.LocalServer;

namespace Varno.Game.Tests;

/// <summary>What becomes of the players when their database is harmed.</summary>
public sealed class SpareCopyTests : EngineFixture
{
    private string State => Path.Combine(Folder, "server");
    private string Database => Path.Combine(State, "players.db");

    private static readonly Dictionary<string, Action<string>> Harms = new()
    {
        ["empty"] = file => File.WriteAllBytes(file, []),
        ["other"] = file => File.WriteAllText(file, "no database at all, but long enough to be looked at"),
        ["cut"] = file => File.WriteAllBytes(file, File.ReadAllBytes(file)[..5000]),
        ["letters"] = file =>
        {
            byte[] bytes = File.ReadAllBytes(file);
            bytes.AsSpan(bytes.AsSpan().IndexOf("{\"Id\""u8), 200).Clear();
            File.WriteAllBytes(file, bytes);
        },
        ["gone"] = File.Delete,
        ["row"] = file => Change(file, """UPDATE players SET state = json_set(state, '$.Items', json('[1]'))"""),
        ["table"] = file => Change(file, "ALTER TABLE players RENAME COLUMN state TO other"),
        ["folder"] = file =>
        {
            File.Delete(file);
            Directory.CreateDirectory(file);
        },
    };

    private async Task<Servers> Open()
    {
        Servers servers = await Servers.Start(Path.Combine(BuiltAssets.Folder, "content"), State);
        using var web = new HttpClient();
        ServerConfig.Instance.ServerSetting = JsonHelper.Deserialize<GameServerInfo>(AesCrypto.Decode(await web.GetStringAsync(servers.Address + "/list")));
        return servers;
    }

    /// <summary>The player's name after another start of the servers, and after a change if one is wanted.</summary>
    private async Task<string> Name(string? rename = null)
    {
        await using Servers servers = await Open();
        using BareClient client = await BareClient.LogIn("somebody");
        await client.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = "Umi" });
        if (rename is not null) await client.Ask<ChangeNicknameRes>(2, new ChangeNicknameReq { Nickname = rename });
        return (await client.Ask<RetrievePlayerInfoRes>(3, new RetrievePlayerInfoReq())).Answer!.PlayerInfo!.Nickname;
    }

    /// <summary>Whoever looks into the database while a game runs would otherwise end its log, and with it all that is played from then on.</summary>
    [Fact]
    public async Task The_open_database_stays_locked_for_other_programs()
    {
        if (!OperatingSystem.IsLinux()) return;
        await using Servers servers = await Open();
        using var stat = System.Diagnostics.Process.Start(new System.Diagnostics.ProcessStartInfo("stat", ["-c", "%i", Database]) { RedirectStandardOutput = true })!;
        string inode = (await stat.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken)).Trim();
        Assert.Contains($":{inode} ", await File.ReadAllTextAsync("/proc/locks", TestContext.Current.CancellationToken), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("empty")]
    [InlineData("other")]
    [InlineData("cut")]
    [InlineData("letters")]
    [InlineData("gone")]
    [InlineData("row")]
    [InlineData("table")]
    [InlineData("folder")]
    public async Task A_harmed_database_costs_no_more_than_the_last_session(string harm)
    {
        await Name("Ash");
        await Name();
        Harms[harm](Database);
        Assert.Equal("Ash", await Name());
        if (harm != "gone") Assert.True(Path.Exists(Database + (harm == "folder" ? ".folder" : ".damaged")));
        // Without any copy the game begins anew; it doesn't refuse to start.
        foreach (string file in Directory.GetFiles(State)) File.WriteAllText(file, "damaged");
        Assert.Equal("Umi", await Name());
    }

    [Theory]
    [InlineData("UPDATE players SET state = json_set(state, '$.Items', json('[1]')) WHERE id = 1")]
    [InlineData("UPDATE players SET state = substr(state, 1, 500) WHERE id = 1; INSERT INTO players (account, state) VALUES ('third', '{')")]
    [InlineData("UPDATE guilds SET state = '{' WHERE id = 1")]
    public async Task Only_what_is_damaged_goes_back_to_the_last_start(string harm)
    {
        await Name("Ash");
        await Name("Oak");
        await using (Servers servers = await Open())
        {
            using BareClient other = await BareClient.LogIn("other");
            await other.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = "Elm" });
        }
        Sql(harm);
        Assert.Equal("Oak", await Name());
        await using Servers again = await Open();
        using BareClient unharmed = await BareClient.LogIn("other");
        Assert.Equal("Elm", (await unharmed.Ask<RetrievePlayerInfoRes>(1, new RetrievePlayerInfoReq())).Answer!.PlayerInfo?.Nickname);
        Assert.True((await unharmed.Ask<GuildSearchGuildRes>(2, new GuildSearchGuildReq())).Answer!.TotalCount > 1);
    }

    /// <summary>Otherwise the old game could take back what was taken along, and passwords that were changed would count again.</summary>
    [Fact]
    public async Task No_copy_brings_an_old_key_back()
    {
        await Name("Ash");
        string key;
        await using (Servers servers = await Open())
        {
            using BareClient old = await BareClient.LogIn("somebody");
            string code = (await old.AskGlobal<AuthorizeInheritCodeRes>(new AuthorizeInheritCodeReq { NewPassword = "gold and clay" })).Answer!.InheritCode;
            key = (await old.AskGlobal<RetrieveSNSLinkUIDRes>(new RetrieveSNSLinkUIDReq { Account = code, Password = "gold and clay" })).Answer!.UniqueIdentifier;
            Assert.NotEqual("", (await BareClient.LogInWith(key)).Token);
        }
        Harms["empty"](Database);
        await using Servers again = await Open();
        Assert.Equal("", (await BareClient.LogIn("somebody")).Token);
        using BareClient now = await BareClient.LogInWith(key);
        Assert.Equal("Ash", (await now.Ask<RetrievePlayerInfoRes>(3, new RetrievePlayerInfoReq())).Answer!.PlayerInfo!.Nickname);
    }

    [Fact]
    public async Task Nobody_else_on_the_machine_can_read_what_logs_players_in()
    {
        if (OperatingSystem.IsWindows()) return;                    // there a player's folder is closed to others
        Directory.CreateDirectory(State);
        File.WriteAllBytes(Database, []);
        File.SetUnixFileMode(Database, (UnixFileMode)Convert.ToInt32("644", 8));
        await Name();
        await Name();
        foreach (string file in Directory.GetFiles(State)) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        Assert.True(File.Exists(Database + ".last"));
    }

    /// <summary>As on a full disk, every write fails; reading goes on.</summary>
    [Fact]
    public async Task What_can_not_be_kept_is_refused_and_all_else_stays()
    {
        await Name("Ash");
        Sql("CREATE TRIGGER full BEFORE UPDATE ON players BEGIN SELECT RAISE(ABORT, 'full'); END");
        Sql("CREATE TRIGGER full1 BEFORE INSERT ON players BEGIN SELECT RAISE(ABORT, 'full'); END");
        Sql("CREATE TRIGGER full2 BEFORE INSERT ON community BEGIN SELECT RAISE(ABORT, 'full'); END");
        await using (Servers servers = await Open())
        {
            using BareClient client = await BareClient.LogIn("somebody");
            Assert.Equal(Code.SYSTEM_NONE, (await client.Ask<ChangeNicknameRes>(1, new ChangeNicknameReq { Nickname = "Oak" })).Refusal);
            // Who only looks is answered.
            Assert.Equal("Ash", (await client.Ask<RetrievePlayerInfoRes>(1, new RetrievePlayerInfoReq())).Answer!.PlayerInfo!.Nickname);
            Assert.Single((await client.Ask<RetrieveMailListRes>(2, new RetrieveMailListReq())).Answer!.MailList);
            using var neighbour = new Neighbour(client.PlayerId, client.Token, ServerConfig.Instance.ServerSetting!.Community.Port);
            neighbour.Say(FlatBufferCCHelper.CreateRQSetPlayerHUD(1, "", JsonHelper.Serialize(new SocketPlayerHUD { m_PlayerId = client.PlayerId, m_Name = "Ash" })));
            Sql("DROP TRIGGER full; DROP TRIGGER full1; DROP TRIGGER full2");
            Assert.Contains("Ash", neighbour.Hear<RSGetPlayerHUD>(FlatBufferCCHelper.CreateRQGetPlayerHUD(client.PlayerId)).PlayerHUD);
            Assert.Equal("Ash", (await client.Ask<RetrievePlayerInfoRes>(3, new RetrievePlayerInfoReq())).Answer!.PlayerInfo!.Nickname);
        }
        Assert.Contains("Ash", Sql("SELECT record FROM community WHERE length(id) = 1"));
    }

    private string Sql(string command) => Change(Database, command);

    private static string Change(string file, string command)
    {
        using var db = new SqliteConnection($"Data Source={file};Pooling=False");
        db.Open();
        using SqliteCommand run = db.CreateCommand();
        run.CommandText = command;
        return run.ExecuteScalar() as string ?? "";
    }
}
