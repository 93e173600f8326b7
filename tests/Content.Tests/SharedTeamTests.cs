using System.Globalization;
using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Rooms;

namespace Varno.Content.Tests;

/// <summary>More than two games in one fight.</summary>
[Trait("takes", "25 s")]
public sealed class SharedTeamTests : SharedGame
{
    /// <summary>Each looks for a match by himself, in every game all of them run, and one stands by the flag until his side has won. One whose machine has died meanwhile is back before the end.</summary>
    [Fact]
    public void Six_players_find_each_other_and_fight_in_two_teams()
    {
        const int All = 6;
        Begin();
        Come(All - 1);
        string[] ids = [.. Others.Select(one => one.Now.State.Split(' ')[1])];
        DoAll("open UI_PvpRoomSelect", "click AfterBtn", "click AfterBtn", "click AfterBtn", "click FightBtn", "see UI_GoCheck", "wait 1", "click GoBtn", "see UI_PvpMatch");
        Net.Send(new ChangeNicknameReq { Nickname = "Ann" });
        Both(() => Net.playerInfo.netPlayerInfo!.Nickname == "Ann");
        Match.Choose(Data.STAGE_TABLE_DICT[Party]);
        Match.MatchServerLogin(Match.PVPRandomMatching, autoSealBattleSetting: true);
        Both(() => Fight.Now.Players.Count == All && Fight.Now.Players.TrueForAll(hero => !hero.LockInput) && Others.TrueForAll(one => Places(one.Now.State).Count == All), 120);
        Assert.Equal(All / 2, Room.ListMemberInfo.Count(member => member.Team == 0));

        Dictionary<string, float> start = Places(FightState.Now());
        Keyboard.Feed("Right", true);
        DoAll("hold Right");
        Both(() => Others.Select(one => one.Now.State).Append(FightState.Now()).All(state => Places(state).All(hero => hero.Value > start[hero.Key] + 1)), 5);

        Keyboard.Feed("Right", false);
        DoAll("release Right");
        Dictionary<string, int> teams = Room.ListMemberInfo.ToDictionary(member => member.PlayerId, member => (int)member.Team);
        Others[^1].Dispose();
        Restart(All - 2);
        // Two take the flag, and read the same name.
        int friend = Array.FindIndex(ids, id => teams[id] == teams[Host] && id != ids[^1]);
        Do(friend, "put 17.5 6");
        StageUpdate.GetMainPlayerVC()!.Controller.SetLogicPosition(new(new Vector3(17.5f, 6, 0)));
        string? taken = null;
        Both(() => (taken = Scenes.FindAll<Text>().FirstOrDefault(text => text.IsWorking && text.Value.Contains("takes the flag", StringComparison.Ordinal))?.Value) is not null, 20);
        Do(friend, $"read {taken}");
        // Whoever falls sees how his side goes on.
        StageUpdate.GetMainPlayerVC()!.Controller.SetLogicPosition(new(new Vector3(4, 3, 0)));
        Both(() => VarnoSceneManager.Instance.MainCamera!.Transform.Position.X < 10, 5);
        StageUpdate.GetMainPlayerVC()!.Hurt(new() { dmg = int.MaxValue / 2 });
        Both(() => VarnoSceneManager.Instance.MainCamera!.Transform.Position.X > 15, 3);
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 170);
        for (int who = 0; who < Others.Count; who++) Do(who, teams[ids[who]] == teams[Host] ? "read Won" : "read Lost");
        Assert.Contains(Scenes.FindAll<Text>(), text => text.IsWorking && text.Value == "Won");
        // Nobody has beaten anybody: the page tells what has decided it.
        int[] flags = [.. Scenes.FindAll<Text>().Where(text => text.IsWorking && text.SceneObject.Name == "textFlag").Select(text => int.Parse(text.Value, CultureInfo.InvariantCulture)).Order()];
        Assert.True(flags is [0, > 0], string.Join(' ', flags));
    }

    /// <summary>Where everybody stands, from left to right.</summary>
    private static Dictionary<string, float> Places(string state) => state.Split('|')[0].Split(' ').Where(word => word.Contains('@', StringComparison.Ordinal)).ToDictionary(word => word.Split(':')[0], word => float.Parse(word.Split('@', ',')[1], CultureInfo.InvariantCulture));
}
