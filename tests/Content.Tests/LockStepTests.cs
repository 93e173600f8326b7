using System.Globalization;
using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Rooms;

namespace Varno.Content.Tests;

/// <summary>Games stutter and hang in the middle of a duel, lines break, and the server hangs: both players wait for each other, and nobody gains by it.</summary>
[Trait("takes", "75 s")]
public sealed class LockStepTests : SharedGame
{
    /// <summary>Seconds in which one may fight while the other one can't.</summary>
    private const float Longest = 1.7f;

    private float _alone;

    private static bool IsPaused => VarnoGameManager.Instance.IsGamePause;
    private bool IsGuestHeld => Other!.Now.State.Split(' ')[0].EndsWith("-held", StringComparison.Ordinal);

    /// <summary>What the duel's clock says.</summary>
    private static float Left
    {
        get
        {
            var state = new StateText();
            ((PvpBarUI)UI.Find(RoomScreens.DuelBar)!).Pass(state);
            return float.Parse(state.ToString().Split(';')[2], CultureInfo.InvariantCulture);
        }
    }

    private void Pass(float seconds, bool isGuestHung = false)
    {
        for (; seconds > 0; seconds -= 1 / 60f)
        {
            if (isGuestHung) Frames();
            else PlayOn(1 / 60f);
            if (IsPaused != (isGuestHung || IsGuestHeld)) _alone += 1 / 60f;
        }
    }

    /// <summary>The guest's game does nothing, and then sees that time has passed.</summary>
    private void Stall(float seconds)
    {
        Pass(seconds, isGuestHung: true);
        Other!.Say(FormattableString.Invariant($"stall {seconds}"));
    }

    private void Hang(float seconds)
    {
        Lines.IsStuck = true;
        Pass(seconds);
        Lines.IsStuck = false;
    }

    /// <summary>Both are asked whether they try again.</summary>
    private void LoseServer()
    {
        Lines.IsDown = true;
        Both(() => UI.Find(CommonUI.Id) is { IsLock: false }, 30);
        Do("see btnYes within 30");
        Pass(4);
        Lines.IsDown = false;
        UI.Find(CommonUI.Id)!.OnClickYes();
        Do("click btnYes");
    }

    private void Begin(float delay)
    {
        Meet(Courtyard);
        Lines.Delay = delay;
        PlayOn(3);
    }

    /// <summary>Seconds by which the duel's clock and the fight may differ: for so long one goes on whose rival has lost his line.</summary>
    private const float Unlike = .8f;

    [Fact]
    public void Nobody_gains_by_a_break()
    {
        Begin(delay: .04f);
        foreach ((string what, float lasts, Action breaks) in new (string, float, Action)[]
        {
            ("a stutter", 2, () => Stall(.4f)), ("a game hangs", 2, () => Stall(2)), ("a game hangs for longer", 2, () => Stall(5)),
            ("the guest's line breaks", 15, () => Lines.Cut(Guest)), ("the host's line breaks", 15, () => Lines.Cut(Host)),
            ("nobody reaches the server", 15, LoseServer), ("the server hangs", 2, () => Hang(5)), ("the server hangs for so long that the lines are given up", 15, () => Hang(15)),
        })
        {
            int ticks = GameLogicUpdateManager.GameFrame;
            (_alone, float left) = (0, Left);
            breaks();
            for (float waited = 0; IsPaused || IsGuestHeld || waited == 0; waited += .1f)
            {
                Assert.True(waited <= lasts, $"{what}: here {FightState.Now()}, there {Other!.Now.State}");
                Pass(.1f);
            }
            Pass(1);
            float played = (GameLogicUpdateManager.GameFrame - ticks) * GameLogicUpdateManager.m_fFrameLen;
            Assert.True(_alone < Longest && MathF.Abs(left - Left - played) < Unlike, $"{what}: one has fought alone for {_alone} s, the clock has gone on by {left - Left} s, and the fight by {played} s");
            Pass(2);
        }
    }

    /// <summary>The guest sees his rival fall, and nobody hears of it. It counts for both, or for neither.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(14)]
    public void A_last_hit_that_nobody_hears_decides_nothing_alone(float deaf)
    {
        BeginLastLife();
        Lines.IsStuck = true;
        Other!.Say("hold A");
        Pass(deaf);
        Lines.IsStuck = false;
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 30);
        Assert.Contains(Scenes.FindAll<Text>(), text => text.IsWorking && text.Value == "Lost");
        Do("release A", "read Won");
    }

    /// <summary>He has been waited for long enough. The second time his rival beats who stands there, however soon he is back.</summary>
    [Fact]
    public void Whoever_has_used_up_the_patience_can_be_beaten_while_he_is_away()
    {
        Begin(delay: .04f);
        string guest = Guest;
        for (int i = 0; i < 2; i++)
        {
            Do("fall");
            PlayOn(1);
            Both(() => StageUpdate.GetPlayerByID(guest) is { Hp: > 0, LockInput: false } hero && hero.selfBuffManager.listBuffs.Count == 0, 30);
        }
        Stall(15);
        AssertTogether();
        Lines.Cut(guest);
        int away = 0;
        for (; !StageResManager.GetStageUpdate()!.IsEnd; away++)
        {
            Assert.True(away < 19 * 60, FightState.Now());
            Pass(1 / 60f, isGuestHung: true);
            if (!IsPaused && StageUpdate.GetPlayerByID(guest) is { Hp: > 0 } rival && rival.selfBuffManager.listBuffs.Count == 0) rival.Hurt(new() { dmg = rival.MaxHp, owner = Host });
        }
        Other!.Say($"stall {away / 60}");
        Do("see UI_PvpEnd within 60", "read Lost");
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 30);
        Assert.Contains(Scenes.FindAll<Text>(), text => text.IsWorking && text.Value == "Won");
    }

    /// <summary>The guest sees the last of three heroes fall, and a line breaks before his rival hears of it. He stands again for both, and the next hit counts for both.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_season_s_last_hit_that_is_lost_with_a_line_is_struck_again(bool withOwnLine)
    {
        Begin();
        BringTeams();
        MeetForSeason();
        Lines.Delay = .04;
        LeaveOneHit();
        Do("put 24.5 3", "hold A");
        Both(() => Other!.Now.State.Contains($"{Host}:0/", StringComparison.Ordinal), 5);
        Lines.Cut(withOwnLine ? Guest : Host);
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 15);
        Assert.Contains(Scenes.FindAll<Text>(), text => text.IsWorking && text.Value == "Lost");
        Do("release A", "read Won within 2");
    }

    /// <summary>One more hit beats the host, and the guest stands before him.</summary>
    private void BeginLastLife()
    {
        Begin(delay: .04f);
        LeaveOneHit();
        Do("put 9 3", "wait .5");
        Both(() => MathF.Abs(StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X - 9) < 1, 30);
    }

    private void LeaveOneHit()
    {
        for (int i = 0; i < 2; i++)
        {
            Hit(leaves: 0);
            Both(() => StageUpdate.GetMainPlayerVC() is { Hp: > 0, LockInput: false } hero && hero.selfBuffManager.listBuffs.Count == 0, 30);
        }
        Hit(leaves: 1);

        static void Hit(int leaves)
        {
            VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
            BulletBase.DmgStack told = Fight.Now.Hit;
            told.Begin(hero, Guest, hero.Hp - leaves);
            hero.Hurt(new() { dmg = hero.Hp - leaves, owner = Guest });
            told.End(hero);
            told.Send();
        }
    }

    /// <summary>His rival can only tell him how things stand when the next hero is there, who must not wait for both to go on.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]        // before he hears it his rival's line breaks, too, and he leads
    public void Whoever_comes_back_between_two_heroes_is_soon_in_the_fight(bool own, bool areBothAway)
    {
        Begin();
        BringTeams();
        MeetForSeason();
        PlayOn(2);
        if (own) StageUpdate.GetMainPlayerVC()!.Hurt(new() { dmg = 1_000_000 });
        else Do("fall");
        PlayOn(1);
        Lines.Cut(Host);
        PlayOn(1);
        if (areBothAway)
        {
            Both(() => StageUpdate.bWaitReconnect, 5);
            PlayOn(.1f);
            Lines.Cut(Guest);
        }
        Both(IsTogether, 8);
        AssertAlike();
    }

    /// <summary>The host has told how things stood before that. It mustn't bring him back here alone.</summary>
    [Theory]
    [InlineData(.1f)]
    [InlineData(.4f)]       // he has asked again before the first answer comes
    public void Whoever_falls_as_he_comes_back_lies_there_for_both(float delay)
    {
        Begin(delay);
        AppEvents.Pause(true);
        AppEvents.Pause(false);
        // His question is on its way, and nothing stands still yet.
        PlayOn(1 / 60f);
        StageUpdate.GetMainPlayerVC()!.Hurt(new() { dmg = 1_000_000 });
        PlayOn(2);
        Assert.True(StageUpdate.GetMainPlayerVC()!.Hp < 1);
        Assert.Contains($"{Host}:0/", Other!.Now.State);
        AssertTogether();
    }

    /// <summary>Here he has fallen, but the host knows better. When he falls once more it counts.</summary>
    [Fact]
    public void A_rival_who_stands_after_all_can_fall_again()
    {
        Begin(delay: 0);
        StageUpdate stage = StageResManager.GetStageUpdate()!;
        VarnoCharacter rival = StageUpdate.GetPlayerByID(Guest)!;
        string told = new BattleState(stage).Write(isOver: false);
        rival.Hurt(new() { dmg = rival.Hp, owner = Host });
        new BattleState(stage).Read(told, isOver: false);
        Assert.True(rival.Hp > 0);
        rival.Hurt(new() { dmg = rival.Hp, owner = Host });
        var state = new StateText();
        ((PvpBarUI)UI.Find(RoomScreens.DuelBar)!).Pass(state);
        Assert.Contains($"{VarnoConst.PVP_1VS1_CONTINUE - 1}", state.ToString().Split(';')[..2]);
    }

    [Fact]
    public void Whoever_waits_can_leave_and_has_lost_then()
    {
        Begin(delay: .04f);
        BattleInfoUI.Instance!.OnClickOption();
        Assert.Null(UI.Find(CommonUI.Id));
        Pass(2.5f, isGuestHung: true);
        BattleInfoUI.Instance!.OnClickOption();
        Until(() => UI.Find(CommonUI.Id) is { IsLock: false }, 2);
        UI.Find(CommonUI.Id)!.OnClickYes();
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false }, 60);
        Other!.Say("stall 5");
        Do("see UI_PvpEnd within 60", "read Won");
    }

    [Fact]
    public void Nobody_waits_for_ever()
    {
        Begin(delay: .04f);
        Stall(30);
        Assert.False(IsPaused);
        Assert.InRange(_alone, 8, 13);
        AssertTogether();
    }
}
