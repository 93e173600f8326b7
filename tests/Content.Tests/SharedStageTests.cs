using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Rooms;
using Varno.LocalServer;

namespace Varno.Content.Tests;

/// <summary>Two real games share a battle on the real servers.</summary>
public sealed class SharedStageTests : ServedGame
{
    private const int Stage = 111;
    private Guest? _guest;

    private void Both(Func<bool> done, float within = 60)
    {
        for (float left = within; !done(); left -= 1 / 60f)
        {
            if (left < 0) throw new TimeoutException($"it did not happen within {within} s of game time\nhere: {FightState.Now()}\nthere: {_guest!.Now.State}\n{string.Join('\n', Said.TakeLast(20))}\nthere: {_guest.Said}");
            _guest!.Frame(() => Frames());
        }
    }

    private void Meet()
    {
        foreach (string content in new[] { "Varno.Content.Heroes", "Varno.Content.Bosses", "Varno.Content.Mobs" }) System.Reflection.Assembly.Load(content);
        Start();
        Login();
        _guest = new Guest(Servers.Address, Folder + "-guest");
        for (int i = 0; i < 300 && !_guest.Now.State.StartsWith("hometop", StringComparison.Ordinal); i++) _guest.Frames(60);
        _guest.Say("seal");
        string mine = "";
        Net.SealBattleSettingReq(Me.StandbyChara, text => mine = text);
        Both(() => mine.Length > 0 && _guest.Now.State.Split(' ', 3) is [_, _, { Length: > 0 }]);
        VarnoMatchManager.Instance.SelfSealedBattleSetting = mine;
        string[] other = _guest.Now.State.Split(' ', 3);
        (string room, int port) = Servers.OpenRoom(false, Stage, (GameServerService.Instance.PlayerIdentify, "Umi", mine), (other[1], "Nori", other[2]));
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[Stage];
        VarnoBattleServerManager.Instance.ReadyToGoPVE("127.0.0.1", port, room, (short)row.n_TYPE, Stage, null);
        _guest.Say($"room {room} {port} {Stage}");
        Both(() => StageUpdate.runPlayers.Count == 2 && StageUpdate.runPlayers.TrueForAll(p => !p.LockInput) && _guest.Now.State.StartsWith("guest", StringComparison.Ordinal) && _guest.Now.State.Count(c => c == '@') >= 2);
    }

    /// <summary>Lets everything come to rest, and compares.</summary>
    private void AssertAlike()
    {
        for (int i = 0; i < 60; i++) _guest!.Frame(() => Frames());
        string here = FightState.Now(), there = _guest!.Now.State;
        Assert.Equal(here[here.IndexOf(' ')..], there[there.IndexOf(' ')..]);
    }

    [Fact]
    public void Two_players_see_the_same_battle()
    {
        Meet();
        AssertAlike();
        _guest!.Say("hold Right");
        Both(() => false is var _ && _guest.Now.State.Contains("@8", StringComparison.Ordinal), 20);
        _guest.Say("release Right");
        AssertAlike();
    }

    [Fact]
    public void They_reach_the_end_together()
    {
        Meet();
        _guest!.Say("play 300 within 400");
        var tourist = new Tourist(Environment.GetEnvironmentVariable("VARNO_ASSETS")!);
        Both(() => tourist.Go(300), 400);
        Assert.True(StageUpdate.IsRewardUI(), tourist.Whereabouts);
        Both(() => _guest.Now.Task == "idle", 60);
    }

    public override void Dispose()
    {
        _guest?.Dispose();
        base.Dispose();
        if (Directory.Exists(Folder + "-guest")) Directory.Delete(Folder + "-guest", recursive: true);
    }
}
