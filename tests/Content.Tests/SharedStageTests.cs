using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Rooms;
using Varno.LocalServer;

namespace Varno.Content.Tests;

/// <summary>Two real games share a battle on the real servers.</summary>
public sealed class SharedStageTests : ServedGame
{
    private const int Street = 111, Courtyard = 900011;
    private Guest? _guest;

    private void Both(Func<bool> done, float within = 60)
    {
        for (float left = within; !done(); left -= 1 / 60f)
        {
            if (left < 0) throw new TimeoutException($"it did not happen within {within} s of game time\nhere: {FightState.Now()}\nthere: {_guest!.Now.State}\n{string.Join('\n', Said.TakeLast(60))}\nthere: {_guest.Said}");
            _guest!.Frame(() => Frames());
        }
    }

    private void Meet(int stage = Street, bool guestLeads = false)
    {
        foreach (string content in new[] { "Varno.Content.Heroes", "Varno.Content.Bosses", "Varno.Content.Mobs" }) System.Reflection.Assembly.Load(content);
        Start();
        Login();
        _guest = new Guest(Servers.Address, Folder + "-guest");
        _guest.Say("see PlayerBtn within 200");
        Both(() => _guest.Now.Task == "idle", 200);
        if (stage == Courtyard)
            foreach (string token in new[] { GameServerService.Instance.ServiceToken, _guest.Now.State.Split(' ', 4)[2] }) Servers.Give(token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[30].n_TOTAL_RANKEXP);
        _guest.Say("seal");
        string mine = "";
        Net.SealBattleSettingReq(Me.StandbyChara, text => mine = text);
        Both(() => mine.Length > 0 && _guest.Now.State.Split(' ', 4) is [_, _, _, { Length: > 0 }]);
        VarnoMatchManager.Instance.SelfSealedBattleSetting = mine;
        string[] other = _guest.Now.State.Split(' ', 4);
        (string, string, string) umi = (GameServerService.Instance.PlayerIdentify, "Umi", mine), nori = (other[1], "Nori", other[3]);
        (string room, int port) = Servers.OpenRoom(stage == Courtyard, stage, guestLeads ? nori : umi, guestLeads ? umi : nori);
        TourLines.EnterRoom(room, port, Data.STAGE_TABLE_DICT[stage]);
        _guest.Say($"room {room} {port} {stage}");
        Both(() => StageUpdate.runPlayers.Count == 2 && StageUpdate.runPlayers.TrueForAll(p => !p.LockInput) && _guest.Now.State.StartsWith(guestLeads ? "host" : "guest", StringComparison.Ordinal) && _guest.Now.State.Count(c => c == '@') >= 2);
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
    public void Whoever_is_left_leads_and_reaches_the_end()
    {
        Meet(guestLeads: true);
        var tourist = new Tourist(Environment.GetEnvironmentVariable("VARNO_ASSETS")!);
        Both(() => tourist.Go(5), 10);
        Assert.False(StageUpdate.bIsHost);
        _guest!.Dispose();
        Until(() => StageUpdate.bIsHost, 15);
        for (int i = 0; i < 400 * 60 && !tourist.Go(300); i++) Frames();
        Assert.True(StageUpdate.IsRewardUI(), tourist.Whereabouts);
    }

    [Fact]
    public void Whoever_starts_the_game_anew_is_back_in_the_battle()
    {
        Meet();
        var tourist = new Tourist(Environment.GetEnvironmentVariable("VARNO_ASSETS")!);
        Both(() => tourist.Go(8), 10);
        _guest!.Dispose();
        for (int i = 0; i < 6 * 60; i++) tourist.Go(8);
        Frames(60);
        _guest = new Guest(Servers.Address, Folder + "-guest");
        Both(() => _guest.Now.State.StartsWith("guest", StringComparison.Ordinal) && _guest.Now.State.Count(c => c == '@') >= 2 && !StageUpdate.bWaitReconnect, 200);
        for (int i = 0; i < 300; i++) _guest.Frame(() => Frames());
        AssertAlike();
    }

    [Fact]
    public void Two_players_fight_each_other()
    {
        Meet(Courtyard);
        AssertAlike();
        _guest!.Say("put 9 3");
        _guest.Say("hold A");
        Both(() => StageUpdate.GetMainPlayerVC() is { } own && own.Hp < own.MaxHp, 60);
        _guest.Say("release A");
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
