using System.Diagnostics;
using System.Text;
using Varno.Game.Friends;
using Varno.LocalServer;

namespace Varno.Game.Tests;

/// <summary>The local servers with their real rules, and the game logged in to them as Umi.</summary>
public abstract class Street : EngineFixture
{
    private Servers _servers = null!;

    /// <summary>The clock of the servers. It begins on the same day each time, as nothing may depend on today's date, and then keeps real time, but for what a test skips.</summary>
    private protected readonly EarlyClock Clock = new();

    private protected sealed class EarlyClock : TimeProvider
    {
        private static readonly DateTimeOffset First = new(2026, 12, 22, 12, 0, 0, TimeSpan.Zero);
        private readonly long _began = Stopwatch.GetTimestamp();
        private TimeSpan? _stopped;

        public TimeSpan Ahead;

        /// <summary>From now on only what a test skips goes by: whoever counts moments counts the same ones on a slow machine.</summary>
        public void Stop() => _stopped = Stopwatch.GetElapsedTime(_began);

        private TimeSpan Passed => (_stopped ?? Stopwatch.GetElapsedTime(_began)) + Ahead;
        public override DateTimeOffset GetUtcNow() => First + Passed;
        public override long GetTimestamp() => _began + (long)(Passed.TotalSeconds * TimestampFrequency);
    }

    protected Street()
    {
        AssetBundles.LoadBuiltIn(Path.Combine(BuiltAssets.Folder, "builtin.bundle"));
        WallClock.Set(Clock.GetUtcNow().UtcDateTime);
        VarnoDataManager.Reader = VarnoConst.Reader = BuiltAssets.Tables();
        VarnoConst.ConstInit();

        StartServers();
    }

    /// <summary>They start, or start anew with all players.</summary>
    protected void StartServers(bool mayVisit = false)
    {
        _servers?.DisposeAsync().AsTask().GetAwaiter().GetResult();
        _servers = Servers.Start(Path.Combine(BuiltAssets.Folder, "content"), Path.Combine(Folder, "server"), Clock, rounds: 1, mayVisit).GetAwaiter().GetResult();
        Find(_servers.Address);
    }

    /// <summary>Whoever begins after this does so at the servers of this list.</summary>
    protected static void Find(string address)
    {
        ServerConfig.ContentAddress = address;
        using WebRequest list = Web.Get(ServerConfig.Instance.GetBinPath(), 10);
        Until(() => list.IsDone);
        ServerConfig.Instance.ServerSetting = JsonHelper.Deserialize<GameServerInfo>(AesCrypto.Decode(Encoding.UTF8.GetString(list.Body!)));
        Net.SetupWebService();
        GlobalServerService.Instance.ServerUrl = ServerConfig.Instance.ServerSetting!.Global;
    }

    protected Servers Servers => _servers;
    protected static GameServerService Game => GameServerService.Instance;
    protected static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    protected static LoadBalanceInfo CommunityServer => ServerConfig.Instance.ServerSetting!.Community;

    /// <summary>Another player, who has a workshop of its own in the same street.</summary>
    private protected static Neighbour Meet(string name)
    {
        BeginAs(name);
        var neighbour = new Neighbour(Game.PlayerIdentify, Game.ServiceToken, CommunityServer.Port);
        neighbour.Say(FlatBufferCCHelper.CreateRQSetPlayerHUD(1, name, JsonHelper.Serialize(new SocketPlayerHUD { m_PlayerId = neighbour.Id, m_Name = name })));
        return neighbour;
    }

    /// <summary>Logs in to the game server, with a new player if there is none.</summary>
    protected static void BeginAs(string name)
    {
        (Game.SeqID, Game.ServerUrl, Game.PlayerIdentify) = (0, ServerConfig.Instance.ServerSetting!.Game[0].Zone[0].Host, "");
        Net.LoginSuccessCallBack($$"""{"sdkUserId":"{{BareClient.Key(name)}}"}""");
        Until(() => Game.PlayerIdentify != "");
        VarnoPlayerLocalData.Instance.SaveData.CurrentPlayerID = Game.PlayerIdentify;
        bool known = false;
        Net.Send(new CreatePlayerReq { Nickname = name }, refused: _ => { }, completed: _ => Net.Send(new RetrievePlayerInfoReq(), _ => known = true));
        Until(() => known);
    }

    /// <summary>Gives something to whoever has logged in last, as a reward would.</summary>
    protected void Give(RewardType type, int id, int amount = 1) => _servers.Give(Game.ServiceToken, type, id, amount);

    /// <summary>Logs in to the community server, as the game does it.</summary>
    protected static void EnterCommunity()
    {
        Community.CommunityServerLogout();
        Community.OnConnectedEvent += VarnoGameManager.Instance.CommunityLoginCallbackEvent;
        Community.RegisterConnectedCall();
        Community.CommunityServerLogin();
    }

    protected static void Send(SendProtocol message) => Assert.True(CCSocketClient.Instance.SendProtocol(message));

    protected static string Line(string text) => JsonHelper.Serialize(new MessageStruct { RichText = text });

    public override void Dispose()
    {
        CCSocketClient.Instance.Disconnect();
        _servers.DisposeAsync().AsTask().GetAwaiter().GetResult();
        base.Dispose();
    }
}
