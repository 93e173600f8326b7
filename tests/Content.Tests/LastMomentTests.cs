using Varno.Battle;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Sparring;

namespace Varno.Content.Tests;

/// <summary>Somebody lies on the ground, loads, is away or shoots in the moment that decides a battle: both see the same end, get what it brings them, and are free at home afterwards.</summary>
[Trait("takes", "75 s")]
public sealed class LastMomentTests : SharedGame
{
    private const int Klapp = 11851, Roofs = 900021, FrameRate = 60;
    /// <summary>Seconds that a duel takes here.</summary>
    private const int Short = 12;

    /// <summary>One after the other, as on a long evening.</summary>
    private void Each(params (string What, Action Plays)[] cases)
    {
        foreach ((string what, Action plays) in cases)
        {
            try { plays(); }
            catch (Exception e) { throw new InvalidOperationException($"{what}: {e.Message}", e); }
            GoHome();
        }
    }

    [Fact]
    public void Whatever_happens_as_a_Warden_falls_both_have_won()
    {
        Begin(stages => (stages[Shared].s_STAGE, stages[Shared].w_BOSS_INTRO, stages[Shared].n_DIFFICULTY, stages[Shared].n_AP) = (stages[Klapp].s_STAGE, stages[Klapp].w_BOSS_INTRO, 1, 0));
        Practise();
        Come();
        Lines.Delay = .04;
        Each(
            ("The guest lies there", () => Win(() => Fall(host: false, guest: true))),
            ("The host lies there", () => Win(() => Fall(host: true, guest: false))),
            ("Both lie there", () => Win(() => Fall(host: true, guest: true))),
            ("The guest's game stands still", () => Win(() => { }, () => Frames(5 * FrameRate))),
            ("The guest's line breaks", () => Win(() => Lines.Cut(Guest), () => Frames(5 * FrameRate))),
            ("The guest's line breaks until nobody is there", () => Win(() => Lines.Cut(Guest), LetHostGo)),
            ("The host's line breaks", LetGuestWinAlone),
            ("The guest loads", () => Win(() =>
            {
                ComeBack();
                Both(() => Other!.Now.State.StartsWith(VarnoSceneManager.SCENE_NAME_STAGE_TEST, StringComparison.Ordinal), 200);
            })),
            ("The guest comes back when nobody is there", () => Win(() => Other!.Dispose(), () =>
            {
                LetHostGo();
                ComeBack();
            })));
    }

    /// <summary>He has seen the result, and is at home.</summary>
    private void LetHostGo()
    {
        Until(() => StageUpdate.IsRewardUI(), 60);
        LeaveResult(() => Frames());
    }

    /// <summary>They beat a Warden together. Something happens before it, something after it; then both read that they have won.</summary>
    private void Win(Action before, Action? after = null)
    {
        MeetWarden();
        before();
        Assert.True(Beat(leaves: 0));
        after?.Invoke();
        EndWon();
    }

    private void MeetWarden()
    {
        Gather();
        BeginTogether();
        Do("put 7.5 3");
        Both(() => UI.IsOpen(StageScreens.BossIntro), 30);
        // His card goes for both.
        Do("wait 1", "hold A", "wait .2", "release A");
        Both(() => !UI.IsOpen(StageScreens.BossIntro), 2);
        Both(() => Beat(leaves: 2000), 30);
    }

    private void Fall(bool host, bool guest)
    {
        if (guest) Do("fall");
        if (host) StageUpdate.GetMainPlayerVC()!.Hurt(new() { dmg = 1_000_000 });
        PlayOn(1);
    }

    private void ComeBack()
    {
        Other!.Dispose();
        Restart();
    }

    /// <summary>The host strikes him, and all hear of it. Some moves let nobody hurt him.</summary>
    private static bool Beat(int leaves)
    {
        EnemyControllerBase boss = Fight.Now.Foes.Select(f => f.mEnemy).First(f => f is { IsBoss: true })!;
        BulletBase.DmgStack told = Fight.Now.Hit;
        told.Begin(boss, Host, boss.Hp - leaves);
        boss.Hurt(new() { dmg = boss.Hp - leaves, owner = Host });
        told.End(boss);
        told.Send();
        return boss.Hp <= leaves;
    }

    /// <summary>The host's game stands still, and he hears nothing of it until it is long over.</summary>
    private void LetGuestWinAlone()
    {
        MeetWarden();
        Lines.Cut(Host);
        // Whatever waits on a line goes by this game's clock, which stands now.
        (double delay, Lines.Delay) = (Lines.Delay, 0);
        Other!.Say("play 120 within 130");
        while (Other.Now.Task != "idle") LetGuestGoOn(FrameRate);
        Lines.Delay = delay;
        EndWon();
    }

    private void EndWon()
    {
        Both(() => StageUpdate.IsRewardUI() || VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP, 60);
        Do("see GoOnBtn within 200");
        Assert.Equal(StageResult.Win, StageHelper.Instance.eLastStageResult);
        if (StageUpdate.IsRewardUI()) LeaveResult(() => PlayOn(.02f));
        // The first keys only hurry a result that still counts up.
        for (int i = 0; i < 20 && !Other!.Now.State.StartsWith(VarnoSceneManager.SCENE_NAME_HOMETOP, StringComparison.Ordinal); i++) Do("key Escape", "wait 1");
    }

    [Fact]
    public void A_duel_ends_alike_for_both()
    {
        Begin(stages =>
        {
            stages[Courtyard].n_TIME = stages[Garden].n_TIME = Short;
            (stages[Roofs].n_RANK, stages[Roofs].s_PRE) = (1, "");
        });
        Practise();
        Come();
        Lines.Delay = .15;
        Each(("A shot flies as the time ends", ShootAtTheEnd), ("The time ends, and nobody was hit", LetTimeEnd), ("Both fall in the same moment", FallTogether), ("The host wins the flag in the last moment", () => TakeFlag(host: true)), ("The guest does", () => TakeFlag(host: false)),
            ("The host has lost, and says otherwise", LieAboutTheEnd), ("The host says that he has won the flag", LieAboutTheFlag),
            ("The rival's line breaks", () => BeatWhoIsAway(() => Lines.Cut(Guest), () => { })), ("The rival's game has ended", () => BeatWhoIsAway(Other!.Dispose, ComeBack)));
    }

    /// <summary>Both read the same, and go home.</summary>
    private void End(string? here = null)
    {
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 60);
        string read = Scenes.FindAll<Text>().First(text => text.IsWorking && text.Value is "Won" or "Lost" or "A draw").Value;
        if (here is not null) Assert.Equal(here, read);
        Do(read switch { "Won" => "read Lost", "Lost" => "read Won", _ => "read A draw" });
        EndDuel();
    }

    private void ShootAtTheEnd()
    {
        Gather(Courtyard);
        BeginTogether();
        Do("put 9 3");
        PlayOn(Short - 7);
        UI.Find(RoomScreens.DuelBar)!.SetTime(3);
        PlayOn(2.55f);
        Do("hold A");
        End();
    }

    /// <summary>A strong weapon gives one of them more health, but nobody has lost any.</summary>
    private void LetTimeEnd()
    {
        const int StormMill = 9;
        Give(RewardType.Weapon, StormMill);
        Ask(new WeaponWieldReq { WeaponID = StormMill, WieldPart = 1 });
        Gather(Courtyard);
        BeginTogether();
        Assert.Distinct(Fight.Now.Players.Select(hero => hero.MaxHp));
        End("A draw");
    }

    /// <summary>Each of them with his last life, and before he can have heard of the other one.</summary>
    private void FallTogether()
    {
        Gather(Roofs);
        BeginTogether();
        FallTogetherAlways();
        End("A draw");
    }

    private void FallTogetherAlways()
    {
        for (int left = VarnoConst.PVP_1VS1_CONTINUE; left > 0; left--)
        {
            Both(() => Fight.Now.Players.Count == 2 && Fight.Now.Players.TrueForAll(hero => hero is { Hp: > 0, LockInput: false } && hero.selfBuffManager.listBuffs.Count == 0));
            Other!.Say("fall");
            StageUpdate.GetMainPlayerVC()!.Hurt(new() { dmg = 1_000_000 });
            PlayOn(1);
        }
    }

    /// <summary>His rival's game stood still for so long that he has read of a lost battle. Then it goes on.</summary>
    [Fact]
    public void No_note_lies_over_the_end_of_a_duel()
    {
        Meet(Courtyard);
        StageUpdate.ReqChangeHost();
        Both(() => GuestLeads, 5);
        StageResManager.GetStageUpdate()!.PauseCommonOut(true);
        Both(() => UI.Find(CommonUI.Urgent) is { IsLock: false }, 5);
        for (int left = VarnoConst.PVP_1VS1_CONTINUE; left > 0; left--) Do("fall", "wait 10");
        End("Won");
        Assert.False(UI.IsOpen(CommonUI.Urgent));
    }

    [Fact]
    public void When_the_last_heroes_of_a_season_match_fall_together_neither_has_health_left()
    {
        Begin();
        BringTeams();
        MeetForSeason();
        FallTogetherAlways();
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 60);
        Do("read A draw");
        PlayOn(2);
        DuelRow[] rows = [.. ((PvpEndUI)UI.Find(RoomScreens.DuelResult)!).SceneObject.GetAllBelow<DuelRow>().Where(row => row.SceneObject.IsOn)];
        Assert.Equal(6, rows.Length);
        Assert.All(rows, row => Assert.Equal(0, row.SceneObject.GetAllBelow<Gauge>().Single().Amount));
    }

    /// <summary>The new day has brought 3,000 coppers of its own.</summary>
    [Fact]
    public void A_duel_at_five_in_the_morning_tells_what_it_has_brought_itself()
    {
        DateTime morning = new(2026, 12, 22, 5, 0, 0);
        WallClock.Set(morning.AddSeconds(-40));
        Meet(Courtyard);
        Both(() => WallClock.UtcNow > morning.AddSeconds(1));
        LetHostWin();
        Assert.Equal(["+300"], Scenes.FindAll<Text>().Where(text => text.IsWorking && text.Value.StartsWith("+", StringComparison.Ordinal)).Select(text => text.Value));
        EndDuel();
    }

    private static (string Id, StageSLBase Place) Flag => Fight.Now.Things.Where(thing => thing.Value.Transform.Find("bar") is not null).Select(thing => (thing.Key, thing.Value)).Single();

    /// <summary>The time is over before the other one can hear of it.</summary>
    private void TakeFlag(bool host)
    {
        const float Takes = 3;
        Gather(Garden);
        BeginTogether();
        PlayOn(Short - 7);
        if (host) StageUpdate.GetMainPlayerVC()!.Controller.SetLogicPosition(new(new Vector3(17.5f, 6, 0)));
        else Do("put 17.5 6");
        Transform bar = Flag.Place.Transform.Find("bar")!;
        Both(() => bar.SceneObject.IsOn && bar.LocalScale.X > .2f);
        BattleInfoUI.Instance!.ShowStageCountDownTime(Short - (1 - bar.LocalScale.X) * Takes - .05f);
        End(host ? "Won" : "Lost");
    }

    /// <summary>He has never been there. His rival plays on, and neither has won.</summary>
    private void LieAboutTheFlag()
    {
        Gather(Garden);
        BeginTogether();
        StageUpdate.SyncStageObj(Flag.Id, 1, "1");
        StageUpdate.SyncStageObj(3, 12, "600,0,300");
        StageUpdate.SyncStageObj(3, 10, "0,0");
        BattleInfoUI.Instance!.NetSetFlagScore(600, 0, 300);
        PlayOn(4);
        Do("time 1");
        End("A draw");
    }

    /// <summary>A changed game has its own count of lives, and tells everybody that it has won. The servers believe neither.</summary>
    private void LieAboutTheEnd()
    {
        Gather(Courtyard);
        BeginTogether();
        Assert.True(StageUpdate.bIsHost);
        Fall(host: true, guest: false);
        // It is really late.
        Do("time 3");
        var forged = new StateText();
        forged.Pass(VarnoConst.PVP_1VS1_CONTINUE);
        forged.Pass(1);
        forged.Pass(2f);
        ((PvpBarUI)UI.Find(RoomScreens.DuelBar)!).Pass(new(forged.ToString()));
        End("A draw");
    }

    /// <summary>He is waited for, but not for ever. Then he stands there, and has three lives. When he comes back everybody else is at home, and he reads how it has ended.</summary>
    private void BeatWhoIsAway(Action leaves, Action comesBack)
    {
        Gather(Roofs);
        BeginTogether();
        string guest = Guest;
        leaves();
        Until(() =>
        {
            if (StageUpdate.GetPlayerByID(guest) is { Hp: > 0 } rival && rival.selfBuffManager.listBuffs.Count == 0) rival.Hurt(new() { dmg = rival.MaxHp, owner = Host });
            return UI.IsOpen(RoomScreens.DuelResult);
        }, 90);
        Assert.Contains(Scenes.FindAll<Text>(), text => text.IsWorking && text.Value == "Won");
        ((PvpEndUI)UI.Find(RoomScreens.DuelResult)!).OnClickCloseBtn();
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false }, 60);
        comesBack();
        Do("see UI_PvpEnd within 200", "read Lost", "read 100%", "wait 4", "click LeaveBtn", "gone UI_PvpEnd");
    }
}
