using Varno.Battle;
using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Screens.Rooms;
using Varno.Screens.Sparring;

namespace Varno.Content.Tests;

/// <summary>Players invite each other, and fight each other.</summary>
[Trait("takes", "25 s")]
public sealed class SharedRoomTests : SharedGame
{
    [Fact]
    public void An_invitation_leads_home_and_into_the_room()
    {
        Begin();
        FriendHelper.Instance.DoBattleInviteEvent(new() { InviterName = "Nori", RoomId = LetGuestOpen(), StageId = Shared }, false);
        Both(() => UI.Find(RoomScreens.Invitation) is VarnoUIBase { IsLock: false });
        ((BattleInviteUI)UI.Find(RoomScreens.Invitation)!).OnClickGoCoop();
        Both(() => UI.IsOpen(RoomScreens.CoopRoom) && Match.ListMemberInfo.Count == 2);
        Assert.False(UI.IsOpen(RoomScreens.Invitation));
    }

    /// <summary>It comes in the moment in which the player opens a room of his own, to which others come.</summary>
    [Fact]
    public void An_invitation_disturbs_nobody_whose_own_room_is_just_opening()
    {
        Begin();
        string there = LetGuestOpen();
        STAGE_TABLE stage = Data.STAGE_TABLE_DICT[Shared];
        Ask<bool>(done => Match.MatchServerLogin(() => done(true), autoSealBattleSetting: true));
        Match.CreateCoopRoom(stage, true, "1,", "Come in", 2, answer => Match.OnCreateRoomMainUI(answer, stage, null));
        FriendHelper.Instance.DoBattleInviteEvent(new() { InviterName = "Nori", RoomId = there, StageId = Shared }, false);
        Both(() => UI.Find(RoomScreens.CoopRoom) is VarnoUIBase { IsLock: false });
        Both(() => !UI.IsOpen(RoomScreens.Invitation), 2);
    }

    /// <summary>The list asks again by itself while it is empty.</summary>
    [Fact]
    public void Whoever_looks_through_all_stages_sees_a_room_that_opens_later()
    {
        const int Another = 50021;
        Begin();
        UI.Open(RoomSelectUI.Id, page => page.Setup([Data.STAGE_TABLE_DICT[Another], Data.STAGE_TABLE_DICT[Shared]], 0));
        Both(() => UI.Find(RoomSelectUI.Id) is VarnoUIBase { IsLock: false });
        var rooms = (RoomSelectUI)UI.Find(RoomSelectUI.Id)!;
        PlayOn(1);
        rooms.OnClickFindAll();
        PlayOn(6);
        Do("open UI_CoopStageSelectUI", "click CreateBtn", "see UI_CreateRoom", "click ConfirmBtn", "see UI_CoopRoomMain");
        Both(() => rooms.SceneObject.GetAllBelow<Text>().All(text => text.Value != Texts.GetStr("COOP_NO_ROOM")), 10);
    }

    /// <summary>Neither can leave the other any more, so nothing offers it.</summary>
    [Fact]
    public void Two_who_have_found_each_other_read_so_until_the_line_to_the_battle_stands()
    {
        Begin();
        Lines.IsRefusing = true;
        Match.Choose(Data.STAGE_TABLE_DICT[Courtyard]);
        Match.MatchServerLogin(() => Match.PVPRandomMatching(), autoSealBattleSetting: true);
        Do("open UI_PvpRoomSelect", "click FightBtn", "see UI_GoCheck", "wait 1", "click GoBtn", "read Somebody is there!", "clicktext Try again");
        Both(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
        Assert.DoesNotContain(UI.Find(RoomScreens.Match)!.SceneObject.GetAllBelow<Button>(), button => button.IsWorking);
        Lines.IsRefusing = false;
        ((CommonUI)UIManager.Instance.LastUI!).OnClickYes();
        Do("clicktext Try again");
        Both(IsTogether, 40);
    }

    [Fact]
    public void Two_friends_fight_to_the_end_and_once_more()
    {
        Meet(Courtyard);
        LetGuestWin(from: 9);
        // A game that is a little slower hears that the other one has left the fight. It has only gone to its result.
        Room.ListMemberInfo.Add(new("slow", "Nori", 1, null));
        Room.SetPlayerInGame("slow", false);
        PlayOn(1);
        Assert.False(UI.IsOpen(RoomScreens.Report));
        ((PvpEndUI)UI.Find(RoomScreens.DuelResult)!).OnClickBackToPVPRoom();
        Both(() => UI.IsOpen(RoomScreens.FriendRoom));
        // The other one still reads his result, and can't be asked.
        PlayOn(6);
        VarnoCommunityManager.Instance.OnSendBattleInvite(Match.Rival, "", Shared, false);
        Both(() => UI.Find(TipUI.Id)?.SceneObject.GetAllBelow<Text>().Any(text => text.Value.EndsWith(Texts.GetStr("ROOM_BUSY", ""), StringComparison.Ordinal)) == true);
        Do("click BackToPVPRoomBtn", "see UI_FriendPVPRoomMain");
        Both(() => UI.IsOpen(RoomScreens.FriendRoom) && Match.ListMemberInfo.Count == 2);
    }

    [Fact]
    public void A_season_match_is_over_when_three_heroes_are_beaten()
    {
        Begin();
        BringTeams();
        MeetForSeason();
        // The second hero can't leave the yard, either.
        Do("put 24.5 3", "hold A");
        // Until he comes the panel of the first one shows, dark, that somebody will.
        Both(() => StageUpdate.GetMainPlayerVC() is null);
        Assert.True(BattleInfoUI.Instance!.SceneObject.GetAllBelow<HeroSlot>().First().SceneObject.IsOn);
        Both(() => StageUpdate.GetMainPlayerVC() is { CharacterID: 2, LockInput: false });
        Controller2D body = StageUpdate.GetMainPlayerVC()!.Controller;
        VInt3 home = body.LogicPosition;
        body.SetLogicPosition(new(new Vector3(-9, 3, 0)));
        Both(() => body.LogicPosition.vec3.X > 0, 2);
        body.SetLogicPosition(home);
        LetGuestWin(from: 24.5f);
        Do("read +");
        Assert.Equal((0, 0, 3), Last());

        // Once more, and whoever doesn't lead wins: the servers count what both have seen.
        ((PvpEndUI)UI.Find(RoomScreens.DuelResult)!).OnClickCloseBtn();
        Do("click LeaveBtn", "gone UI_PvpEnd", "see UI_Qualifing within 60", "wait 2");
        Both(() => UI.Find(RoomScreens.Season) is VarnoUIBase { IsLock: false } && !UIManager.Instance.IsLoading);
        MeetForSeason(isAgain: true);
        VarnoCharacter hurt = StageUpdate.GetMainPlayerVC()!;
        Do("put 24.5 3", "hold A");
        Both(() => hurt.Hp < hurt.MaxHp, 20);
        Do("release A", "put 4.5 3");
        PlayOn(2);
        float left = (float)hurt.Hp / hurt.MaxHp;
        LetHostWin();
        Assert.Contains(((PvpEndUI)UI.Find(RoomScreens.DuelResult)!).SceneObject.GetAllBelow<Gauge>(), health => Math.Abs(health.Amount - left) < 0.01f);
        Assert.Equal((1, 3, 0), Last());
        Assert.Equal(Data.HUNTERRANK_TABLE_DICT[1].n_PT_WIN, Ask(new RetrieveSeasonInfoReq()).SeasonInfoList[^1].Score);

        // Whoever wants another match and stops looking for it is back on the season's page.
        ((PvpEndUI)UI.Find(RoomScreens.DuelResult)!).OnClickReMathBtn();
        Both(() => UI.Find(RoomScreens.Match) is PvpMatchUI { IsLock: false });
        ((PvpMatchUI)UI.Find(RoomScreens.Match)!).OnClickCloseBtnSE();
        Both(() => !UI.IsOpen(RoomScreens.Match) && UIManager.Instance.LastUI == UI.Find(RoomScreens.Season), 5);

        static (int, int, int) Last() => Ask(new RetrievePVPRecordReq()).PVPRecordList[0] is var match ? (match.Result, match.KillCount, match.BeKilledCount) : default;
    }
}
