using System.Globalization;
using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>More than two games in one fight.</summary>
[Trait("takes", "20 s")]
public sealed class SharedTeamTests : SharedGame
{
    /// <summary>Each looks for a match by himself, and in every game all of them run.</summary>
    [Fact]
    public void Six_players_find_each_other_and_fight_in_two_teams()
    {
        const int All = 6;
        Begin();
        Come(All - 1);
        DoAll("open UI_PvpRoomSelect", "click AfterBtn", "click AfterBtn", "click AfterBtn", "click FightBtn", "see UI_GoCheck", "wait 1", "click GoBtn", "see UI_PvpMatch");
        Match.Choose(Data.STAGE_TABLE_DICT[Party]);
        Match.MatchServerLogin(Match.PVPRandomMatching, autoSealBattleSetting: true);
        Both(() => Fight.Now.Players.Count == All && Fight.Now.Players.TrueForAll(hero => !hero.LockInput) && Others.TrueForAll(one => Places(one.Now.State).Count == All), 120);
        Assert.Equal(All / 2, Room.ListMemberInfo.Count(member => member.Team == 0));

        Dictionary<string, float> start = Places(FightState.Now());
        Keyboard.Feed("Right", true);
        DoAll("hold Right");
        Both(() => Others.Select(one => one.Now.State).Append(FightState.Now()).All(state => Places(state).All(hero => hero.Value > start[hero.Key] + 1)), 5);
    }

    /// <summary>Where everybody stands, from left to right.</summary>
    private static Dictionary<string, float> Places(string state) => state.Split('|')[0].Split(' ').Where(word => word.Contains('@', StringComparison.Ordinal)).ToDictionary(word => word.Split(':')[0], word => float.Parse(word.Split('@', ',')[1], CultureInfo.InvariantCulture));
}
