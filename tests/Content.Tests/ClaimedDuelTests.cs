using Varno.Battle;
using Varno.Game.Rooms;

namespace Varno.Content.Tests;

/// <summary>A changed game that leads a duel says in its middle that it has won. Whoever fights on there must not lose by a line that breaks for a moment.</summary>
[Trait("takes", "100 s")]
public sealed class ClaimedDuelTests : SharedGame
{
    /// <summary>What travels when whoever leads says how a battle has ended.</summary>
    private const int StageWords = 3, Decided = 14, State = 7;

    [Theory]
    [InlineData("never")]
    [InlineData("before the break")]
    [InlineData("during the break")]
    [InlineData("after the break")]
    [InlineData("while he looks away")]
    public void A_word_in_the_middle_of_a_duel_wins_nothing(string claims)
    {
        Meet(Courtyard);
        PlayOn(3);
        Assert.True(StageUpdate.bIsHost);
        string guest = Guest;
        if (claims == "before the break") Claim();
        PlayOn(8);
        Assert.StartsWith("guest", Other!.Now.State);
        if (claims != "while he looks away") Lines.Cut(guest);
        else
        {
            // His next question finds an answer that was there before it.
            Other.Say("away");
            Claim();
        }
        if (claims == "during the break")
        {
            Both(() => !Room.CheckPlayerIsInGame(guest), 20);
            Claim();
        }
        if (claims == "after the break")
            for (int i = 0; i < 8 * 60; i++)
            {
                StageUpdate.SyncStageObj(StageWords, State, $"{guest},1,{NoLives()}");
                PlayOn(1 / 60f);
            }
        PlayOn(12);
        Assert.NotEqual(DuelEnd.Won, EndForClaimant());
    }

    /// <summary>The changed game reports its win, and asks what the servers say.</summary>
    private DuelEnd EndForClaimant()
    {
        string room = PlayerNetManager.IdIn(Room.goStageData!.Room);
        Net.Send(new StageEndReq { StageID = Courtyard, Result = (sbyte)StageResult.Win, KillCount = 3 }, _ => { });
        PlayOn(1);
        DuelEndRes? end = null;
        Net.Send(new DuelEndReq { RoomID = room }, answer => end = answer);
        Both(() => end is not null, 10);
        return end!.End;
    }

    /// <summary>His game has crashed. The next one knows nothing, and his rival tells it what he likes.</summary>
    [Theory]
    [InlineData("that he has won")]
    [InlineData("that no life is left")]
    [InlineData("nothing")]
    public void Whoever_starts_his_game_anew_loses_no_duel_by_a_word(string says)
    {
        Meet(Courtyard);
        PlayOn(3);
        string guest = Guest;
        StageUpdate stage = StageResManager.GetStageUpdate()!;
        Other!.Dispose();
        if (says == "that he has won") Claim();
        if (says == "nothing") stage.nRunStageCtrlCount++;
        Restart();
        int frames = 0;
        Both(() =>
        {
            if (says == "that no life is left") StageUpdate.SyncStageObj(StageWords, State, $"{guest},1,{new BattleState(stage).Write(isOver: false)}{NoLives()}");
            return frames++ > 20 * 60 && (says == "that he has won" || IsInFight());
        }, 60);
        if (says == "that he has won") Assert.Equal(DuelEnd.Drawn, EndForClaimant());
    }

    /// <summary>Takes something from him, in both games.</summary>
    private void Hit(VarnoCharacter rival)
    {
        BulletBase.DmgStack told = Fight.Now.Hit;
        told.Begin(rival, Host, 1000);
        rival.Hurt(new() { dmg = 1000, owner = Host });
        told.End(rival);
        told.Send();
        PlayOn(2);
    }

    /// <summary>He has lost a life and some health, or lies there, and that is how he comes back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_duel_goes_on_after_a_crash_and_somebody_wins_it(bool lies)
    {
        Meet(Courtyard);
        PlayOn(2);
        Fall();
        VarnoCharacter rival = StageUpdate.GetPlayerByID(Guest)!;
        Hit(rival);
        if (lies)
        {
            Do("fall");
            Both(rival.IsDead, 5);
        }
        int health = rival.Hp;
        Other!.Dispose();
        PlayOn(1);
        Return();
        AssertAlike();
        if (lies) Stand();
        else
        {
            Assert.Equal(health, StageUpdate.GetPlayerByID(Guest)!.Hp);
            Fall();
        }
        Do("fall");
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 30);
        Do("read Lost");
        Assert.Contains(Scenes.FindAll<Text>(), text => text.IsWorking && text.Value == "Won");

        void Fall()
        {
            Do("fall");
            PlayOn(1);
            Stand();
        }

        void Stand() => Both(() => StageUpdate.GetPlayerByID(Guest) is { Hp: > 0, LockInput: false } hero && hero.selfBuffManager.listBuffs.Count == 0, 30);
    }

    /// <summary>Nobody waits for whoever closes his game, and the next one heals him as little as it gives him time, also if it crashes before it has told how he stands.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_leaves_a_duel_and_comes_back_is_as_weak_as_before(bool crashes)
    {
        Meet(Courtyard);
        PlayOn(2);
        VarnoCharacter rival = StageUpdate.GetPlayerByID(Guest)!;
        Hit(rival);
        int health = rival.Hp;
        Assert.InRange(health, 1, rival.MaxHp - 1);
        Other!.Close();
        PlayOn(5);
        if (crashes)
        {
            Restart();
            Both(() => Other!.Now.State.Contains('@'));
            Other!.Dispose();
            PlayOn(1);
        }
        Return();
        AssertAlike();
        Assert.Equal(health, StageUpdate.GetPlayerByID(Guest)!.Hp);
    }

    /// <summary>What his rival's game says of its hits, and of how it burns him, is bounded by what a hero can do. Then both see the same health again.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(int.MaxValue, 0)]
    [InlineData(int.MaxValue, int.MaxValue)]
    public void No_words_of_one_moment_fell_a_rival(int damage, int leaves)
    {
        const int FighterWords = 4, GetsCondition = 1, Burns = 3;
        Meet(Courtyard);
        PlayOn(2);
        VarnoCharacter rival = StageUpdate.GetPlayerByID(Guest)!;
        StageUpdate.SyncStageObj(FighterWords, GetsCondition, $"{Guest},{Burns},{int.MaxValue},0,0,nobody", true);
        for (int i = 0; i < 100; i++) new BulletBase.DmgStack { sPlayerID = Guest, sShotPlayerID = Host, nDmg = damage, nHP = rival.MaxHp, nEndHP = leaves, nDmgHP = int.MaxValue }.Send();
        PlayOn(4);
        Assert.DoesNotContain("fallen", Other!.Now.State);
        AssertAlike();
        Assert.InRange(rival.Hp, 1, rival.MaxHp - 1);
    }

    /// <summary>He has lost none of his three heroes, whatever his rival tells with the end.</summary>
    [Fact]
    public void Nobody_takes_heroes_from_whoever_comes_back_to_a_match_of_the_season()
    {
        Begin();
        BringTeams();
        MeetForSeason();
        PlayOn(2);
        (string rival, string teams) = (Guest, Room.WriteSeason().Split('#')[0]);
        Lines.Cut(Host);
        Both(() => StageUpdate.bWaitReconnect, 20);
        (StateText all, var season) = (new(), new StateText());
        season.Pass($"{teams}#{JsonHelper.Serialize(new List<SeasonBattleInfoReq> { new() { PlayerID = Host, KillCount = 3 } })}");
        all.Pass("season");
        all.Pass(season.ToString());
        string claim = $"STSYNC,{StageWords},{Decided},{Room.GetPlayerTeam(rival)},1,{all}";
        SignalDispatcher.Instance.Dispatch(CB.NTBroadcastToRoom, NTBroadcastToRoom.GetRootAsNTBroadcastToRoom(new(FlatBufferCBHelper.CreateNTBroadcastToRoom(claim, rival).Data)));
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 60);
        Assert.Equal(0, Room.SeasonBeKilledCount);
        Assert.Contains(Scenes.FindAll<Text>(), text => text.IsWorking && text.Value == "A draw");
    }

    /// <summary>A changed game answers him for ever that it is busy.</summary>
    [Fact]
    public void Whoever_comes_back_plays_on_although_his_rival_tells_him_nothing()
    {
        Meet(Courtyard);
        PlayOn(3);
        StageResManager.GetStageUpdate()!.nRunStageCtrlCount++;
        Lines.Cut(Guest);
        Both(() => !IsInFight(), 20);
        Both(IsInFight, 25);
    }

    private bool IsInFight() => Other!.Now.State.StartsWith("guest ", StringComparison.Ordinal);

    /// <summary>How things stand, but whoever has been away has no life left.</summary>
    private static StateText NoLives()
    {
        (StateText all, var lives) = (new(), new StateText());
        foreach (int left in (int[])[3, 0]) lives.Pass(left);
        lives.Pass(60f);
        all.Pass("duel");
        all.Pass(lives.ToString());
        return all;
    }

    private static void Claim() => StageUpdate.SyncStageObj(StageWords, Decided, $"{Room.GetMainPlayerTeam()},1,{new BattleState(StageResManager.GetStageUpdate()!).Write(isOver: true)}");
}
