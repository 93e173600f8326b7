using Varno.Game.Rooms;
using static Varno.Game.Controls.ButtonId;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

/// <summary>The rules of a stage, as players meet them.</summary>
public class StageRuleTests : BattleFixture
{
    private const string Street = """
        ................................
        ................................
        ................................
        ................................
        ................................
        ................................
        ..@.......F.....P.............E.
        ################################
        ################################
        """;
    private const string Everything = "F fight\n  wave dummy P\n  wave dummy P, dummy P 1\nE end";

    [Fact]
    public void A_fight_holds_everybody_until_its_last_wave_is_beaten()
    {
        Hero hero = Play(Street, Everything);
        Assert.Empty(Foes);
        Put(hero, 10.5f, 2);
        Until(() => Foes.Count() == 1, within: 1);
        LockRangeObj keeper = hero.SceneObject.Get<LockRangeObj>()!;
        Assert.Equal(15.04f, keeper.vLockLR.Y - keeper.vLockLR.X, 2);
        hero.Down.Add(RIGHT);
        Frames(300);
        // His weapon stays in the picture, too.
        Assert.Equal(keeper.vLockLR.Y, hero.Transform.Position.X + 1.16f, 1);

        BeatAll();
        Until(() => Foes.Count() == 2, within: 2);
        BeatAll();
        Until(() => hero.Transform.Position.X > keeper.vLockLR.X + 16, within: 3);
        Assert.Empty(Foes);
    }

    /// <summary>It shows less than that.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_jumps_into_a_fight_from_high_up_comes_down_by_himself(bool floats)
    {
        const float Fastest = 0.3f;
        Hero hero = Play(string.Concat(Enumerable.Repeat(new string('.', 32) + "\n", 6)) + Street, Everything);
        Put(hero, 9, 10);
        hero.Down.Add(RIGHT);
        for (int i = 0; i < 90; i++)
        {
            float before = hero.Transform.Position.Y;
            // A blow or a skill holds him in the air.
            bool isHeld = floats && i < 40 && Foes.Any();
            if (hero.IgnoreGravity != isHeld) hero.IgnoreGravity = isHeld;
            Frames();
            Assert.InRange(before - hero.Transform.Position.Y, 0, Fastest);
        }
        Assert.Single(Foes);
        Assert.Equal(2, hero.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void Whoever_flies_into_a_fight_from_high_up_stays_on_his_deck()
    {
        Hero hero = Play(string.Concat(Enumerable.Repeat(new string('.', 32) + "\n", 6)) + Street, Everything);
        NoActArmorControl deck = RideTests.Put<NoActArmorControl>("ride_tray_ferry", 4, hero.Transform.Position.X, 2.1f);
        // In a stage it has been there before him, and moves first.
        GameLogicUpdateManager.Instance.RemoveUpdate(hero);
        GameLogicUpdateManager.Instance.AddUpdate(hero);
        Until(() => deck.MasterPilot == hero, within: 1);
        hero.Down.Add(UP);
        Until(() => deck.Transform.Position.Y > 11, within: 5);
        hero.Down.Clear();
        hero.Down.Add(RIGHT);
        int apart = 0;
        for (int i = 0; i < 180; i++)
        {
            Frames();
            if (MathF.Abs(deck.Transform.Position.Y - hero.Transform.Position.Y) > 0.6f) apart++;
        }
        Assert.Single(Foes);
        Assert.InRange(apart, 0, 3);
    }

    [Fact]
    public void Foes_who_run_stay_in_their_fight_as_long_as_it_lasts()
    {
        Hero hero = Play(Street, Everything);
        Put(hero, 10.5f, 2);
        Until(() => Foes.Count() == 1, within: 1);
        EnemyControllerBase runner = Foes.Single();
        LockRangeObj keeper = hero.SceneObject.Get<LockRangeObj>()!;
        foreach (int way in (int[])[9000, -9000])
        {
            for (int i = 0; i < 240; i++, Frames()) runner.Motion.Velocity.x = way;
            Assert.InRange(runner.Transform.Position.X, keeper.vLockLR.X, keeper.vLockLR.Y);
        }
        BeatAll();
        Until(() => Foes.Count() == 2, within: 2);
        BeatAll();
        Until(() => keeper.vLockLR.Y > keeper.vLockLR.X + 16, within: 2);
        Assert.False(Physics2D.Ray(new(3, 4), Vector2.UnitX, 26, Layers.Mask("BlockEnemy")).Found);
    }

    /// <summary>Who doesn't belong to the fight may stand there: he gets out on the nearer side.</summary>
    [Fact]
    public void Nobody_is_lifted_by_the_edge_of_a_fight_that_begins_where_he_stands()
    {
        Hero hero = Play(Street.Replace("..@.......", "..@.b.d..."), Everything + "\nb foe dummy\nd foe dummy");
        LockRangeSL range = Fight.Now.Events.OfType<LockRangeEvent>().First().Data;
        EnemyControllerBase[] strangers = [.. Foes];
        float[] places = [range.fMin - 0.2f, range.fMax + 0.9f];
        for (int i = 0; i < places.Length; i++) strangers[i].SetPositionAndRotation(new(places[i], 2, 0), false);
        Frames(10);
        Put(hero, 10.5f, 2);
        Until(() => Foes.Count() == 3, within: 1);
        Frames(240);
        for (int i = 0; i < places.Length; i++)
        {
            Assert.Equal(2, strangers[i].Transform.Position.Y, 1);
            Assert.InRange(strangers[i].Transform.Position.X, places[i] - 1, places[i] + 1);
        }
    }

    [Fact]
    public void Nobody_is_pushed_into_ground_beside_the_edge_of_a_fight()
    {
        Hero hero = Play(Street.Replace("..@.......", "..@.b....."), Everything + "\nb foe dummy");
        float edge = Fight.Now.Events.OfType<LockRangeEvent>().First().Data.fMin;
        EnemyControllerBase stranger = Foes.Single();
        Block(edge - 2.5f, 4, 2, 4);
        stranger.SetPositionAndRotation(new(edge - 0.7f, 2, 0), false);
        Frames(10);
        Put(hero, 10.5f, 2);
        Until(() => Foes.Count() == 2, within: 1);
        Frames(60);
        Assert.InRange(stranger.Transform.Position.X, edge, edge + 1);
    }

    [Fact]
    public void Whoever_fights_high_above_the_lowest_floor_can_still_jump()
    {
        Hero hero = Play("""
            ................................
            ................................
            ................................
            ................................
            ................................
            ................................
            ..@.......F...................E.
            ##############....##############
            ##############....##############
            ##############....##############
            ##############....##############
            ##############.P..##############
            ################################
            ################################
            """, "F fight\n  wave dummy P\nE end");
        Put(hero, 10.5f, 7);
        Until(() => Foes.Any(), within: 1);
        hero.Down.Add(JUMP);
        float top = 0;
        for (int i = 0; i < 60; i++)
        {
            Frames();
            top = MathF.Max(top, hero.Transform.Position.Y);
        }
        Assert.InRange(top, 9, 11);
    }

    [Fact]
    public void Whoever_jumps_off_the_highest_ledge_of_a_fight_stays_in_its_picture()
    {
        Hero hero = Play("""
            ................................
            ................................
            ................................
            ................................
            ................................
            ................................
            ........======..................
            ................................
            .............======.............
            ..@.......F........P..........E.
            ################################
            ################################
            ################################
            """, "F fight\n  wave dummy P\nE end");
        Put(hero, 10.5f, 3);
        Until(() => Foes.Any(), within: 1);
        Put(hero, 10.5f, 7);
        Frames(30);
        float half = StageHelper.Instance.fCameraHHalf, rests = Middle();
        hero.Down.Add(JUMP);
        float least = float.MaxValue, highest = 0;
        for (int i = 0; i < 90; i++)
        {
            Frames();
            least = MathF.Min(least, Middle() + half - hero.Legs.Collider2D.Bounds.Max.Y);
            highest = MathF.Max(highest, Middle());
        }
        Assert.True(least > 0.3f && highest - half < 3, $"his head is {least} below the upper edge, and the lower one rises to {highest - half}");
        Assert.Equal(rests, Middle(), 0.1f);

        static float Middle() => VarnoSceneManager.Instance.MainCamera!.Transform.Position.Y;
    }

    [Fact]
    public void Foes_who_come_later_wait_while_nobody_can_move()
    {
        Hero hero = Play(Street, "F fight\n  wave dummy P, dummy P 1\nE end");
        Put(hero, 10.5f, 2);
        Until(() => Foes.Count() == 1, within: 1);
        StageSyncManager.Instance.bPauseAllPlayerInput = true;
        Frames(180);
        Assert.Single(Foes);
        Assert.True(Fight.Now.IsHeld);
        StageSyncManager.Instance.bPauseAllPlayerInput = false;
        Until(() => Foes.Count() == 2, within: 2);
        foreach (EnemyControllerBase foe in Foes.ToArray()) foe.Kill();
        Until(() => !Fight.Now.IsHeld, within: 2);
    }

    private const string Gap = """
        ................
        ................
        ................
        ................
        ................
        ................
        ..@........E....
        #####..#########
        #####..#########
        """;

    [Fact]
    public void Whoever_falls_along_the_wall_of_a_pit_comes_out_of_it()
    {
        Hero hero = Play(Gap, "E end");
        Frames(30);
        Put(hero, 5.377f, 1);                                               // his box is a hair inside the wall
        Until(() => hero.Hp < 1000, within: 5);
        Until(() => !hero.DeadAreaLockInput && hero.Transform.Position.Y > 1.9f, within: 5);
        Frames(180);
        Assert.Equal((900, 2), (hero.Hp, MathF.Round(hero.Transform.Position.Y)));
    }

    [Fact]
    public void Whoever_falls_into_a_pit_pays_and_comes_back_two_steps_from_its_edge()
    {
        Hero hero = Play(Gap, "E end");
        hero.Down.Add(RIGHT);
        Until(() => hero.Transform.Position.Y < 0, within: 5);
        hero.Down.Clear();
        hero.direction = CharacterDirection.LEFT;
        Until(() => hero.Hp < 1000, within: 5);
        Assert.Equal(900, hero.Hp);
        Until(() => hero is { DeadAreaLockInput: false, CurMainStatus: MainStatus.IDLE }, within: 5);
        Assert.Equal(2, hero.Transform.Position.Y, 2);
        Assert.InRange(hero.Transform.Position.X, 2.2f, 3.2f);
        Frames(60);
        Assert.Equal((900, CharacterDirection.RIGHT), (hero.Hp, hero.direction));
    }

    [Fact]
    public void Whoever_hops_into_a_pit_comes_back_to_its_edge()
    {
        Hero hero = Play("""
            ................................
            ................................
            ................................
            ................................
            ................................
            ................................
            ..@.........................E...
            ####################....########
            ####################....########
            """, "E end");
        hero.Down.Add(RIGHT);
        // Each stroke comes a little before he lands.
        Until(() =>
        {
            if (hero.Transform.Position.Y < 2.8f && (hero.Velocity.y < 0 || hero.Transform.Position.X < 3)) hero.Down.Add(JUMP);
            else hero.Down.Remove(JUMP);
            if (hero.Transform.Position.X > 21) hero.Down.Remove(RIGHT);
            return hero.Transform.Position.Y < 1;
        }, within: 10);
        hero.Down.Clear();
        Until(() => hero is { DeadAreaLockInput: false, CurMainStatus: MainStatus.IDLE }, within: 5);
        Assert.InRange(hero.Transform.Position.X, 16, 18.2f);
    }

    [Fact]
    public void Whoever_falls_into_a_pit_at_the_edge_of_a_fight_stays_in_it()
    {
        Hero hero = Play("""
            ................................
            ................................
            ................................
            ................................
            ................................
            ................................
            ..@.......F.....P.............E.
            #############...################
            #############...################
            """, "F fight\n  wave dummy P\nE end");
        Put(hero, 10.5f, 2);
        Until(() => Foes.Any(), within: 1);
        LockRangeObj keeper = hero.SceneObject.Get<LockRangeObj>()!;
        Vector2 fight = keeper.vLockLR;
        Put(hero, 16.5f, 2);
        Frames(10);
        Put(hero, 14.5f, 1);
        Until(() => hero.Hp < 1000, within: 5);
        Until(() => !hero.DeadAreaLockInput, within: 5);
        Assert.InRange(hero.Transform.Position.X, 16.4f, fight.Y - 0.7f);
        Assert.Equal(fight, keeper.vLockLR);
    }

    [Fact]
    public void A_script_does_one_step_after_the_other()
    {
        Hero hero = Play(Street.Replace("..P.............E", "A.P...........B.E"), """
            A script
              wait 1
              call B
              walk P
              call P
            F event CALL_EVENT_ID bUB2D=false
            P event CALL_EVENT_ID bUB2D=false
            B event CALL_EVENT_ID bUB2D=false
            E end
            """);
        Put(hero, 14.5f, 2);
        Frames(50);
        Assert.Empty(Calls);
        Frames(20);
        Assert.Equal([100 + 'B' - '0'], Calls);
        Until(() => Calls.Contains(100 + 'P' - '0'), within: 5);
        Assert.Equal(16.5f, hero.Transform.Position.X, 0.3f);
    }

    [Fact]
    public void A_lift_takes_its_riders_along()
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ................
            ................
            ................
            ..@.........E...
            ###11###########
            ################
            """, "1 lift up 3 in 2 rest 1\nE end");
        Transform lift = Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.MOVETO).Transform;
        Until(() => lift.Position.Y > 3.9f);
        Until(() => lift.Position.Y < 1.001f);
        Put(hero, 4, 2);
        float top = 0, low = 9;
        for (int i = 0; i < 400; i++)
        {
            Frames();
            (top, low) = (MathF.Max(top, hero.Transform.Position.Y), MathF.Min(low, hero.Transform.Position.Y));
        }
        Assert.Equal((5, 2), (MathF.Round(top, 1), MathF.Round(low, 1)));
        Assert.Equal(4, hero.Transform.Position.X, 2);
    }

    [Fact]
    public void Whoever_flies_between_a_lift_and_a_wall_gets_out_above_or_below_it()
    {
        Play("""
            ................
            ................
            ................
            ................
            ................
            ................
            ................
            .m@.........E...
            ####....11######
            ####....11######
            ####......######
            ####......######
            """, "m foe 1011\n1 lift left 4 in 2 rest 2\nE end");
        Transform lift = Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.MOVETO).Transform;
        EnemyControllerBase foe = Foes.Single();
        foe.Motion.IgnoreGravity = true;
        Until(() => lift.Position.X == 8, within: 9);
        foe.Controller.SetLogicPosition(new(new Vector3(5, 2.2f, 0)));
        Until(() => lift.Position.X == 4, within: 6);
        Assert.True(foe.Transform.Position.Y is >= 3.9f or <= 1, $"it is in the lift at {foe.Transform.Position}");
    }

    [Fact]
    public void A_lift_that_waits_sets_out_with_its_first_rider_and_hurries_home()
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ................
            ................
            ................
            ..@.........E...
            #####11#########
            ################
            """, "1 lift up 3 in 2 rest .5 back .5 waits\nE end");
        Transform lift = Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.MOVETO).Transform;
        Frames(180);
        Assert.Equal(1, lift.Position.Y);
        Put(hero, 6, 2);
        Until(() => lift.Position.Y == 4, within: 3);
        // Whoever gets off slowly isn't carried back.
        Frames(220);
        Assert.Equal(4, lift.Position.Y);
        Until(() => lift.Position.Y == 1, within: 1.2f);
        Assert.Equal(2, hero.Transform.Position.Y, 2);
        // But nobody who waits for an empty one has to wait so long.
        Until(() => lift.Position.Y == 4, within: 4);
        Put(hero, 3, 2);
        Until(() => lift.Position.Y == 1, within: 1.8f);
        // Nor is anybody carried back who gets on when it is about to go home.
        Put(hero, 6, 2);
        Until(() => lift.Position.Y == 4, within: 4);
        Put(hero, 14, 2);
        Frames(200);
        Put(hero, 6, 5);
        Frames(220);
        Assert.Equal(4, lift.Position.Y);
        Until(() => lift.Position.Y == 1, within: 1.2f);
    }

    [Fact]
    public void A_lift_that_fetches_people_stays_where_somebody_is_about_to_get_on()
    {
        Hero hero = Play("""
            ......................
            ......................
            ......................
            ......................
            ......................
            ......................
            ......................
            ..@.................E.
            ######11##############
            ######################
            """, "1 lift up 3 in 2 rest .5 back .5 fetches\nE end");
        Transform lift = Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.MOVETO).Transform;
        Put(hero, 4, 2);
        Until(() => lift.Position.Y == 1, within: 3);
        for (int i = 0; i < 60; i++)
        {
            Frames(4);
            Assert.Equal(1, lift.Position.Y);
        }
        Put(hero, 7, 2);
        Until(() => lift.Position.Y == 4, within: 3);
        Put(hero, 15, 2);
        Until(() => lift.Position.Y == 1, within: 5);
        Until(() => lift.Position.Y == 4, within: 3);
    }

    [Fact]
    public void Whoever_walks_onto_a_lift_that_is_faster_than_he_comes_along()
    {
        Hero hero = Play("""
            ......................
            ......................
            ......................
            ......................
            ......................
            ......................
            ......................
            ..@.................E.
            #####1111.........####
            #####.............####
            """, "1 lift right 9 in 1.5 rest .5 fetches\nE end");
        Transform lift = Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.MOVETO).Transform;
        float home = lift.Position.X;
        Frames(120);
        Assert.Equal(home, lift.Position.X);
        // At its front edge one rides, too, with one foot on it and nothing below the other.
        Put(hero, 9.2f, 2);
        Until(() => lift.Position.X == home + 9, within: 3);
        Assert.Equal(2, hero.Transform.Position.Y, 2);
        Put(hero, 2, 2);
        Until(() => lift.Position.X == home, within: 5);
        for (int i = 0; i < 60 && lift.Position.X == home; i++) Hold(hero, 1, ButtonId.RIGHT);
        Until(() => lift.Position.X == home + 9, within: 3);
        Assert.InRange(hero.Transform.Position.X, home + 8, home + 13);
        Assert.Equal(2, hero.Transform.Position.Y, 2);
    }

    /// <summary>With one foot over the gap before it he isn't on it yet.</summary>
    [Fact]
    public void A_lift_waits_for_whoever_is_about_to_jump_onto_it()
    {
        Hero hero = Play("""
            ......................
            ......................
            ......................
            ......................
            ......................
            ......................
            ..@.................E.
            ####.111..############
            ####......############
            """, "1 lift up 3 in 2 rest .5 back .5 fetches\nE end");
        Transform lift = Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.MOVETO).Transform;
        Put(hero, 4.3f, 2);
        Frames(120);
        Assert.Equal((2, 1), (hero.Transform.Position.Y, lift.Position.Y));
        Put(hero, 6, 2);
        Until(() => lift.Position.Y == 4, within: 3);
    }

    /// <summary>The street would keep him up there by his other foot.</summary>
    [Fact]
    public void A_lift_sinks_only_with_whoever_has_both_feet_on_it()
    {
        Hero hero = Play("""
            ......................
            ..@...................
            ####1111..............
            ####1111..............
            ####..................
            ####..................
            ####................E.
            ######################
            ######################
            """, "1 lift down 3 in 1 rest .5 back .5 waits\nE end");
        Transform lift = Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.MOVETO).Transform;
        float home = lift.Position.Y;
        Put(hero, 4.1f, 7);
        Frames(120);
        Assert.Equal(home, lift.Position.Y);
        Put(hero, 6, 7);
        Until(() => lift.Position.Y == home - 3, within: 3);
        Assert.Equal(4, hero.Transform.Position.Y, 2);
    }

    [Theory]
    [InlineData(4, 4, 6)]
    [InlineData(4, 7, 6)]
    [InlineData(14, 1, 15)]
    public void A_lift_that_waits_comes_back_for_whoever_has_missed_it(float stands, float height, float least)
    {
        Hero hero = Play("""
            ..............................
            ..............................
            ..............................
            ..............................
            ...==.........................
            ..............................
            ..............................
            ..@.........................E.
            #####11..................#####
            #####....................#####
            ##############################
            """, "1 lift right 18 in 9 rest .5 back 2 waits\nE end");
        Transform lift = Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.MOVETO).Transform;
        float home = lift.Position.X;
        Put(hero, 6, 4);
        Until(() => lift.Position.X > 7, within: 3);
        Put(hero, stands, height);
        float farthest = 0;
        Until(() => { farthest = MathF.Max(farthest, lift.Position.X); return lift.Position.X < farthest - 0.1f; }, within: 15);
        Assert.True(least < 10 ? farthest < 12 : farthest > 22, $"it turned back at {farthest:0.0}");
        // And it doesn't dawdle.
        if (least < 10) Until(() => lift.Position.X == home, within: 1);
    }

    [Fact]
    public void A_lift_on_its_way_up_holds_for_whoever_has_stepped_into_a_niche()
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ................
            .......##.......
            ................
            ..@.........E...
            #####11#########
            ################
            """, "1 lift up 6 in 6 rest .5 back 1 waits\nE end");
        Transform lift = Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.MOVETO).Transform;
        Put(hero, 6, 2);
        Until(() => lift.Position.Y > 1.5f, within: 3);
        // Whoever rides on its very edge hasn't left it.
        Put(hero, 4.8f, lift.Position.Y + 1.05f);
        Until(() => lift.Position.Y > 4.5f, within: 4);
        Put(hero, 8, 5);
        Frames(240);
        Assert.InRange(lift.Position.Y, 4.5f, 4.7f);
        Put(hero, 6, 6);
        Until(() => lift.Position.Y > 5, within: 1);
        Put(hero, 8, 5);
        // But not for ever: he may want to stay.
        Until(() => lift.Position.Y == 7, within: 9);
    }

    [Fact]
    public void A_door_opens_when_something_calls_it()
    {
        Hero hero = Play("""
            ........1.......
            ........1.......
            ........1.......
            ........1.......
            ........1.......
            ........1.......
            ..@..A..1...E...
            ################
            ################
            """, "1 door up\nA script\n  wait 3\n  call 1\nE end");
        hero.Down.Add(RIGHT);
        Frames(150);
        Assert.InRange(hero.Transform.Position.X, 7, 8);
        Until(() => hero.Transform.Position.X > 10, within: 6);
    }

    [Fact]
    public void A_floor_falls_a_moment_after_somebody_steps_on_it()
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ................
            ................
            ..@.........E...
            ###11###########
            ###..###########
            """, "1 falls after .5\nE end");
        Put(hero, 4, 2);
        Frames(20);
        Assert.Equal(2, hero.Transform.Position.Y, 2);
        Until(() => hero.Transform.Position.Y < 0, within: 3);
    }

    private sealed class Stander : PetControllerBase
    {
        protected override Vector3? Feet => Place;
        protected override void Act() { }
    }

    [Theory]
    [InlineData(2)]
    [InlineData(-2)]
    public void A_belt_carries_whoever_stands_on_it(int speed)
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ................
            ................
            ..@.........E...
            ###1111111######
            ################
            """, $"1 belt {speed}\nE end");
        Put(hero, 6.5f, 2);
        float from = hero.Transform.Position.X;
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("stander").Add<Stander>(), "stander", 1);
        Data.SKILL_TABLE_DICT[901] = new() { n_ID = 901 };
        PetControllerBase pet = PetControllerBase.Call(hero, new() { n_ID = 5, s_MODEL = "stander", n_SKILL_0 = 901 }, new(), 9, 1, new(6.5f, 2, 0))!;
        Frames(60);
        Assert.Equal(speed, hero.Transform.Position.X - from, 0.3f);
        Assert.Equal(speed, pet.Place.X - 6.5f, 0.3f);
        Assert.Equal(2, hero.Transform.Position.Y, 2);

        // A heavy ride hardly moves.
        RideArmorController ride = RideTests.Put<RideArmorController>("ride_bolla", 1, hero.Transform.Position.X, 2.1f);
        Until(() => hero.UsingVehicle && ride.Controller.Collisions.below, within: 2);
        from = ride.Transform.Position.X;
        Frames(60);
        Assert.Equal(speed / 10f, ride.Transform.Position.X - from, 0.05f);
    }

    [Fact]
    public void A_crusher_strikes_whoever_is_below_and_goes_home()
    {
        Hero hero = Play("""
            ................
            ................
            ......11........
            ......11........
            ................
            ................
            ..@.........E...
            ################
            ################
            """, "1 crusher down wait 1\nE end");
        Put(hero, 7, 2);
        Until(() => Struck.Count > 0, within: 4);
        Transform block = Fight.Now.Events.OfType<MapCollisionEvent>().Single().Transform;
        float low = 9;
        for (int i = 0; i < 300; i++)
        {
            Frames();
            low = MathF.Min(low, block.Position.Y);
        }
        Assert.Equal(2, low, 0.05f);
        Assert.Single(Struck.Distinct());
        Assert.Equal(900, hero.Hp);
        Assert.Equal(2, hero.Transform.Position.Y, 2);
        Until(() => MathF.Abs(block.Position.Y - 5) < 0.01f, within: 5);
    }

    [Fact]
    public void A_crusher_beside_a_wall_pushes_nobody_into_it()
    {
        Hero hero = Play("""
            .....#..........
            .....#..........
            .....#11........
            .....#11........
            .....#..........
            .....#..........
            .....#....@.E...
            ################
            ################
            """, "1 crusher down wait 1\nE end");
        // It strikes at nobody meanwhile.
        Transform block = Fight.Now.Events.OfType<MapCollisionEvent>().Single().Transform;
        Until(() => block.Position.Y > 4.9f, within: 5);
        Put(hero, 6.6f, 2);
        Until(() => Struck.Count > 0, within: 4);
        Assert.InRange(hero.Transform.Position.X, 8, 10);
    }

    /// <summary>A cart takes him there: its side is at his legs by then.</summary>
    [Fact]
    public void Whoever_gets_into_the_side_of_a_falling_crusher_comes_out_beside_it()
    {
        Hero hero = Play("""
            ......11........
            ......11........
            ................
            ................
            ................
            ................
            ..........@.E...
            ################
            ################
            """, "1 crusher down wait 1\nE end");
        int brought = 0;
        GenericEventManager.Instance.AttachEvent<VarnoCharacter, Vector3>(EventManager.ID.STAGE_REBORNEVENT, (_, _) => brought++);
        Transform block = Fight.Now.Events.OfType<MapCollisionEvent>().Single().Transform;
        // It strikes at nobody meanwhile.
        Until(() => block.Position.Y < 3, within: 5);
        Until(() => block.Position.Y > 6.9f, within: 5);
        Until(() => block.Position.Y < 2.5f, within: 5);
        hero.Controller.SetLogicPosition(new(new Vector3(5.8f, 2, 0)));
        Frames(20);
        Assert.NotEmpty(Struck);
        Assert.Equal(0, brought);
        Assert.False(hero.Transform.Position.X is > 5.6f and < 8.4f, $"he is in it, at {hero.Transform.Position.X}");
    }

    /// <summary>He slips off below the ceiling, or holds on to its side, and its other piece is far away.</summary>
    [Theory]
    [InlineData(15, 5, false, 7)]
    [InlineData(16.4f, 3.4f, true, 4)]
    public void A_crusher_takes_home_whoever_is_on_it_and_hurts_nobody(float x, float y, bool clings, float high)
    {
        Hero hero = Play("""
            ............######......
            ....11........11........
            ....11........11........
            ....11........11........
            ........................
            ........................
            ........................
            ..@.................E...
            ########################
            ########################
            """, "1 crusher down wait 1\nE end");
        Transform block = Fight.Now.Events.OfType<MapCollisionEvent>().Single().Transform;
        Until(() => block.Position.Y < 2.01f, within: 5);
        Frames(35);
        Put(hero, x, y);
        if (clings) hero.Down.Add(ButtonId.LEFT);
        Until(() => hero.Transform.Position.Y > high, within: 1);
        Frames(40);
        Assert.Empty(Struck);
        Assert.InRange(hero.Transform.Position.X, 13, 17);
    }

    /// <summary>Who stands on it slips off below the hole, and who clings to its side holds it back for as long as he is under the ceiling.</summary>
    [Theory]
    [InlineData(9, 5, false)]
    [InlineData(10.4f, 4.2f, true)]
    public void A_crusher_that_goes_home_through_a_hole_leaves_whoever_is_on_it_below_the_ceiling(float x, float y, bool clings)
    {
        Hero hero = Play("""
            ......######......
            ......##11##......
            ......##11##......
            ........11........
            ..................
            ..................
            ..@.............E.
            ##################
            ##################
            """, "1 crusher down wait 1\nE end");
        Transform block = Fight.Now.Events.OfType<MapCollisionEvent>().Single().Transform;
        Until(() => block.Position.Y < 2.01f, within: 5);
        Frames(35);
        Put(hero, x, y);
        if (clings)
        {
            hero.Down.Add(ButtonId.LEFT);
            Until(() => hero.Transform.Position.Y > 4.5f, within: 1);
            float high = block.Position.Y;
            Frames(10);
            Assert.InRange(block.Position.Y, high, high + 0.9f);
            hero.Down.Clear();
        }
        else
        {
            Until(() => MathF.Abs(hero.Transform.Position.X - 9) > 1, within: 1);
            Assert.InRange(hero.Transform.Position.Y, 3, 4.7f);
        }
        Assert.InRange(hero.Transform.Position.X, 7, 11);
        Until(() => block.Position.Y > 4.99f && hero.Motion.IsInGround, within: 2);
        Assert.Empty(Struck);
    }

    [Fact]
    public void Nobody_rides_a_crusher_out_of_the_picture_of_a_fight()
    {
        Hero hero = Play("""
            ....................................
            ....................................
            .............11.....................
            .............11.....................
            .............11.....................
            .............11.....................
            ....................................
            ....................................
            ....................................
            ....................................
            ..@.......F.......P...............E.
            ####################################
            ####################################
            """, "1 crusher down wait 1\nF fight\n  wave dummy P\nE end");
        Put(hero, 10.5f, 2);
        Until(() => Foes.Any(), within: 1);
        Transform block = Fight.Now.Events.OfType<MapCollisionEvent>().Single().Transform;
        Until(() => block.Position.Y < 2.01f, within: 8);
        Frames(35);
        Put(hero, 14, 6.1f);
        float top = 0;
        int unseen = 0;
        Until(() =>
        {
            top = MathF.Max(top, hero.Transform.Position.Y);
            if (hero.Transform.Position.Y > VarnoSceneManager.Instance.MainCamera!.Transform.Position.Y + StageHelper.Instance.fCameraHHalf) unseen++;
            return top > 7 && hero.Motion.IsInGround && hero.Transform.Position.Y < 3;
        }, within: 5);
        Assert.InRange(top, 7, 11);
        Assert.InRange(unseen, 0, 10);
        Assert.Empty(Struck);
    }

    [Fact]
    public void Something_is_left_of_whoever_was_flattened()
    {
        Play("""
            ................
            .......11.......
            .......11.......
            ................
            ................
            ................
            .@.....h......E.
            ################
            ################
            """, "h foe dummy\n1 crusher down wait 1 leaves gift\nE end");
        Until(() => Scenes.FindFirst<DroppedItem>() is not null, within: 6);
        DroppedItem left = Scenes.FindFirst<DroppedItem>()!;
        Assert.Equal(Gift, left.Skill);
        // On the ground, and not where the press has caught up with it.
        Frames(120);
        Assert.Equal(2.3f, left.Transform.Position.Y, 2);
    }

    [Fact]
    public void A_crusher_on_its_way_home_leaves_nobody_in_the_wall()
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ...#........#...
            ...#11......#...
            ..@#11......#.E.
            ################
            ################
            """, "1 crusher right wait 1\nE end");
        BoxCollider2D block = Fight.Now.Events.OfType<MapCollisionEvent>().Single().SceneObject.GetAllBelow<BoxCollider2D>().First(box => !box.IsTrigger);
        Until(() => block.Bounds.Min.X > 9, within: 5);
        Put(hero, 4.6f, 2);
        Until(() => Struck.Count > 0, within: 6);
        Until(() => block.Bounds.Min.X < 4.1f, within: 5);
        Assert.False(StageResManager.CheckBoundsIntersectNoZEffect(hero.Controller.GetNewNowBounds(), block.Bounds), $"he is in it at {hero.Transform.Position}");
    }

    [Fact]
    public void Whoever_is_caught_by_a_crusher_may_have_to_begin_his_way_anew()
    {
        Hero hero = Play("""
            ................
            ................
            ..........11....
            ..........11....
            ................
            ................
            ..@..*......E...
            ################
            ################
            """, "1 crusher down wait 1 returns\nE end");
        Put(hero, 11, 2);
        Until(() => Struck.Count > 0, within: 4);
        Assert.Equal(900, hero.Hp);
        Assert.Equal(5.5f, hero.Transform.Position.X, 2);
    }

    [Fact]
    public void A_wheel_takes_its_riders_around()
    {
        Hero hero = Play("""
            ..................
            ..................
            ..................
            ..................
            .........11.......
            ..................
            ..................
            .......11..11.....
            ..................
            ..@......11.....E.
            ##################
            ##################
            """, "1 wheel 8\nE end");
        Transform[] platforms = [.. Fight.Now.Events.OfType<MapObjEvent>().First(e => e.Data.mapEvent == (int)MapEventEnum.CIRCLE_OBJ_MOVE).SceneObject.GetAllBelow<BoxCollider2D>().Where(b => !b.IsTrigger).Select(b => b.Transform)];
        Assert.Equal(4, platforms.Length);
        Transform under = platforms.MaxBy(p => p.Position.Y)!;
        Put(hero, under.Position.X + 1, under.Position.Y + 1);
        Frames(5);
        for (int i = 0; i < 300; i++)
        {
            Frames();
            Assert.Equal(under.Position.Y + 1, hero.Transform.Position.Y, 0.25f);
            Assert.Equal(under.Position.X + 1, hero.Transform.Position.X, 0.3f);
        }
        // They pass whoever stands on the floor on either side.
        foreach (float at in new[] { 8f, 12f })
        {
            Put(hero, at, 2);
            Frames(500);
            Assert.Equal(at, hero.Transform.Position.X, 0.01f);
        }
    }

    [Fact]
    public void A_quest_calls_when_its_foes_are_beaten()
    {
        Play(Street.Replace("..@.......F.....P", "d.@Q..d...F.....d"), "d foe dummy\nQ quest beat dummy 2 then F\nF event CALL_EVENT_ID bUB2D=false\nE end");
        Put(StageUpdate.GetMainPlayerVC()!, 3.5f, 2);
        Assert.Equal(3, Foes.Count());
        for (int beaten = 1; beaten < 4; beaten++)
        {
            Beat(Foes.First());
            Assert.Equal(beaten >= 2 ? [100 + 'F' - '0'] : [], Calls);
        }
    }

    [Fact]
    public void Whoever_has_fallen_goes_on_from_the_last_return_point()
    {
        Hero hero = Play(Street.Replace("F.....P....", "*.........*"), "E end", row => (row.n_CLEAR1, row.n_CLEAR_VALUE1, row.n_CLEAR2, row.n_CLEAR_VALUE2) = (4, 3, 4, 1));
        Put(hero, 13, 2);
        hero.Hurt(new() { dmg = 5000 });
        Until(() => VarnoGameManager.Instance.IsGamePause, within: 10);
        Assert.True(hero.IsDead());
        var stars = new StageStars(Stage);
        Assert.True(stars.OneStaysDown);
        // Whoever has that star already keeps it.
        PlayerNetManager.Instance.dicStage[StageHelper.Instance.nLastStageID] = new() { netStageInfo = new() { Star = 0b010 } };
        Assert.False(stars.OneStaysDown);
        PlayerNetManager.Instance.dicStage.Remove(StageHelper.Instance.nLastStageID);
        VarnoGameManager.Instance.IsGamePause = false;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, "me", false, 0f, 0f);
        Until(() => hero is { LockInput: false, CurMainStatus: MainStatus.IDLE } && !hero.IsDead(), within: 10);
        Assert.Equal((1000, 10.5f), (hero.Hp, MathF.Round(hero.Transform.Position.X, 3)));
        hero.Down.Add(RIGHT);
        Until(() => hero.Transform.Position.X > 12, within: 3);
        // One star lets him be mended twice, another never, and the third looks at the health that he has again.
        Assert.Equal((0b101, false), (stars.Now(), stars.OneStaysDown));
    }

    /// <summary>Friends play on while he lies there.</summary>
    [Fact]
    public void Whoever_has_fallen_in_the_way_of_a_cart_falls_only_once()
    {
        Hero hero = Play(Street, "E end\nF event CALL_EVENT_ID\nP event CALL_EVENT_ID");
        void Strike() => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_SKILL_ATK_TARGET, new EventManager.StageSkillAtkTargetParam { tTrans = hero.Transform, nSkillID = Crushed, bAtkNoCast = true });
        hero.Hp = 1;
        Strike();
        Assert.True(hero.IsDead());
        Until(() => hero.Death.bIsDeadEnd, within: 10);
        Strike();
        Assert.True(hero.Death.bIsDeadEnd);
    }

    [Fact]
    public void When_the_time_is_up_the_stage_is_lost()
    {
        Play(Street, "E end\nF event CALL_EVENT_ID\nP event CALL_EVENT_ID", row => row.n_TIME = 5);
        Frames(200);
        Assert.False(Stage.IsEnd);
        Until(() => Stage.IsEnd, within: 4);
        Assert.Equal(StageResult.Lose, StageHelper.Instance.eLastStageResult);
    }

    [Theory]
    [InlineData(59, 1000, 7)]
    [InlineData(60, 1000, 5)]
    [InlineData(10, 500, 3)]
    public void Stars_count_the_end_the_time_and_the_health(float seconds, int health, int stars)
    {
        Hero hero = Play(Street, "E end\nF event CALL_EVENT_ID\nP event CALL_EVENT_ID");
        (Stage.fStageUseTime, hero.Hp) = (seconds, health);
        Assert.Equal(stars, new StageStars(Stage).Now());
    }

    [Theory]
    [InlineData(11, 1)]
    [InlineData(8, 0)]
    public void A_beaten_foe_counts_where_a_star_asks_for_foes(int kind, int stars)
    {
        Play(Street.Replace("F.....P", "d......"), "d foe dummy\nE end", row => (row.n_CLEAR1, row.n_CLEAR_VALUE1, row.n_CLEAR2, row.n_CLEAR3) = (kind, 1, 0, 0));
        Merits.Kill(Foes.Single(), "");
        Assert.Equal(stars, new StageStars(Stage).Now());
    }

    [Fact]
    public void At_the_end_foes_fall_the_clock_stops_and_the_hero_leaves()
    {
        Hero hero = Play(Street.Replace("F.....P", "d......"), "d foe dummy\nE end");
        StageHelper.Instance.nLastStageID = 0;                       // nobody has to be told
        Put(hero, 30.5f, 2);
        Until(() => Stage.IsEnd, within: 1);
        float time = Stage.fStageUseTime;
        Until(() => StageRun.Current.IsResultShown, within: 30);
        Assert.Empty(Foes);
        Assert.Equal((time, StageResult.Win), (Stage.fStageUseTime, StageHelper.Instance.eLastStageResult));
    }

    [Fact]
    public void The_end_waits_for_no_hero_who_is_out_of_sight()
    {
        Hero hero = Play(Street, Everything);
        StageHelper.Instance.nLastStageID = 0;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = false });
        VarnoSceneManager.Instance.MainCamera!.Transform.Position += new Vector3(100, 0, 0);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
        Until(() => StageRun.Current.IsResultShown, within: 4);
        Assert.False(hero.IsTeleporting);
    }

    [Fact]
    public void A_foe_that_the_host_brings_far_away_has_its_ledge_under_it()
    {
        string air = new('.', 90), ground = new('#', 90);
        Play($"{air}\n{air}\n{air}\n{air}\n{new string('.', 80)}h{new string('.', 9)}\n{new string('.', 78)}====={new string('.', 7)}\n{air}\n..@{new string('.', 85)}E.\n{ground}\n", "h foe 1011\nE end");
        Assert.Empty(Foes);
        Scenes.FindAll<StageEnemy>(includeOff: true).Single().OnSyncStageObj("", 0, "");
        Vector3 at = Foes.Single().Transform.Position;
        Assert.True(Physics2D.Ray(new(at.X, at.Y + 0.5f), -Vector2.UnitY, 1, Layers.Mask("SemiBlock")).Found);
    }

    [Fact]
    public void Mire_slows_whoever_is_wholly_in_it_until_he_hops_out()
    {
        Hero hero = Play("""
            ..............................
            ..............................
            ..............................
            ..............................
            ..............................
            ..............................
            ..@.........................E.
            #########11111111#############
            #########11111111#############
            ##############################
            """, "1 mire .5\nE end");
        float Walk(float from, float height)
        {
            Put(hero, from, height);
            hero.Down.Add(RIGHT);
            Frames(50);
            hero.Down.Clear();
            Frames(10);
            return hero.Transform.Position.X - from;
        }

        Assert.InRange(Walk(12, 1) / Walk(3.5f, 3), 0.05f, 0.2f);

        // Whoever hops gets out.
        Put(hero, 15, 1);
        hero.Down.Add(RIGHT);
        Until(() =>
        {
            if (!hero.Down.Remove(JUMP)) hero.Down.Add(JUMP);
            return hero.Transform.Position is { X: > 17.5f, Y: > 2.9f };
        }, within: 6);
    }

    [Fact]
    public void What_breaks_lets_through_and_drops_what_was_in_it()
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ................
            .......1........
            ..@....1....E...
            ################
            ################
            """, "1 breaks 3 hits\nE end");
        hero.Down.Add(RIGHT);
        Frames(150);
        Assert.InRange(hero.Transform.Position.X, 6, 6.9f);
        StageHurtObj crate = Scenes.FindFirst<StageHurtObj>()!;
        TileRenderer look = crate.SceneObject.GetAbove<MapCollisionEvent>()!.SceneObject.GetBelow<TileRenderer>()!;
        int whole = look.Tiles.Length;
        // Before the last hit it has cracks.
        foreach ((int left, bool isCracked) in ((int, bool)[])[(2, false), (1, true), (0, true)])
        {
            Assert.Equal(left, crate.Hurt(50, Vector3.UnitX, 1, hero));
            Assert.Equal(isCracked, look.Tiles.Length > whole);
        }
        StageItems.Put(Gift, new(9, 3, 0));
        Until(() => Struck.Contains(Gift), within: 3);
        Assert.Null(Scenes.FindObject("item"));
    }

    [Fact]
    public void In_company_the_host_says_who_was_first_at_an_item()
    {
        Hero hero = Play(Street.Replace('F', '.').Replace('P', '.'), "E end");
        (StageRun.Current.IsCoop, StageUpdate.bIsHost, VarnoBattleServerManager.Instance.sHostPlayerID) = (true, false, "leader");
        foreach ((string taker, int gifts) in ((string, int)[])[("somebody", 0), (hero.sPlayerID, 1)])
        {
            Vector3 place = hero.Transform.Position + new Vector3(0, 1, 0);
            StageItems.Put(Gift, place, Vector3.UnitY);
            Frames(30);
            Assert.NotNull(Scenes.FindObject("item"));
            Stage.OnNTSyncStageObj(FormattableString.Invariant($"STSYNC,3,19,{taker},{Gift},{place.X},{place.Y}"), "leader");
            Frames(2);
            Assert.Null(Scenes.FindObject("item"));
            Assert.Equal(gifts, Struck.Count(skill => skill == Gift));
        }
    }

    [Theory]
    [InlineData(DASH, 702)]
    [InlineData(JUMP, 701)]
    public void Light_things_fly_off_when_somebody_dashes_or_jumps_into_them(ButtonId key, int call)
    {
        Hero hero = Play(Street, "E end\nF event CALL_EVENT_ID bUB2D=false\nP event CALL_EVENT_ID bUB2D=false");
        SceneObject jar = Block(12, 2.3f, 0.5f, 0.5f, "Default");
        Touch(MapCollisionEnum.COLLISION_KICKOBJ, "6,4,3,8,20,3,701,702,703,3,1.5,0.1,0.1,0", 12, 3, 6, 8, jar);
        Put(hero, 10, 2);
        Frames(30);
        Assert.Equal(12, jar.Transform.Position.X, 3);
        hero.Down.Add(key);
        Until(() => jar.Transform.Position.X > 13, within: 2);
        Assert.Contains(call, Calls);
        hero.Down.Clear();
        Until(() => Calls.Contains(703), within: 2);
        float rests = jar.Transform.Position.X;
        Assert.InRange(jar.Transform.Position.Y, 2, 5);
        Assert.False(jar.Get<BoxCollider2D>()!.ComponentEnabled);
        Frames(60);
        Assert.Equal((rests, 2), (jar.Transform.Position.X, Calls.Count));
    }

    [Fact]
    public void Crates_of_one_chain_break_one_after_the_other()
    {
        Hero hero = Play(Street, "E end\nF event CALL_EVENT_ID bUB2D=false\nP event CALL_EVENT_ID bUB2D=false");
        // Three in a row, one of another chain beside them, and one apart.
        (float X, int Chain)[] places = [(10, 1), (11, 1), (12, 1), (13, 2), (15, 1)];
        SceneObject[] crates = [.. places.Select(p => Block(p.X, 2.5f, 1, 1))];
        for (int i = 0; i < crates.Length; i++) Touch(MapCollisionEnum.COLLISION_DESTRUCTIBLE, $"10,0,{700 + i},0,0,0,0,0,0,0,0.5,{places[i].Chain}", places[i].X, 2.5f, 1, 1, crates[i]);
        Frames(3);
        crates[0].Get<StageHurtObj>()!.Hurt(50, default, 1, hero);
        Assert.Equal([700], Calls);
        Frames(20);
        Assert.Equal([700, 701], Calls);
        Frames(120);
        Assert.Equal([700, 701, 702], Calls);
    }

    [Fact]
    public void Whoever_runs_against_the_edge_of_a_fight_is_seen_to_stand_there()
    {
        Hero hero = Play(Street, Everything);
        Put(hero, 10.5f, 2);
        Until(() => Foes.Count() == 1, within: 1);
        hero.Down.Add(RIGHT);
        Frames(300);
        float edge = hero.Transform.Position.X;
        for (int i = 0; i < 12; i++)
        {
            Frames();
            Assert.Equal(edge, hero.Transform.Position.X, 3);
        }
    }
}
