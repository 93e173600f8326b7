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
    };

    private async Task<string> Name(string? rename = null)
    {
        string content = Path.Combine(Environment.GetEnvironmentVariable("VARNO_ASSETS")!, "content");
        await using Servers servers = await Servers.Start(content, State);
        using var web = new HttpClient();
        ServerConfig.Instance.ServerSetting = JsonHelper.Deserialize<GameServerInfo>(AesCrypto.Decode(await web.GetStringAsync(servers.Address + "/list")));
        using BareClient client = await BareClient.LogIn("somebody");
        await client.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = "Umi" });
        if (rename is not null) await client.Ask<ChangeNicknameRes>(2, new ChangeNicknameReq { Nickname = rename });
        return (await client.Ask<RetrievePlayerInfoRes>(3, new RetrievePlayerInfoReq())).Answer!.PlayerInfo!.Nickname;
    }

    [Theory]
    [InlineData("empty")]
    [InlineData("other")]
    [InlineData("cut")]
    [InlineData("letters")]
    [InlineData("gone")]
    public async Task A_harmed_database_costs_no_more_than_the_last_session(string harm)
    {
        Assert.SkipWhen(Environment.GetEnvironmentVariable("VARNO_ASSETS") is null, "needs the built assets");
        await Name("Ash");
        await Name();
        Harms[harm](Database);
        Assert.Equal("Ash", await Name());
        if (harm != "gone") Assert.True(File.Exists(Database + ".damaged"));
        // Without any copy the game begins anew; it doesn't refuse to start.
        foreach (string file in Directory.GetFiles(State)) File.WriteAllText(file, "damaged");
        Assert.Equal("Umi", await Name());
    }

    [Fact]
    public async Task Nobody_else_on_the_machine_can_read_what_logs_players_in()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows() || Environment.GetEnvironmentVariable("VARNO_ASSETS") is null, "needs the built assets");
        Directory.CreateDirectory(State);
        File.WriteAllBytes(Database, []);
        File.SetUnixFileMode(Database, (UnixFileMode)Convert.ToInt32("644", 8));
        await Name();
        await Name();
        Assert.All(Directory.GetFiles(State), file => Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file)));
        Assert.True(File.Exists(Database + ".last"));
    }
}
