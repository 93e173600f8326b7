using System.Text;
using Varno.LocalServer;

namespace Varno.Game.Tests;

/// <summary>A new player who is logged in to the local server, with the game's own tables. Server and client go by one clock, which the test sets.</summary>
public abstract class ServedPlayer : EngineFixture
{
    private readonly Servers? _servers;

    protected static PlayerNetManager Net => PlayerNetManager.Instance;

    protected ServedPlayer()
    {
        string assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";
        Assert.SkipWhen(assets.Length == 0, "./test builds the assets and names their folder");
        _servers = Servers.Start(Path.Combine(assets, "content"), Path.Combine(Folder, "server"), new GameClock()).GetAwaiter().GetResult();
        ServerConfig.ContentAddress = _servers.Address;
        VarnoConst.Reader = VarnoDataManager.Reader = VarnoTextDataManager.Reader = VarnoDataReader.Instance;
        VarnoWebRequestLoad.Instance.Init();
        VesaPROManager.Instance.Init();
        using WebRequest list = Web.Get(ServerConfig.Instance.GetBinPath(), 5);
        Until(() => list.IsDone);
        GameServerInfo servers = ServerConfig.Instance.ServerSetting = JsonHelper.Deserialize<GameServerInfo>(AesCrypto.Decode(Encoding.UTF8.GetString(list.Body!)))!;
        GlobalServerService.Instance.ServerUrl = servers.Global;
        Wait(done => VarnoGameManager.GetPatchVersion(done));
        Net.SetupWebService();
        LogIn();
    }

    /// <summary>What a player does who comes back.</summary>
    protected static void LogIn() => Wait(done => VarnoGameManager.Instance.LoginToGameService(ServerConfig.Instance.ServerSetting!.Game[0].Zone[0].Host, done));

    /// <summary>Asks for something, and runs frames until the answer is there.</summary>
    protected static void Wait(Action<Callback> ask)
    {
        bool answered = false;
        ask(() => answered = true);
        Until(() => answered);
    }

    protected static T Answer<T>(Action<Action<T>> ask)
    {
        T? answer = default;
        Wait(done => ask(got => { answer = got; done(); }));
        return answer!;
    }

    protected static void NextDay()
    {
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        LogIn();
    }

    public override void Dispose()
    {
        _servers?.DisposeAsync().AsTask().GetAwaiter().GetResult();
        base.Dispose();
    }

    private sealed class GameClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => new(WallClock.UtcNow);
    }
}
