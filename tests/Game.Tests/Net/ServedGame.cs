using Varno.Game.Account;
using Varno.Game.Guild;
using Varno.LocalServer;

namespace Varno.Game.Tests;

/// <summary>Servers and client as the program starts them, with the built assets. Both go by the test's clock.</summary>
public abstract class ServedGame(string? folder = null) : EngineFixture(folder)
{
    private readonly string _assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";
    private Servers? _servers;

    protected Servers Servers => _servers!;

    protected static NetPlayerInfo Me => Net.playerInfo.netPlayerInfo!;

    /// <summary>The battle's clock begins anew, so that whatever follows falls alike each time. Only the number of its ticks goes on.</summary>
    protected static void BeginTicks()
    {
        int now = GameLogicUpdateManager.GameFrame;
        GameLogicUpdateManager.Instance.Init();
        GameLogicUpdateManager.GameFrame = now;
    }

    /// <summary>Goes up to where a player could log in.</summary>
    protected void Start()
    {
        StartServers();
        Boot();
        UntilTitle();
    }

    /// <summary>Starts the servers, with the built content unless another folder is named.</summary>
    protected void StartServers(string? content = null)
    {
        if (_assets.Length == 0) Assert.Skip("needs the built assets");
        _servers ??= Servers.Start(content ?? Path.Combine(_assets, "content"), Path.Combine(Folder, "server"), new GameClock(), rounds: 1).GetAwaiter().GetResult();
        _servers.StartsAtHome = true;
    }

    /// <summary>The servers begin anew, perhaps with other content but with the same players. Whoever plays finds them at once.</summary>
    protected void RestartServers(string? content = null)
    {
        _servers!.DisposeAsync().AsTask().GetAwaiter().GetResult();
        _servers = null;
        StartServers(content);
        ServerConfig.ContentAddress = Servers.Address;
        // No frame passes until the game knows them: where the old ones were there may be another test's by now.
        using var web = new HttpClient();
        GameServerInfo towns = JsonHelper.Deserialize<GameServerInfo>(AesCrypto.Decode(web.GetStringAsync(ServerConfig.Instance.GetBinPath()).GetAwaiter().GetResult()))!;
        (ServerConfig.Instance.ServerSetting, GlobalServerService.Instance.ServerUrl) = (towns, towns.Global);
    }

    /// <summary>A copy of the built content, for tests that change it.</summary>
    protected string CopyContent(string name)
    {
        if (_assets.Length == 0) Assert.Skip("needs the built assets");
        string from = Path.Combine(_assets, "content"), to = Path.Combine(Folder, name);
        foreach (string file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        return to;
    }

    /// <summary>Begins the start-up.</summary>
    protected void Boot()
    {
        foreach (string assembly in new[] { "Varno.Battle", "Varno.Screens" }) System.Reflection.Assembly.Load(assembly); // scenes name their classes
        AssetBundles.LoadBuiltIn(Path.Combine(_assets, "builtin.bundle"));
        ServerConfig.ContentAddress = _servers!.Address;
        VarnoConst.Reader = VarnoDataManager.Reader = VarnoTextDataManager.Reader = VarnoDataReader.Instance;
        VarnoDataReader.Instance.ReadTextDataLocal();
        VesaPROManager.Instance.Init();
        // Nobody here wants to read the board.
        Prefs.Set("FLAG_NOTICE_NEVER_SHOWING_TODAY", 1);
        new SceneObject("boot").Add<VarnoBootup>();
    }

    /// <summary>The title clears the session when it opens; nobody can log in before. It is told to wait for the player, and has taken note of it.</summary>
    protected static void UntilTitle()
    {
        LoginManager.Instance.IsSwitchAccount = true;
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_TITLE, IsLoading: false } && UI.IsOpen(TitleScreens.Title) && !LoginManager.Instance.IsSwitchAccount, 60);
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

    /// <summary>Sends a request, and runs frames until the server has done what it asks for.</summary>
    protected static T Ask<T>(VarnoGameRequest<T> request) where T : VarnoGameResponse => Ask<T>(done => Net.Send(request, done));

    /// <summary>The same for one that the server refuses.</summary>
    protected static void AssertRefused<T>(VarnoGameRequest<T> request) where T : VarnoGameResponse =>
        Assert.False(Ask<bool>(over => Net.Send(request, refused: _ => { }, completed: over)));

    /// <summary>Gives the player something, as a reward would.</summary>
    protected void Give(RewardType type, int id, int amount = 1)
    {
        (NetRewardsEntity rewards, Net.playerInfo.netPlayerInfo) = _servers!.Give(GameServerService.Instance.ServiceToken, type, id, amount);
        Net.Cache.Take(rewards);
    }

    /// <summary>What friends see the player do.</summary>
    protected static UserStatus SeenAs()
    {
        string self = GameServerService.Instance.PlayerIdentify;
        Ask<bool>(done => GuildSystem.Instance.RefreshBusyStatusAndSearchHUD([self], () => done(true)));
        return (UserStatus)GuildSystem.Instance.PlayerBusyStatusCache[self];
    }

    /// <summary>A day on which a stage is open: one of the first year for a festival that comes each year, and else noon of a Saturday. Some festivals are on only then, and the Waiting Room has another one each week.</summary>
    protected static DateTime OpenDay(STAGE_TABLE stage) => Data.EVENT_TABLE_DICT.Values.FirstOrDefault(e => e is { n_TYPE: (int)EventType.EVENT_STAGE, n_RESET_RULE: 0 } && e.n_TYPE_Y == stage.n_MAIN && !TableTexts.IsNone(e.s_BEGIN_TIME)) is { } feast
        ? TableTexts.Date(feast.s_BEGIN_TIME).AddDays(1) : new DateTime(2026, 12, 26, 12, 0, 0).AddDays(stage.n_TYPE == (int)StageType.BossRush ? 7 * (stage.n_SUB - 1) : 0);

    /// <summary>At that level a player's weapons can be as strong as a stage asks for.</summary>
    protected static int LevelFor(STAGE_TABLE stage)
    {
        const int firstPower = 3160, ofLevel = 350, least = 4, most = 60;
        return Math.Clamp((stage.n_CP - firstPower) / ofLevel, Math.Max(least, stage.n_RANK), most);
    }

    /// <summary>Both weapons rise until the player is as strong as a stage asks for, or they have reached his level.</summary>
    protected void Raise(int power)
    {
        const int cloths = 100001, coppers = 1, mostSteps = 150;
        Give(RewardType.Item, cloths, 100_000);
        Give(RewardType.Item, coppers, 10_000_000);
        EXP_TABLE own = Data.EXP_TABLE_DICT[Player.GetLV()];
        for (int step = 1; step < mostSteps && Player.GetBattlePower() < power; step++)
            foreach (int weapon in new[] { Me.MainWeaponID, Me.SubWeaponID })
                if (weapon > 0 && Net.dicWeapon[weapon].netInfo!.Exp < own.n_TOTAL_WEAPONEXP - own.n_WEAPONEXP) Ask(new WeaponAddExpReq { WeaponID = weapon, ItemConsumptionList = [new() { ItemID = cloths, Amount = step }] });
    }

    /// <summary>Presses what a player would press there, whatever lies on top.</summary>
    protected static void Click(Component widget)
    {
        Vector2 at = UiSpace.ToScreen(widget.Transform.Position);
        Pointers.Feed(0, at, true);
        Frames();
        Pointers.Feed(0, at, false);
        Frames(2);
    }

    public override void Dispose()
    {
        base.Dispose();
        _servers?.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }

    private sealed class GameClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => new(WallClock.UtcNow);
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;
        public override long GetTimestamp() => WallClock.UtcNow.Ticks;
    }
}
