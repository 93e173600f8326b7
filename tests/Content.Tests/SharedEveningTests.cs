using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Rooms;
using Varno.Screens.Rooms;
using Varno.Screens.Sparring;

namespace Varno.Content.Tests;

/// <summary>A whole evening of two friends, with everything that goes wrong on one. Afterwards neither owes anything to a battle that is over.</summary>
[Trait("takes", "95 s")]
public sealed class SharedEveningTests : SharedGame
{
    [Fact]
    public void Two_friends_play_one_thing_after_the_other() => PlayAll(0);

    [Fact]
    public void Late_news_don_t_spoil_the_evening() => PlayAll(.075);

    private void PlayAll(double delay)
    {
        Begin();
        Practise();
        BringTeams();
        Lines.Delay = delay;
        PlayStage();
        SparThreeTimes();
        PlayForSeason();
        PullAtFlag();
        LeaveEachOther();
        PlayAlone();
    }

    /// <summary>A line breaks while the stage loads, and one of them starts his game anew in the middle.</summary>
    private void PlayStage()
    {
        Gather();
        Both(() => VarnoSceneManager.Instance.IsBattleScene && Room.ListMemberInfo.Count == 2, 30);
        Lines.Cut(Guest);
        BeginTogether();
        Tourist tourist = new(Environment.GetEnvironmentVariable("VARNO_ASSETS")!);
        Both(() => tourist.Go(8), 10);
        Other!.Dispose();
        Return();
        Other!.Say("play 300 within 400");
        Both(() => tourist.Go(300), 400);
        Both(() => Other.Now.Task == "idle", 60);
        LeaveResult(() => PlayOn(.02f));
        // The first click only hurries a result that still counts up.
        // Both go back to where they came from, also the one who has started anew.
        Do("wait 12", "click GoOnBtn", "see UI_CoopStageSelectUI within 60");
        GoHome();
    }

    /// <summary>They stay in one room for three duels. Each time something else breaks.</summary>
    private void SparThreeTimes()
    {
        Gather(Courtyard);
        for (int i = 0; ; i++)
        {
            BeginTogether();
            switch (i)
            {
                case 0:
                    Other!.Dispose();
                    PlayOn(0);
                    Return();
                    break;
                case 1: Lines.Cut(Host); break;
                case 2: Do("away"); break;
            }
            AssertTogether();
            LetGuestWin(from: 9);
            if (i == 2) break;
            ((PvpEndUI)UI.Find(RoomScreens.DuelResult)!).OnClickBackToPVPRoom();
            Both(() => UI.IsOpen(RoomScreens.FriendRoom));
            Do("click BackToPVPRoomBtn", "see UI_FriendPVPRoomMain", "wait 1", "click MemberBtn");
            Both(() => Match.ListMemberInfo is [_, { bPrepared: true }]);
            ((RoomUI)UI.Find(RoomScreens.FriendRoom)!).OnClickBtnStart();
        }
        EndDuel();
    }

    private void PlayForSeason()
    {
        MeetForSeason();
        Lines.Cut(Guest);
        AssertTogether();
        FellWithoutNews();
        AssertTogether();
        LetGuestWin(from: 24.5f);
        EndDuel();
    }

    /// <summary>Here the guest's hero falls, but the line breaks before he hears of the blow: he stands, and is seen again.</summary>
    private void FellWithoutNews()
    {
        VarnoCharacter rival = StageUpdate.GetPlayerByID(Guest)!;
        Both(() => rival.selfBuffManager.listBuffs.Count == 0, 20);
        BulletBase.DmgStack told = Fight.Now.Hit;
        told.Begin(rival, Host, rival.Hp);
        rival.Hurt(new() { dmg = rival.Hp, owner = Host });
        told.End(rival);
        Assert.True(rival.Hp <= 0);
        told.Send();
        Lines.Cut(Host);
        PlayOn(8);
    }

    /// <summary>The flag belongs to whoever stands by it alone, and whoever falls rises again, with his face to the fight.</summary>
    private void PullAtFlag()
    {
        Gather(Garden);
        BeginTogether();
        Lines.Cut(Host);
        AssertTogether();
        string away = IsRightOfFlag() ? "Right" : "Left";
        Do("hold " + away, "wait .2", "release " + away, "fall");
        Both(() => !IsUp());
        Both(() => IsTogether() && IsUp(), 30);
        Assert.Equal(IsRightOfFlag() ? CharacterDirection.LEFT : CharacterDirection.RIGHT, StageUpdate.GetPlayerByID(Guest)!.direction);
        Do("put 17.5 6");
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 170);
        Do("read Won", "wait 4");
        EndDuel();
    }

    private static bool IsRightOfFlag() => StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X > 17.5f;
    private bool IsUp() => Fight.Now.Players.Exists(hero => hero.sPlayerID == Guest && hero.Hp > 0);

    /// <summary>Once the guest gives the stage up first, once the host does. Whoever is left plays on.</summary>
    private void LeaveEachOther()
    {
        // Nobody gets into a room that isn't there.
        RoomDoor.Instance.Enter("PVE[none]", null);
        Both(() => UI.Find(CommonUI.Id) is { IsLock: false });
        GoHome();
        Gather();
        BeginTogether();
        LetGuestGo();
        Both(() => Fight.Now.Players.Count == 1, 10);
        LetHostGo();
        GoHome();
        Gather();
        BeginTogether();
        LetHostGo();
        Both(() => Other!.Now.State.StartsWith("host ", StringComparison.Ordinal), 20);
        Do("play 3");
        LetGuestGo();
        GoHome();
    }

    private void LetGuestGo() => Do("key Escape", "see UI_BattleSetting", "click QuitBtn", "see btnYes", "wait .5", "click btnYes", "scene hometop within 60");

    private void LetHostGo()
    {
        BattleInfoUI.Instance!.OnClickExitBtn();
        Both(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP, 30);
    }

    private void PlayAlone()
    {
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[111], Servers));
        Do("stage 111", "play 3");
        Both(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        Lines.IsDown = true;
        PlayOn(3);
        Assert.False(StageResManager.GetStageUpdate()!.IsEnd);
        Assert.StartsWith("host ", Other!.Now.State, StringComparison.Ordinal);
    }
}
