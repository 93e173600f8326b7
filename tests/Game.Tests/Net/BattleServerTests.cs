using System.Net;
using System.Net.Sockets;
using Varno.Battle;
using Varno.Game.Rooms;
using Varno.LocalServer.Rooms;

namespace Varno.Game.Tests;

public sealed class BattleServerTests : EngineFixture
{
    private readonly KeptPort _place = new();
    private readonly BattleServer _server = new((player, token) => token == "token of " + player);

    private static VarnoBattleServerManager Battle => VarnoBattleServerManager.Instance;
    private static CBSocketClient Client => CBSocketClient.Instance;

    public BattleServerTests()
    {
        _server.Start(_place.Number);
        (GameServerService.Instance.PlayerIdentify, GameServerService.Instance.ServiceToken) = ("1001", "token of 1001");
    }

    public override void Dispose()
    {
        Client.Disconnect();
        _server.Dispose();
        _place.Dispose();
        base.Dispose();
    }

    private void LogIn()
    {
        bool isIn = false;
        Battle.BattleServerLogin("127.0.0.1", _server.Port, () => isIn = true);
        Until(() => isIn);
    }

    private static void LoadMessageBox() => AssetBundles.LoadBuiltIn(Path.Combine(BuiltAssets.Folder, "builtin.bundle"));

    [Fact]
    public void The_line_stays_open_and_an_unknown_room_is_refused()
    {
        StageUpdate stage = new SceneObject("stage").Add<StageUpdate>();
        LogIn();
        Until(() => Client.PackageAverageTime > 0); // the heartbeat is answered
        int room = 0;
        SignalDispatcher.Instance.AddHandler(CB.RSCreateJoinPVELockedRoom, m => room = ((RSCreateJoinPVELockedRoom)m!).Result);
        Client.SendProtocol(FlatBufferCBHelper.CreateRQCreateJoinPVELockedRoom(1, 111, "", "room"));
        Until(() => room == (int)Code.BATTLE_LOCKEDROOM_ALREADY_REMOVED);

        // Who leaves has lost nothing. Who loses the line has lost the battle.
        Battle.BattleServerLogout();
        Frames(5);
        Assert.False(stage.IsEnd);
        LogIn();
        _server.Dispose();
        Until(() => stage.IsEnd);
    }

    [Fact]
    public void A_player_without_a_right_to_be_there_is_told()
    {
        LoadMessageBox();
        GameServerService.Instance.ServiceToken = "token of 1002";
        bool isIn = false;
        Battle.BattleServerLogin("127.0.0.1", _server.Port, () => isIn = true);
        Until(() => UIManager.Instance.LastUI is CommonUI);
        Assert.Equal((false, false), (isIn, Client.Connected()));
    }

    [Fact]
    public void Whoever_comes_back_and_finds_another_server_goes_on_at_home()
    {
        const int Stage = 111;
        VarnoDataManager.Reader = VarnoTextDataManager.Reader = new();
        GameServerService.Instance.ServiceToken = "token of the old server";
        Data.STAGE_TABLE_DICT[Stage] = new() { n_ID = Stage };
        VarnoGameManager.Instance.CommunityLoginCallbackEvent();
        Save.RecoveryNetGameData = $$"""{"bIsPvE":true,"sIP":"127.0.0.1","nPort":{{_server.Port}},"sRoomID":"room","nStageID":{{Stage}},"dSaveTime":{{(long)(WallClock.UtcNow - DateTime.UnixEpoch).TotalSeconds}}}""";
        string way = Save.RecoveryNetGameData;
        bool isHome = false;
        Battle.CheckReturnLastNetGame(() => isHome = true);
        Assert.False(isHome);
        Until(() => isHome);
        Assert.Equal("", Save.RecoveryNetGameData);

        // All servers have moved: nobody is asked whether he tries again at the old place.
        (Save.RecoveryNetGameData, isHome) = (way, false);
        ServerConfig.Instance.ServerSetting = new() { Match = new() { Host = "127.0.0.1", Port = 1 } };
        Battle.CheckReturnLastNetGame(() => isHome = true);
        Assert.True(isHome);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_server_that_is_away_or_says_nothing_can_be_tried_again(bool takesLine)
    {
        LoadMessageBox();
        _server.Dispose();
        using var silent = new TcpListener(IPAddress.Loopback, _place.Number);
        if (takesLine) silent.Start();
        int tried = 0;
        Battle.BattleServerLogin("127.0.0.1", _place.Number, () => tried++);
        Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
        silent.Stop();
        using var back = new BattleServer((_, _) => true);
        back.Start(_place.Number);
        ((CommonUI)UIManager.Instance.LastUI!).OnClickYes();
        Until(() => tried == 1);
    }

    [Fact]
    public void The_game_knows_what_kind_of_battle_it_is_in()
    {
        StageUpdate.gbRegisterPvpPlayer = true;
        Assert.True(Battle.IsPvp);
        Battle.goStageData = new(BattleType.PVE, 111);
        Assert.Equal((false, true), (Battle.IsPvp, Battle.IsMultiply));
    }
}
