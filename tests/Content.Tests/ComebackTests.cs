using System.Globalization;
using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Lines break, games are started anew, hosts go: the battle goes on, and is the same for all who are in it.</summary>
[Trait("takes", "95 s")]
public sealed class ComebackTests : SharedGame
{
    private const int Klapp = 11851, MovingDay = 11901;

    [Fact]
    public void Lines_that_break_in_a_battle_lead_back_into_it()
    {
        Meet();
        string guest = Guest;
        Lines.Cut(guest);
        Both(() => !Room.CheckPlayerIsInGame(guest), 20);
        AssertTogether();
        // The host's line: his friend leads from then on.
        Lines.Cut(Host);
        Both(() => !StageUpdate.bIsHost && GuestLeads, 20);
        AssertTogether();
        // Both at once: whoever is back first leads.
        Lines.Cut(guest);
        Lines.Cut(Host);
        PlayOn(1);
        AssertTogether();
        Assert.NotEqual(StageUpdate.bIsHost, GuestLeads);
    }

    /// <summary>The host's scene is longer than anybody waits for an answer, and his game is slow besides.</summary>
    [Fact]
    public void Whoever_comes_back_in_the_middle_of_a_scene_waits_for_its_end()
    {
        Meet();
        string guest = Guest;
        StageUpdate stage = StageResManager.GetStageUpdate()!;
        stage.nRunStageCtrlCount++;
        Lines.Cut(guest);
        for (int frame = 0; frame < 15 * 60; frame++)
        {
            Step();
            LetGuestGoOn(1);
        }
        stage.nRunStageCtrlCount--;
        AssertTogether();
    }

    [Fact]
    public void A_line_that_breaks_while_the_stage_loads_costs_nothing()
    {
        Begin();
        Gather();
        Both(() => VarnoSceneManager.Instance is { IsBattleScene: true } && Room.ListMemberInfo.Count == 2, 30);
        Lines.Cut(Guest);
        BeginTogether();
        AssertTogether();
    }

    /// <summary>He puts the window away, and when he looks again his line is silent for a while. That costs time, not the battle.</summary>
    [Theory]
    [InlineData(Shared)]
    [InlineData(Courtyard)]
    public void Whoever_comes_back_to_a_silent_line_waits_for_it(int stage)
    {
        Meet(stage);
        Lines.IsStuck = true;
        AppEvents.Pause(true);
        AppEvents.Pause(false);
        PlayOn(8);
        Lines.IsStuck = false;
        AssertTogether();
    }

    /// <summary>The server hangs for longer than a line lasts, and foes that his friend leads stand still here.</summary>
    [Fact]
    public void Whoever_has_no_line_for_long_reads_why_nothing_moves()
    {
        Meet();
        Lines.IsStuck = true;
        Both(() => UI.Find(CommonUI.Urgent) is { IsLock: false }, 20);
        Lines.IsStuck = false;
        AssertTogether();
        Assert.False(UI.IsOpen(CommonUI.Urgent));
    }

    /// <summary>A wireless network drops out for some seconds, in the fight or on the way into it: the game asks, and whoever tries again plays on.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_server_that_can_t_be_reached_at_once_costs_only_time(bool loads)
    {
        Begin();
        Gather();
        if (loads) Both(() => VarnoSceneManager.Instance is { IsBattleScene: true } && Room.ListMemberInfo.Count == 2, 30);
        else BeginTogether();
        Lines.IsDown = true;
        Both(() => UI.Find(CommonUI.Id) is { IsLock: false }, 30);
        Do("see btnYes within 30");
        PlayOn(3);
        Lines.IsDown = false;
        UI.Find(CommonUI.Id)!.OnClickYes();
        Do("click btnYes");
        // Whoever is there first isn't alone with the foes for nothing.
        Do("hold A");
        BeginTogether();
        Do("release A");
        AssertTogether();
        // The keys work here, too.
        float from = StageUpdate.GetMainPlayerTrans()!.Position.X;
        Keyboard.Feed("Right", true);
        PlayOn(1);
        Keyboard.Feed("Right", false);
        Assert.True(StageUpdate.GetMainPlayerTrans()!.Position.X > from + 1);
        AssertAlike();
    }

    /// <summary>Klapp has sent out his gloves long before somebody comes back. Whoever stays alone with him for a while must be able to bear it; his friend is a new player.</summary>
    [Fact]
    public void A_fight_with_late_news_and_a_comeback_is_the_same_for_both()
    {
        MeetWarden(Klapp, door: 7.5f);
        PlayOn(20);
        Do("release A");
        Both(() => Called().Length == 2, 30);
        string[] gloves = Called();
        Other!.Dispose();
        Frames(8 * 60);
        Return();
        Assert.Equal(gloves, Called());
        AssertSameFight();
        // One has gone here alone, as after a shot that has missed him there. He holds nobody.
        Both(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 20);
        BattleState.AllCalled.First().BackToPool();
        PlayOn(6);
        AssertSameFight();
        Do("hold A");
        PlayOn(20);
        Do("release A");
        AssertSameFight();

        static string[] Called() => [.. BattleState.AllCalled.Select(foe => foe.sNetSerialID)];
    }

    /// <summary>Bulf's shelves come and go wherever he bumps into them, and others carry the rest.</summary>
    [Fact]
    public void Whatever_a_Warden_moves_stands_at_the_same_place_for_both()
    {
        MeetWarden(MovingDay);
        string before = Things(FightState.Now());
        Both(() => Things(FightState.Now()) != before, 60);
        // The guest's machine stops now and then, and he hears of several moves at once.
        for (int i = 0; i < 4; i++)
        {
            PlayOn(3);
            Frames(400);
        }
        Do("release A");
        AssertSameFight();
        Both(() => Things(FightState.Now()) == Things(Other!.Now.State), 5);

        static string Things(string state) => state[state.LastIndexOf('|')..];
    }

    /// <summary>While a friend's machine stands still, foes here may carry him off and beat him. He lies and stands where he himself has come to.</summary>
    [Fact]
    public void Whoever_was_beaten_while_he_was_away_is_where_his_own_game_has_him()
    {
        MeetWarden(MovingDay);
        Do("release A");
        VarnoCharacter friend = StageUpdate.GetPlayerByID(Guest)!;
        for (int times = 0; times < 2; times++)
        {
            PlayOn(2);
            float at = friend.Transform.Position.X;
            Frames(200);
            friend.Controller.SetLogicPosition(new(new Vector3(at + 5, 3, 0)));
            friend.HurtPercent(100, WeaponType.Buster, "");
            Frames(120);
            // He is back, or falls in the same moment.
            if (times == 0) Both(() => !friend.IsDead(), 5);
            Do("fall");
            PlayOn(2);
            Assert.True(friend.IsDead());
            Assert.InRange(friend.Transform.Position.X, at - 1, at + 1);
            if (times == 0) Both(() => !friend.IsDead(), 40);
        }
    }

    /// <summary>Some news of hits get lost on the way. How a friend stands he tells again and again, and the host tells it of foes.</summary>
    [Fact]
    public void Whoever_is_taken_for_strong_weak_or_beaten_is_soon_seen_as_he_is()
    {
        Meet();
        EnemyControllerBase foe = Fight.Now.Foes.Select(entry => entry.mEnemy).OfType<PhasedEnemy>().First(one => one.Activate);
        foe.TakeHealth(foe.Hp - 10, 0, 10);
        Both(() => Other!.Now.State.Contains($" {foe.sNetSerialID}:{foe.Hp}/", StringComparison.Ordinal), 4);
        VarnoCharacter friend = StageUpdate.GetPlayerByID(Guest)!;
        friend.TakeHealth(5, 0, friend.MaxHp - 5);
        Both(() => friend.Hp > 5, 4);
        friend.TakeHealth(0, 0, friend.MaxHp);
        friend.PlayerDead(false);
        Both(() => !friend.IsDead(), 4);
        Do("fall");
        Both(friend.IsDead, 4);
        PlayOn(1);
        Vector3 lies = friend.Transform.Position;
        friend.Controller.SetLogicPosition(new(lies + new Vector3(5, 0, 0)));
        Both(() => MathF.Abs(friend.Transform.Position.X - lies.X) < 1, 4);
        AssertTogether();
    }

    /// <summary>The host's line breaks while his friend's machine stands still: nobody answers him for a while.</summary>
    [Theory]
    [InlineData(9)]
    [InlineData(14)]
    public void Whoever_comes_back_waits_for_a_friend_who_stands_still(int seconds)
    {
        Meet();
        Lines.Cut(Host);
        Frames(seconds * 60);
        Assert.False(StageResManager.GetStageUpdate()!.IsEnd);
        AssertTogether();
    }

    /// <summary>Both are before him, and the guest shoots.</summary>
    private void MeetWarden(int stage, float door = 11.5f)
    {
        Begin(stages => (stages[Shared].s_STAGE, stages[Shared].w_BOSS_INTRO, stages[Shared].n_DIFFICULTY) = (stages[stage].s_STAGE, stages[stage].w_BOSS_INTRO, 2));
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT.Values.Max(row => row.n_TOTAL_RANKEXP));
        Lines.Delay = .075;
        Gather();
        BeginTogether();
        Do(string.Create(CultureInfo.InvariantCulture, $"put {door} 3"));
        // His card goes with the next key.
        Both(() => UI.IsOpen(StageScreens.BossIntro), 30);
        Do("wait 2", "hold A");
    }

    [Fact]
    public void Whoever_does_not_want_to_come_back_is_at_home()
    {
        Meet();
        Lines.IsDown = true;
        // He reads the question for as long as he likes.
        Both(() => UI.Find(CommonUI.Id) is { IsLock: false }, 30);
        Both(() => UI.Find(CommonUI.Id) is { IsLock: false }, 1);
        Other!.Dispose();
        Restart();
        Do("see UI_CommonMsg within 200", "click btnNo", "see PlayerBtn within 30");
        Both(() => Other.Now.State.EndsWith("free", StringComparison.Ordinal), 5);
    }

    /// <summary>Nobody is left who knows how the battle stood: whoever is back first begins anew, and the other one comes to him.</summary>
    [Fact]
    public void Two_who_have_both_closed_their_games_meet_again()
    {
        Begin();
        Come(2);
        Do(0, "open UI_CoopStageSelectUI", "click CreateBtn", "see UI_CreateRoom", "click ConfirmBtn", "see UI_CoopRoomMain");
        Do(1, "open UI_CoopStageSelectUI", "click RoomsBtn", "wait 1", "click JoinBtn", "see UI_CoopRoomMain", "wait 1", "click MemberBtn");
        Do(0, "wait 1", "click MasterBtn");
        Both(() => Others.TrueForAll(one => Sees(one, 2)));
        foreach (Guest one in Others) one.Dispose();
        PlayOn(1);
        Restart(0);
        Both(() => Sees(Others[0], 1), 200);
        Restart(1);
        Both(() => Others.TrueForAll(one => Sees(one, 2)), 200);

        static bool Sees(Guest one, int heroes) => one.Now.State.Split('|')[0] is var state && state.Split(' ')[0] is "host" or "guest" && state.Count(c => c == '@') == heroes;
    }
}
