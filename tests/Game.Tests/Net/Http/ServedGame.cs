using Varno.LocalServer;

namespace Varno.Game.Tests;

/// <summary>Servers and client as the program starts them, with the built assets. Both go by the test's clock.</summary>
public abstract class ServedGame : EngineFixture
{
    private readonly string _assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";
    private Servers? _servers;

    protected static PlayerNetManager Net => PlayerNetManager.Instance;
    protected static NetPlayerInfo Me => Net.playerInfo.netPlayerInfo!;

    /// <summary>Goes up to where a player could log in.</summary>
    protected void Start()
    {
        if (_assets.Length == 0) Assert.Skip("needs the built assets");
        System.Reflection.Assembly.Load("Varno.Screens");           // the scenes of title and home name its classes
        AssetBundles.LoadBuiltIn(Path.Combine(_assets, "builtin.bundle"));
        _servers ??= Servers.Start(Path.Combine(_assets, "content"), Path.Combine(Folder, "server"), new GameClock()).GetAwaiter().GetResult();
        ServerConfig.ContentAddress = _servers.Address;
        VarnoConst.Reader = VarnoDataManager.Reader = VarnoTextDataManager.Reader = VarnoDataReader.Instance;
        VarnoDataReader.Instance.ReadTextDataLocal();
        VesaPROManager.Instance.Init();
        new SceneObject("boot").Add<VarnoBootup>();
        // The title clears the session when it opens; nobody can log in before.
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_TITLE, IsLoading: false } && UIManager.Instance.IsActive("UI_Title_3"), 60);
    }

    protected static void Login()
    {
        string zone = ServerConfig.Instance.ServerSetting!.Game[0].Zone[0].Host;
        Ask<bool>(done => VarnoGameManager.Instance.LoginToGameService(zone, () => done(true)));
    }

    /// <summary>Sends something, and runs frames until its callback has been called.</summary>
    protected static T Ask<T>(Action<Action<T>> send)
    {
        (bool Is, T? Value) answer = default;
        send(value => answer = (true, value));
        Until(() => answer.Is, 60);
        return answer.Value!;
    }

    public override void Dispose()
    {
        base.Dispose();
        _servers?.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }

    private sealed class GameClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => new(WallClock.UtcNow);
    }
}
