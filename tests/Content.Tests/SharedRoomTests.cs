using Varno.Battle;
using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Rooms;
using Varno.Screens.Sparring;
using Varno.Screens.Stages;

namespace Varno.Content.Tests;

/// <summary>Players invite each other, and fight each other.</summary>
[Trait("takes", "long")]
public sealed class SharedRoomTests : SharedGame
{
    [Fact]
    public void An_invitation_leads_home_and_into_the_room()
    {
        Begin();
        // Where the room is says the match server, whatever stands in the invitation.
        FriendHelper.Instance.DoBattleInviteEvent(new() { InviterName = "Nori", Host = "elsewhere", Port = 1, RoomId = LetGuestOpen(), StageId = Shared, Capacity = 2 }, false);
        Both(() => UI.Find(RoomScreens.Invitation) is VarnoUIBase { IsLock: false });
        ((BattleInviteUI)UI.Find(RoomScreens.Invitation)!).OnClickGoCoop();
        Both(() => UI.IsOpen(RoomScreens.CoopRoom) && Match.ListMemberInfo.Count == 2);
        Assert.False(UI.IsOpen(RoomScreens.Invitation));
    }

    [Fact]
    public void Two_friends_fight_to_the_end_and_once_more()
    {
        Meet(Courtyard);
        LetGuestWin(from: 9);
        ((PvpEndUI)UI.Find(RoomScreens.DuelResult)!).OnClickBackToPVPRoom();
        Both(() => UI.IsOpen(RoomScreens.FriendRoom));
        Do("click BackToPVPRoomBtn", "see UI_FriendPVPRoomMain");
        Both(() => UI.IsOpen(RoomScreens.FriendRoom) && Match.ListMemberInfo.Count == 2);
    }

    [Fact]
    public void A_season_match_is_over_when_three_heroes_are_beaten()
    {
        Begin();
        foreach (int hero in new[] { 2, 3 })
        {
            Give(RewardType.Character, hero);
            Servers.Give(Other!.Now.State.Split(' ')[2], RewardType.Character, hero, 1);
        }
        // A new start tells him of them.
        Come();
        VarnoBattleServerManager season = VarnoBattleServerManager.Instance;
        season.ReadSeasonTeam();
        for (int place = 0; place < 3; place++) season.SetSeasonHero(place, place + 1);
        UI.Open(RoomScreens.Season, null);
        Do("open UI_Qualifing", "click FightBtn", "see UI_GoCheck", "wait 2", "point 1260 511 down", "point 1260 511", "wait 1", "point 1419 511 down", "point 1419 511", "wait 1", "click GoBtn", "see UI_PvpMatch");
        ((QualifyingUI)UI.Find(RoomScreens.Season)!).OnPreparing();
        Both(() => UI.Find(StageScreens.GoCheck) is VarnoUIBase { IsLock: false });
        ((GoCheckUI)UI.Find(StageScreens.GoCheck)!).OnGoBattle();
        Both(() => Fight.Now.Players.Count == 2 && Fight.Now.Players.TrueForAll(p => !p.LockInput));
        // The second hero can't leave the yard, either.
        Do("put 24.5 3", "hold A");
        Both(() => StageUpdate.GetMainPlayerVC() is { CharacterID: 2, LockInput: false });
        Controller2D body = StageUpdate.GetMainPlayerVC()!.Controller;
        VInt3 home = body.LogicPosition;
        body.SetLogicPosition(new(new Vector3(-9, 3, 0)));
        Both(() => body.LogicPosition.vec3.X > 0, 2);
        body.SetLogicPosition(home);
        LetGuestWin(from: 24.5f);
        Do("read +");
        NetPVPRecord match = Ask(new RetrievePVPRecordReq()).PVPRecordList[0];
        Assert.Equal((0, 0, 3), (match.Result, match.KillCount, match.BeKilledCount));
    }

    /// <summary>The guest shoots from near enough, and nobody shoots back.</summary>
    private void LetGuestWin(float from)
    {
        Do(FormattableString.Invariant($"put {from} 3"), "hold A");
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 170);
        Do("release A", "read Won", "wait 4");
    }
}
