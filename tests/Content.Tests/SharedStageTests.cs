using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Stages;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>Two games share a stage.</summary>
[Trait("takes", "80 s")]
public sealed class SharedStageTests : SharedGame
{
    /// <summary>The middle of the Tray Ferry before anybody has moved it.</summary>
    private const float Berth = 15.5f;

    private static Tourist NewTourist() => new(Environment.GetEnvironmentVariable("VARNO_ASSETS")!);

    [Fact]
    public void Two_players_see_the_same_battle_to_its_end()
    {
        Meet();
        AssertAlike();
        string start = FightState.Now();
        Do("hold Right", "wait 1", "release Right");
        AssertAlike();
        Assert.NotEqual(start, FightState.Now());

        // The host's clock counts for both.
        StageUpdate stage = StageResManager.GetStageUpdate()!;
        stage.fStageUseTime += 60;
        Other!.Say("play 300 within 400");
        Tourist tourist = NewTourist();
        string friend = Guest;
        bool hasShownIt = false;
        Both(() =>
        {
            hasShownIt |= StageUpdate.GetPlayerByID(friend)?.Exit.HasWon == true;
            return tourist.Go(300);
        }, 400);
        Assert.True(StageUpdate.IsRewardUI(), tourist.Whereabouts);
        Assert.True(hasShownIt, "the friend stands there as if he hadn't won");
        Both(() => Other.Now.Task == "idle", 60);
        Do(FormattableString.Invariant($"read {(int)stage.fStageUseTime / 60}:{(int)stage.fStageUseTime % 60:00}"));
    }

    /// <summary>Bees at his shoulder, and two moths that come along with a shot in the air. Whoever leaves takes his bees along.</summary>
    [Fact]
    public void A_friend_sees_whom_a_hero_has_called_and_for_as_long()
    {
        const int OchraHarbour = 119, Moths = 30042;
        Begin(more: content => ChangedDesign.Write<CHARACTER_TABLE>(content, heroes => heroes[OchraHarbour].n_INITIAL_SKILL3 = Moths));
        Servers.Give(Other!.Now.State.Split(' ')[2], RewardType.Character, OchraHarbour, 1);
        Come();
        Do($"hero {OchraHarbour}");
        Gather();
        BeginTogether();
        Do("hold Q", "wait .1", "release Q");
        Both(() => Bees() == 1, 5);
        PlayOn(1);
        Assert.Equal(1, Bees());
        Do("hold S", "wait .2", "release S", "hold A", "wait .1", "release A");
        int most = 0;
        Both(() => (most = Math.Max(most, Flying())) > 0 && Flying() == 0, 5);
        Assert.Equal(2, most);
        string friend = Guest;
        Do("key Escape", "clicktext Leave", "wait .5");
        Assert.Equal(1, Bees());
        Do("key Enter");
        Both(() => StageUpdate.GetPlayerByID(friend) is not { SceneObject.IsOn: true }, 5);
        Assert.Equal(0, Bees());

        static int Flying() => Fight.Now.Bullets.Count(shot => shot.GetBulletData.n_ID == Moths);
        static int Bees() => Fight.Now.Others.OfType<PetControllerBase>().Count();
    }

    /// <summary>Whoever has fallen by it is gone here before the friend comes to him.</summary>
    [Fact]
    public void A_friend_stands_still_after_a_rush_that_has_felled_somebody()
    {
        const int Brula = 101, Level = 60;
        Begin();
        string guest = Other!.Now.State.Split(' ')[2];
        Servers.Give(guest, RewardType.Character, Brula, 1);
        Servers.Give(guest, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Level - 1].n_TOTAL_RANKEXP);
        Come();
        Do($"hero {Brula}");
        Gather();
        BeginTogether();
        Do("put 83 10", "wait 1.5", "hold E", "wait .1", "release E");
        VarnoCharacter friend = StageUpdate.GetPlayerByID(Guest)!;
        (float before, int back) = (friend.Transform.Position.X, 0);
        Both(() =>
        {
            float now = friend.Transform.Position.X;
            if (now < before - 0.5f) back++;
            before = now;
            return before > 84 && friend.CurMainStatus == MainStatus.IDLE;
        }, 5);
        Assert.InRange(back, 0, 3);
    }

    /// <summary>Two games never see a leap end at quite the same place. Who falls for one player falls for all, or he would be alone without that foe.</summary>
    [Fact]
    public void A_foe_that_misses_the_edge_for_a_guest_is_gone_for_all()
    {
        Meet(guestLeads: true);
        Bounds pit = Fight.Now.Events.OfType<DeadAreaEvent>().First(area => area.Data.bCheckEnemy).SceneObject.Get<BoxCollider2D>()!.Bounds;
        EnemyControllerBase foe = Fight.Now.Things.Values.OfType<StageEnemy>().Select(place => StageUpdate.GetSOBByNetSerialID(place.sSyncID)).OfType<EnemyControllerBase>().First(one => !one.IsImmunityDeadArea());
        Assert.Contains($" {foe.sNetSerialID}:", Other!.Now.State);
        foe.Controller.SetLogicPosition(new(pit.Center));
        foe.Transform.Position = pit.Center;
        Both(() => !Other.Now.State.Contains($" {foe.sNetSerialID}:", StringComparison.Ordinal), 10);
        AssertAlike();
    }

    /// <summary>A foe is in the host's picture and in reach of his friend, but beyond the edge of what the friend sees: he goes on facing ahead.</summary>
    [Fact]
    public void A_friend_turns_to_nobody_whom_he_does_not_see()
    {
        const int BigBroom = 90;
        const float There = 25;
        Begin();
        Servers.Give(Other!.Now.State.Split(' ')[2], RewardType.Character, BigBroom, 1);
        Come();
        Do($"hero {BigBroom}");
        Gather();
        BeginTogether();
        PutHost(There - 5);
        Do(FormattableString.Invariant($"put {There} 4"), "hold Right", "wait .1", "release Right");
        VarnoCharacter friend = StageUpdate.GetPlayerByID(Guest)!;
        EnemyControllerBase foe = Fight.Now.Foes.Find(one => one.mEnemy is { Activate: true, Hp: > 0 })!.mEnemy!;
        foreach (StageUpdate.EnemyCtrlID other in Fight.Now.Foes.FindAll(other => other.mEnemy != foe)) other.mEnemy!.Kill();
        Stay(1);
        Other.Say("hold E");
        Stay(.2f);
        Other.Say("release E");
        Assert.True(Stay(1), "he has done nothing");

        bool Stay(float seconds)
        {
            bool hasActed = false;
            for (int frame = 0; frame < seconds * 60; frame++)
            {
                foe.Controller.SetLogicPosition(new(friend.Transform.Position - new Vector3(StageHelper.Instance.fCameraWHalf + 1, 0, 0)));
                Step();
                Assert.Equal(CharacterDirection.RIGHT, friend.direction);
                hasActed |= friend.CurrentActiveSkill == 1;
            }
            return hasActed;
        }
    }

    /// <summary>Each player goes into the second room by himself, and one of them may be two rooms ahead by then.</summary>
    [Fact]
    public void Whoever_comes_late_gets_on_to_his_friend()
    {
        Meet();
        float[] rooms = Rooms();
        foreach (float x in rooms[1..3]) Do(FormattableString.Invariant($"put {x} 4"), "wait 2");
        PutHost(rooms[1]);
        PlayOn(1);
        PutHost(rooms[2] - 3);
        Keyboard.Feed("Right", true);
        Both(() => StageUpdate.GetMainPlayerVC()!.Transform.Position.X > rooms[2], 5);
    }

    /// <summary>Spare Keys: the spark that shuts one's door burns on the other's floor.</summary>
    [Fact]
    public void Each_of_two_friends_opens_the_other_s_door()
    {
        const float Door = 20, NextDoor = 37;
        MeetStrong("stage01_5005_e1");
        PutHost(Door - 3);
        Keyboard.Feed("Right", true);
        PlayOn(2);
        Assert.True(StageUpdate.GetMainPlayerVC()!.Transform.Position.X < Door);
        Do("put 13 7", "hold Right", "wait .1", "release Right", "hold A");
        Both(() => StageUpdate.GetMainPlayerVC()!.Transform.Position.X > Door + 2, 15);
        Keyboard.Feed("A", true);
        Do("release A", FormattableString.Invariant($"put {NextDoor - 3} 7"), "hold Right");
        Both(() => StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X > NextDoor + 2, 15);
    }

    [Fact]
    public void Whoever_steps_on_the_high_pan_lifts_his_friend_on_the_low_one()
    {
        const float Block = 7;
        MeetStrong("stage01_5006_e1");
        PutHost(21);
        PlayOn(3);
        Assert.True(StageUpdate.GetMainPlayerVC()!.Transform.Position.Y < Block - 4);
        Do("put 13.6 7");
        Both(() => StageUpdate.GetMainPlayerVC()!.Transform.Position.Y > Block - .1f, 8);
        Assert.True(StageUpdate.GetPlayerByID(Guest)!.Transform.Position.Y < Block - 2);
    }

    /// <summary>Stop and Go: the sluices that strike rest as soon as a friend rings, and the others begin.</summary>
    [Fact]
    public void A_friend_s_bell_stops_the_sluices_for_whoever_walks_below_them()
    {
        const float First = 15, Between = 22.5f, Second = 25;
        MeetStrong("stage01_5008_e1");
        PutHost(Between);
        PlayOn(1);
        Assert.Equal((false, true), (Strikes(First), Strikes(Second)));
        Do("put 19.5 7", "hold Right", "wait .1", "release Right", "hold A", "wait .3", "release A");
        PlayOn(2);
        Assert.Equal((true, false), (Strikes(First), Strikes(Second)));

        bool Strikes(float left)
        {
            Transform sluice = Fight.Now.Events.OfType<MapCollisionEvent>().First(one => one.Data.mapEvent == (int)MapCollisionEnum.COLLISION_BUMPOBJ && one.Transform.Position.X == left).Transform;
            float lowest = sluice.Position.Y, highest = lowest;
            for (int frame = 0; frame < 4 * 60; frame++)
            {
                Step();
                (lowest, highest) = (MathF.Min(lowest, sluice.Position.Y), MathF.Max(highest, sluice.Position.Y));
            }
            return highest - lowest > 1;
        }
    }

    /// <summary>Room for One: her fist fells a tower that stands on both floors, and whoever walks below clears away what keeps her curtain shut.</summary>
    [Fact]
    public void Whoever_drives_lets_his_friend_through_below_and_the_other_way_round()
    {
        const float Tower = 28, Curtain = 47;
        MeetStrong("stage01_5007_e1");
        VarnoCharacter friend = StageUpdate.GetPlayerByID(Guest)!;
        PutHost(Tower - 3);
        Keyboard.Feed("Right", true);
        Do("put 11 7", "hold Right");
        Both(() => friend.refRideBaseObj is not null && friend.Transform.Position.X > Tower - 1.5f, 15);
        Assert.True(StageUpdate.GetMainPlayerVC()!.Transform.Position.X < Tower);
        Do("release Right", "hold Q", "wait .1", "release Q");
        Both(() => StageUpdate.GetMainPlayerVC()!.Transform.Position.X > Tower + 2, 5);
        Do(FormattableString.Invariant($"put {Curtain - 3} 7"), "hold Right", "wait 3");
        Assert.True(friend.Transform.Position.X < Curtain);
        Keyboard.Feed("A", true);
        Both(() => friend.Transform.Position.X > Curtain + 2, 20);
    }

    /// <summary>Tray for Two: whoever stands beside the pilot flies along, in both games, and whoever jumps off over the water is back on the quay at once.</summary>
    [Fact]
    public void A_friend_flies_along_on_the_ferry_and_gets_back_on_land_when_he_falls_off()
    {
        const float Quay = 14, Hurt = .1f;
        VarnoCharacter friend = FlyTogether(to: 0);
        // He jumps, and it flies off from under him.
        Do("hold S", "wait .1");
        Keyboard.Feed("Right", true);
        Do("release S");
        Both(() => friend.Hp < friend.MaxHp, 5);
        Both(() => friend.Transform.Position is { X: < Quay, Y: > 2.9f and < 3.1f }, 5);
        PlayOn(2);
        Assert.Equal((1 - Hurt) * friend.MaxHp, friend.Hp, 1f);
    }

    [Fact]
    public void Whoever_goes_overboard_comes_back_to_the_last_land_below_the_ferry()
    {
        const float Houses = 17, Water = 24;
        VarnoCharacter friend = FlyTogether(to: 27);
        Do("put 30 1");
        Both(() => friend.Hp < friend.MaxHp, 5);
        Both(() => friend.Transform.Position is { X: > Houses and < Water, Y: > 2.9f }, 5);
    }

    [Fact]
    public void A_friend_on_the_ferry_steers_it_when_its_pilot_falls()
    {
        VarnoCharacter friend = FlyTogether(to: 27);
        RideBaseObj ferry = StageUpdate.GetMainPlayerVC()!.refRideBaseObj!;
        // His game has stood still, and hears of a second's flight at once.
        Keyboard.Feed("Left", true);
        Frames(60);
        Keyboard.Feed("Left", false);
        PlayOn(1);
        Assert.True(Vector3.Distance(ferry.Transform.Position, friend.Transform.Position) < 1.6f, "it has flown off from under him");
        StageUpdate.GetMainPlayerVC()!.Hurt(new() { dmg = int.MaxValue / 2 });
        PlayOn(1);
        float from = friend.Transform.Position.X;
        // Away from its middle: he would walk overboard.
        Do("hold Left", "wait 1", "release Left");
        Both(() => ferry.MasterPilot == friend && friend.Transform.Position.X < from - 2, 3);
        Assert.Equal(ferry.Transform.Position.Y, friend.Transform.Position.Y, .5f);
    }

    [Fact]
    public void Whoever_steps_to_the_ferry_s_middle_steers_it_past_a_friend_who_waits_at_its_side()
    {
        MeetStrong("stage01_5009_e1");
        VarnoCharacter friend = StageUpdate.GetPlayerByID(Guest)!;
        Do("put 15 3.5");
        PutHost(Berth - .8f);
        PlayOn(1);
        Do("hold Right");
        Both(() => friend.refRideBaseObj is not null && Other!.Now.State.Contains(",rides", StringComparison.Ordinal), .5f);
    }

    /// <summary>Up over the quay's last house, and out over the water.</summary>
    private VarnoCharacter FlyTogether(float to)
    {
        MeetStrong("stage01_5009_e1");
        (VarnoCharacter own, VarnoCharacter friend) = (StageUpdate.GetMainPlayerVC()!, StageUpdate.GetPlayerByID(Guest)!);
        PutHost(Berth);
        PlayOn(1);
        Do(FormattableString.Invariant($"put {Berth - .8f} 3.5"), "wait .5");
        Fly("Up", () => own.Transform.Position.Y > 7.8f);
        Fly("Right", () => own.Transform.Position.X > to);
        return friend;

        void Fly(string key, Func<bool> isThere)
        {
            Keyboard.Feed(key, true);
            Both(() =>
            {
                Assert.True(Vector3.Distance(own.Transform.Position, friend.Transform.Position) < 1.6f, $"he is at {friend.Transform.Position}, and the pilot at {own.Transform.Position}");
                return isThere();
            }, 6);
            Keyboard.Feed(key, false);
            PlayOn(.5f);
        }
    }

    private void MeetStrong(string design)
    {
        Begin(stages => stages[Shared].s_STAGE = design);
        Practise();
        Come();
        Gather();
        BeginTogether();
    }

    /// <summary>One fall is allowed there, and his new game hasn't seen it.</summary>
    [Fact]
    public void Whoever_has_fallen_wins_no_star_by_beginning_his_game_anew()
    {
        Meet();
        Do("fall", "see RiseBtn", "unread One star");
        Both(() => StageUpdate.GetPlayerByID(Guest) is { Hp: > 0 }, 2 * VarnoConst.CORP_AUTO_CONTINUE);
        PlayOn(2);
        Other!.Dispose();
        Return();
        Do("fall", "see RiseBtn", "wait 1", "read One star won't get up");
    }

    /// <summary>Nobody stands there for him any more. He has fallen once more than the third star allows.</summary>
    [Fact]
    public void Whoever_comes_back_after_the_end_gets_his_share_and_no_star_more()
    {
        Meet();
        for (int i = 0; i < 2; i++)
        {
            Do("fall", "see RiseBtn");
            Both(() => StageUpdate.GetPlayerByID(Guest) is { Hp: > 0 }, 2 * VarnoConst.CORP_AUTO_CONTINUE);
            PlayOn(2);
        }
        Other!.Dispose();
        Frames(60);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
        Until(StageUpdate.IsRewardUI, 60);
        Restart();
        Do("read Stage cleared! within 100", "key Enter until UI_CoopStageSelectUI within 60", "read 2/18");
    }

    [Fact]
    public void A_stage_is_lost_when_nobody_stands_any_more()
    {
        Meet();
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        hero.Hurt(new() { dmg = hero.MaxHp * 100 });
        Do("fall", "read Everybody is down", "read Not this time");
        Assert.True(Scenes.FindFirst<FallenPanel>() is { IsLost: true });
    }

    /// <summary>Also into the second room, which each player enters by himself.</summary>
    [Theory]
    [InlineData(4, 12)]
    [InlineData(1, 40)]
    public void Whoever_has_fallen_sees_how_his_friend_goes_on(int rooms, float ahead)
    {
        const float Street = 30;
        Meet();
        foreach (float x in Rooms()[1..rooms].Prepend(Street)) PutBoth(x);
        float here = StageUpdate.GetMainPlayerVC()!.Transform.Position.X;
        StageUpdate.GetMainPlayerVC()!.Hurt(new() { dmg = int.MaxValue / 2 });
        Do(FormattableString.Invariant($"put {here + ahead} 4"));
        PlayOn(3);
        float friend = StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X;
        Assert.InRange(VarnoSceneManager.Instance.MainCamera!.Transform.Position.X, friend - 2, friend + 2);
        // Foes don't go by what he sees.
        Assert.True(CameraControl.StillPlace!.Value.X <= here);
    }

    /// <summary>The range that closes there, and what is fetched into it, moved the picture far away from him.</summary>
    [Fact]
    public void Whoever_has_fallen_sees_his_friend_all_the_way_into_the_next_fight()
    {
        const int Seconds = 10;
        Meet();
        LockRangeEvent fight = Fights()[0];
        foreach (float x in Rooms()[1..3].Append(fight.Data.fMin - 2)) PutBoth(x);
        StageUpdate.GetMainPlayerVC()!.Hurt(new() { dmg = int.MaxValue / 2 });
        PlayOn(2);
        Other!.Say("hold Right");
        for (int frame = 0; frame < Seconds * 60; frame++)
        {
            Step();
            KeepStanding();
            AssertSeen();
        }
        Assert.Contains(fight.sSyncID, StageResManager.GetStageUpdate()!.Locks.Passed);
        Do("fall");
        PlayOn(1);
        AssertSeen();

        static void AssertSeen()
        {
            float friend = StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X, half = StageHelper.Instance.fCameraWHalf;
            Assert.InRange(VarnoSceneManager.Instance.MainCamera!.Transform.Position.X, friend - half, friend + half);
        }
    }

    /// <summary>His line has broken, or his game. What he has passed on the way holds him as before.</summary>
    [Fact]
    public void A_fight_lets_go_of_whoever_has_come_back_to_it()
    {
        Meet();
        LockRangeEvent[] fights = Fights();
        foreach (float x in Rooms()[1..3].Append(Middle(fights[0]))) PutBoth(x);
        Lines.Cut(Guest);
        PlayOn(3);
        Both(IsTogether, 40);
        End(fights[0]);
        Do("hold Right");
        Both(() => StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X > fights[0].Data.fMax, 10);
        Do("release Right");

        foreach (float x in new[] { Rooms()[3], Middle(fights[1]) }) PutBoth(x);
        Other!.Dispose();
        Return();
        End(fights[1]);
        Both(() => StageUpdate.GetPlayerByID(Guest) is { Hp: > 0 }, VarnoConst.CORP_AUTO_CONTINUE);
        Do("put 2 4", "hold Left");
        PlayOn(2);
        Assert.InRange(StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X, 0, 2);
    }

    /// <summary>He stands at its wall, an arm's length from it. Numbers are rounded there, so it may be a hair farther away in his new game.</summary>
    [Fact]
    public void Whoever_comes_back_to_the_edge_of_a_fight_stays_there()
    {
        Meet();
        LockRangeEvent fight = Fights()[1];
        foreach (float x in Rooms()[1..4].Append(Middle(fight))) PutBoth(x);
        Do(FormattableString.Invariant($"put {fight.Data.fMax} 4"));
        PlayOn(1);
        float edge = StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X;
        Assert.InRange(edge, fight.Data.fMax - 1.5f, fight.Data.fMax);
        Other!.Dispose();
        Return();
        PlayOn(5);
        Assert.InRange(StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X, edge - .5f, edge + .5f);
    }

    /// <summary>His game stood still until the host fought two rooms farther on.</summary>
    [Fact]
    public void Whoever_was_away_comes_to_the_fight_of_his_friend_and_goes_on_from_there()
    {
        const int Away = 15 * 60;
        Meet();
        LockRangeEvent fight = Fights()[0];
        foreach (float x in Rooms()[1..3].Append(Middle(fight)))
        {
            PutHost(x);
            for (int frame = 0; frame < Away / 3; frame++)
            {
                Frames();
                KeepStanding();
            }
        }
        Both(() =>
        {
            KeepStanding();
            return StageUpdate.GetPlayerByID(Guest) is { } friend && friend.Transform.Position.X > fight.Data.fMin;
        }, 40);
        End(fight);
        PlayOn(2);
        Assert.InRange(StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X, fight.Data.fMin, fight.Data.fMax);
    }

    /// <summary>Whoever starts his game anew asks once more how things stand as soon as his hero is there.</summary>
    [Fact]
    public void Whoever_hears_twice_of_a_fight_is_fetched_no_later()
    {
        Meet();
        LockRangeEvent fight = Fights()[0];
        foreach (float x in Rooms()[1..3]) PutBoth(x);
        Do(FormattableString.Invariant($"put {Middle(fight)} 4"));
        Both(() => StageResManager.GetStageUpdate()!.Locks.Passed.Contains(fight.sSyncID), 5);
        PlayOn(2);
        VarnoCharacter own = StageUpdate.GetMainPlayerVC()!;
        Assert.True(own.Transform.Position.X < fight.Data.fMin);
        var battle = new BattleState(StageResManager.GetStageUpdate()!);
        battle.Read(battle.Write(isOver: false), isOver: false);
        Both(() => own.Transform.Position.X > fight.Data.fMin, 2);
    }

    /// <summary>He was two rooms ahead while his friend's game stood still.</summary>
    [Fact]
    public void Whoever_is_put_back_to_his_friend_sees_his_hero_at_once()
    {
        Meet();
        var battle = new BattleState(StageResManager.GetStageUpdate()!);
        string asTold = battle.Write(isOver: false);
        foreach (float x in Rooms()[1..3]) PutHost(x);
        PlayOn(1);
        float ahead = CameraControl.StillPlace!.Value.X;
        battle.Read(asTold, isOver: false);
        float hero = StageUpdate.GetMainPlayerVC()!.Transform.Position.X, half = StageHelper.Instance.fCameraWHalf;
        Assert.True(hero < ahead - half);
        Assert.InRange(CameraControl.StillPlace!.Value.X, hero - half, hero + half);
        // In a game that has begun anew he is still on his way.
        foreach (float x in Rooms()[1..3]) PutHost(x);
        PlayOn(1);
        StageUpdate.GetMainPlayerVC()!.PlayerDead(true);
        battle.Read(asTold, isOver: false);
        Frames();
        Assert.Null(StageUpdate.GetMainPlayerVC());
        Assert.InRange(CameraControl.StillPlace!.Value.X, hero - half, hero + half);
    }

    private static LockRangeEvent[] Fights() => [.. Fight.Now.Events.OfType<LockRangeEvent>().Where(range => range.Data.bChangeToBattleHint).OrderBy(range => range.Data.fMin)];

    private static float Middle(LockRangeEvent fight) => (fight.Data.fMin + fight.Data.fMax) / 2;

    /// <summary>Foes strike whoever only stands there, and both would lie on the ground before long.</summary>
    private static void KeepStanding()
    {
        foreach (VarnoCharacter hero in Fight.Now.Players.FindAll(hero => hero.Hp > 0)) hero.Hp = hero.MaxHp;
    }

    private void End(LockRangeEvent fight)
    {
        Assert.Contains(fight.sSyncID, StageResManager.GetStageUpdate()!.Locks.Passed);
        Both(() =>
        {
            KeepStanding();
            foreach (StageUpdate.EnemyCtrlID foe in Fight.Now.Foes.FindAll(foe => foe.mEnemy is { Hp: > 0, Activate: true })) foe.mEnemy!.Kill();
            return !StageResManager.GetStageUpdate()!.Locks.Passed.Contains(fight.sSyncID);
        }, 60);
    }

    [Fact]
    public void Whoever_is_left_leads_and_reaches_the_end()
    {
        Meet(guestLeads: true);
        Tourist tourist = NewTourist();
        Both(() => tourist.Go(5), 10);
        Assert.False(StageUpdate.bIsHost);
        Other!.Dispose();
        Until(() => StageUpdate.bIsHost, 15);
        for (int i = 0; i < 400 * 60 && !tourist.Go(300); i++) Frames();
        Assert.True(StageUpdate.IsRewardUI(), tourist.Whereabouts);
    }

    /// <summary>They stand where the band comes that says how the stage has ended.</summary>
    [Fact]
    public void News_of_friends_makes_way_for_the_end_of_the_stage()
    {
        Meet();
        Room.SetPlayerInGame(Guest, false);
        Both(() => UI.IsOpen(RoomScreens.Report), 1);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
        Both(() => Scenes.FindFirst<ClosingBanner>() is { IsWorking: true }, 10);
        Assert.False(UI.IsOpen(RoomScreens.Report));
    }

    [Fact]
    public void A_server_that_drops_everybody_for_some_seconds_throws_nobody_out()
    {
        Meet();
        Lines.IsRefusing = true;
        Lines.Cut(Guest);
        PlayOn(5);
        Lines.IsRefusing = false;
        Both(IsTogether, 20);
    }

    /// <summary>And whoever had fallen has waited meanwhile.</summary>
    [Fact]
    public void Whoever_starts_the_game_anew_is_back_in_the_battle()
    {
        Meet();
        Tourist tourist = NewTourist();
        Both(() => tourist.Go(8), 10);
        tourist.Go(0);
        Do("fall");
        PlayOn(1);
        string guest = Guest;
        Other!.Dispose();
        Frames(6 * 60);
        Restart();
        Both(() => Other.Now.State.StartsWith("guest", StringComparison.Ordinal) && Other.Now.State.Count(c => c == '@') >= 2 && !StageUpdate.bWaitReconnect, 200);
        Both(() => StageUpdate.GetPlayerByID(guest) is { Hp: > 0 }, VarnoConst.CORP_AUTO_CONTINUE / 2);
        PlayOn(5);
        AssertAlike();
    }

    /// <summary>His line breaks in that moment, and his machine stands still: he hears nothing of the Warden for whom the scene waits.</summary>
    [Fact]
    public void Nobody_waits_for_ever_in_a_scene_whose_Warden_he_has_missed()
    {
        GoToGate();
        Keyboard.Feed("Right", true);
        StageUpdate stage = StageResManager.GetStageUpdate()!;
        Both(() => stage.nRunStageCtrlCount > 0, 5);
        Keyboard.Feed("Right", false);
        PlayOn(.1f);
        Lines.Cut(Guest);
        Until(() => Fight.Now.Foes.Exists(foe => foe.mEnemy is { IsBoss: true, Activate: true }) && stage.nRunStageCtrlCount == 0, 30);
        Both(IsTogether, 20);
        AssertSameFight();
    }

    /// <summary>The host's game stands still while his friend runs through the gate.</summary>
    [Fact]
    public void A_Warden_comes_to_whoever_has_passed_his_gate_while_the_host_stuttered()
    {
        GoToGate();
        Other!.Say("hold Right");
        LetGuestGoOn(120);
        Other.Say("release Right");
        Both(() => Fight.Now.Foes.Exists(foe => foe.mEnemy is { IsBoss: true }), 20);
    }

    /// <summary>He gets up by that, at the other end of the room. Some Wardens are gone at once, and others take their time.</summary>
    [Theory]
    [InlineData("stage01_5001_e1")]
    [InlineData("stage01_5003_e1")]
    public void Whoever_has_fallen_sees_the_last_foe_fall_beside_his_friend(string design)
    {
        MeetWarden(design);
        Do(FormattableString.Invariant($"put {Warden()!.Transform.Position.X + 2} 4"));
        StageUpdate.GetMainPlayerVC()!.Hurt(new() { dmg = int.MaxValue / 2 });
        for (int frame = 0; frame < 3 * 60; frame++)
        {
            Step();
            KeepStanding();
        }
        float seen = Seen();
        Warden()!.Kill();
        for (int frame = 0; frame < 60; frame++)
        {
            Step();
            Assert.InRange(Seen(), seen - 1, seen + 1);
        }
        Assert.True(StageUpdate.GetMainPlayerVC() is { Hp: > 0 } && GameTime.Scale != 1);
        // Then it goes to himself, without a jump.
        for (int frame = 0; frame < 4 * 60; frame++)
        {
            seen = Seen();
            Step();
            Assert.InRange(Seen(), seen - 1, seen + 1);
        }
        Assert.Equal(1, GameTime.Scale);

        static float Seen() => VarnoSceneManager.Instance.MainCamera!.Transform.Position.X;
    }

    /// <summary>He gets up at the other end of the room, and runs back. When his friend has fallen, too, he pays for it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_got_up_sees_the_Warden_from_as_near_as_before(bool hasFriendFallen)
    {
        MeetWarden();
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        float half = StageHelper.Instance.fCameraWHalf;
        if (hasFriendFallen)
        {
            Give(RewardType.Item, VarnoConst.ITEMID_CONTINUE);
            Do("fall");
            Both(() => StageUpdate.GetPlayerByID(Guest) is not { Hp: > 0 }, 5);
        }
        hero.Hurt(new() { dmg = int.MaxValue / 2 });
        if (hasFriendFallen)
        {
            PlayOn(2);
            BattleInfoUI.Instance!.ContinuePlayGo();
        }
        Both(() =>
        {
            KeepStanding();
            return hero.Hp > 0;
        }, 2 * VarnoConst.CORP_AUTO_CONTINUE);
        PlayOn(.05f);
        Assert.InRange(VarnoSceneManager.Instance.MainCamera!.Transform.Position.X, hero.Transform.Position.X - half, hero.Transform.Position.X + half);
        float far = 0;
        for (int frame = 0; frame < 2 * 60; frame++)
        {
            PutHost(Warden()!.Transform.Position.X - (frame < 60 ? 2 * half - 1 : half));
            Step();
            KeepStanding();
            far = Math.Max(far, MathF.Abs(Warden()!.Transform.Position.X - hero.Transform.Position.X));
        }
        Assert.True(far > 2 * half - 2);
        Assert.Equal(half, StageHelper.Instance.fCameraWHalf, .01f);
    }

    /// <summary>The Warden stands at the edge of the picture, and his friend gets up elsewhere.</summary>
    [Fact]
    public void The_picture_stays_with_whoever_stands_when_his_friend_gets_up()
    {
        MeetWarden("stage01_5003_e1");
        PutHost(Warden()!.Transform.Position.X - 12);
        Do(FormattableString.Invariant($"put {Warden()!.Transform.Position.X + 2} 4"), "fall");
        PlayOn(2);
        VarnoCharacter friend = StageUpdate.GetPlayerByID(Guest)!;
        float before = CameraControl.StillPlace!.Value.X, fallen = friend.Transform.Position.X;
        for (int left = 60; left > 0; left -= friend.Hp > 0 ? 1 : 0)
        {
            Step();
            KeepStanding();
            // Nor is he seen where he has fallen any more.
            if (left < 57) Assert.True(MathF.Abs(friend.Transform.Position.X - fallen) > 3, $"he gets up where he has fallen, {left} frames before the end");
            float now = CameraControl.StillPlace!.Value.X;
            Assert.InRange(now, before - .3f, before + .3f);
            before = now;
        }
    }

    /// <summary>All the while it pushes whom nothing moves: he was thrown as far as it would have carried him in that time.</summary>
    [Fact]
    public void Whoever_has_lain_on_a_belt_stays_where_he_gets_up()
    {
        Begin(stages => stages[Shared].s_STAGE = "stage01_5002_e1");
        Gather();
        BeginTogether();
        Do("put 38 4", "wait .5", "fall");
        VarnoCharacter friend = StageUpdate.GetPlayerByID(Guest)!;
        Both(() => friend.Hp < 1, 5);
        Both(() =>
        {
            KeepStanding();
            return friend.Hp > 0;
        }, 2 * VarnoConst.CORP_AUTO_CONTINUE);
        for (int frame = 0; frame < 60; frame++)
        {
            Step();
            if (frame > 3) Assert.InRange(friend.Transform.Position.X, 2, 3.5f);
        }
    }

    /// <summary>His friend has begun the fight some steps ahead of him. The picture opens for both, and closes when he is there.</summary>
    [Fact]
    public void Whoever_comes_to_a_Warden_behind_a_friend_sees_him_from_as_near_as_his_friend()
    {
        GoToGate();
        float half = StageHelper.Instance.fCameraWHalf, most = half;
        PutHost(StageUpdate.GetMainPlayerVC()!.Transform.Position.X - 6);
        Do("hold Right", "wait 1", "release Right");
        Both(() =>
        {
            most = Math.Max(most, StageHelper.Instance.fCameraWHalf);
            return Warden() is { Activate: true } && StageResManager.GetStageUpdate()!.nRunStageCtrlCount == 0;
        }, 30);
        for (int frame = 0; frame < 2 * 60; frame++)
        {
            PutHost(Warden()!.Transform.Position.X - half);
            Step();
            KeepStanding();
        }
        Assert.True(most > half + .5f, "he doesn't see the Warden come");
        Assert.Equal(half, StageHelper.Instance.fCameraWHalf, .1f);
    }

    /// <summary>No picture shows him and a Warden who comes that far ahead.</summary>
    [Fact]
    public void Whoever_is_rooms_behind_sees_his_own_place_as_before_while_a_Warden_comes_to_his_friend()
    {
        Meet();
        Do(FormattableString.Invariant($"put {Gate() - 2} 4"));
        PlayOn(1);
        (float half, float at, float hero) = (StageHelper.Instance.fCameraWHalf, CameraControl.StillPlace!.Value.X, StageUpdate.GetMainPlayerVC()!.Transform.Position.X);
        Do("hold Right", "wait 1", "release Right");
        Both(() => Warden() is not null, 30);
        for (int frame = 0; frame < 60; frame++)
        {
            Step();
            Assert.Equal(hero, StageUpdate.GetMainPlayerVC()!.Transform.Position.X, .1f);
            Assert.Equal(half, StageHelper.Instance.fCameraWHalf, .1f);
            Assert.Equal(at, CameraControl.StillPlace!.Value.X, .1f);
        }
    }

    private void MeetWarden(string? design = null)
    {
        GoToGate(design);
        Keyboard.Feed("Right", true);
        PlayOn(1);
        Keyboard.Feed("Right", false);
        Both(() => Warden() is { Activate: true } && StageResManager.GetStageUpdate()!.nRunStageCtrlCount == 0, 30);
    }

    private static EnemyControllerBase? Warden() => Fight.Now.Foes.Find(foe => foe.mEnemy is { IsBoss: true })?.mEnemy;

    /// <summary>Both stand before a Warden's gate.</summary>
    private void GoToGate(string? design = null)
    {
        Begin(stages => stages[Shared].s_STAGE = design ?? stages[Shared].s_STAGE);
        Gather();
        BeginTogether();
        // Through the rooms on the way, and almost to the gate.
        foreach (float x in Rooms().Skip(1).Append(Gate() - 2)) PutBoth(x);
        Assert.DoesNotContain(Fight.Now.Foes, foe => foe.mEnemy is { IsBoss: true });
    }

    /// <summary>Where the Warden's fight begins.</summary>
    private static float Gate() => Fight.Now.Events.OfType<StageCtrlEvent>().Where(script => script.Data.bUB2D).Max(script => script.SceneObject.Get<BoxCollider2D>()!.Bounds.Min.X);

    /// <summary>A step behind the door of each room.</summary>
    private static float[] Rooms() => [.. Fight.Now.Events.OfType<LockRangeEvent>().Where(range => !range.Data.bChangeToBattleHint).Select(range => range.SceneObject.Get<BoxCollider2D>()!.Bounds.Min.X + 1).Order()];

    private static void PutHost(float x)
    {
        VarnoCharacter own = StageUpdate.GetMainPlayerVC()!;
        own.vLastMovePt = new(x, 4, 0);
        own.Controller.SetLogicPosition(new(own.vLastMovePt));
    }

    private void PutBoth(float x)
    {
        PutHost(x);
        Do(FormattableString.Invariant($"put {x} 4"));
        PlayOn(4);
    }

    [Fact]
    public void Two_players_fight_each_other()
    {
        Meet(Courtyard);
        AssertAlike();
        // An arrow leads to a rival beyond the edge of the picture.
        Assert.Contains(Scenes.FindAll<FoeHint>(), arrow => arrow.IsWorking);
        Do("put 9 3", "hold A");
        Both(() => !Scenes.FindAll<FoeHint>().Any(arrow => arrow.IsWorking), 10);
        Both(() => StageUpdate.GetMainPlayerVC() is { } own && own.Hp < own.MaxHp, 60);
        Do("release A");
        AssertAlike();
    }

    /// <summary>A host can end the battle, but never so that somebody stays in a stage in which nothing happens any more.</summary>
    [Fact]
    public void Whatever_a_host_makes_up_there_is_a_way_home()
    {
        Meet(guestLeads: true);
        string[] states = ["", "1", $"{Host},1,1", "NaN,NaN,NaN", "{}", "1;2;3;", .. from part in new[] { "called", "items", "heroes", "stage", "hud", "members" } from state in new[] { "0;", "-1;", "1;me;0;0;0;" }
                                                                                  select $"{Host},1,{part};{Uri.EscapeDataString(state)};"];
        string[] things = [.. Fight.Now.Things.Keys, .. Enumerable.Range(0, 7).Select(channel => $"{channel}")];
        foreach (string about in things)
            for (int news = 0; news <= 20; news++)
                foreach (string state in states)
                    SignalDispatcher.Instance.Dispatch(CB.NTBroadcastToRoom, NTBroadcastToRoom.GetRootAsNTBroadcastToRoom(new(FlatBufferCBHelper.CreateNTBroadcastToRoom($"STSYNC,{about},{news},{state}", Guest).Data)));
        Both(() =>
        {
            if (UI.Find(CommonUI.Id) is { IsLock: false } box) box.OnClickCloseBtn();
            else if (UI.Find(RewardScreens.LevelUp) is VarnoUIBase { IsLock: false } risen) risen.OnClickCloseBtn();
            else if (UI.Find(StageScreens.Reward) is StageRewardUI { IsLock: false } result) result.GoToHome();
            else if (StageResManager.GetStageUpdate() is { IsEnd: false } || Scenes.FindFirst<FallenPanel>() is { IsWorking: true }) BattleInfoUI.Instance?.OnClickExitBtn();
            return VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP;
        }, 90);
    }
}
