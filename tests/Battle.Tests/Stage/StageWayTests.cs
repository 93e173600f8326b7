using static Varno.Game.Controls.ButtonId;

namespace Varno.Battle.Tests;

/// <summary>What takes heroes along in a stage, and what brings them back.</summary>
public class StageWayTests : BattleFixture
{
    private const string Street = """
        ................................
        ................................
        ................................
        ................................
        ................................
        ................................
        ..@...........................E.
        ################################
        ################################
        """;

    [Fact]
    public void What_begins_its_way_anew_leaves_its_rider_where_he_got_off()
    {
        Hero hero = Play(Street, "E end");
        MapObjEvent ferry = Thing(new() { mapEvent = (int)MapEventEnum.MOVEREPEATE, MoveToPos = new(6, 0, 0), fMoveTime = 2, bLoop = true, bRunAtInit = true, bUB2D = false }, new(), 8, 2.5f, Block(8, 2.5f, 3, 1));
        Put(hero, 8, 3);
        Until(() => ferry.Transform.Position.X > 13.8f, within: 3);
        Assert.InRange(hero.Transform.Position.X, 13, 14);
        Until(() => ferry.Transform.Position.X < 9, within: 1);
        Frames(20);
        Assert.Equal((14, 2), (MathF.Round(hero.Transform.Position.X), MathF.Round(hero.Transform.Position.Y, 1)));
    }

    [Fact]
    public void A_sled_goes_as_fast_as_its_curve_says()
    {
        Hero hero = Play(Street, "E end");
        MapObjEvent sled = Thing(new() { mapEvent = (int)MapEventEnum.MOVECURVE, fMoveTime = 2, mspd = new() { Keys = [new(0, 0), new(1, 4), new(2, 0)] }, bRunAtInit = true, bUB2D = false }, new(), 8, 2.5f, Block(8, 2.5f, 3, 1));
        Put(hero, 8, 3);
        Frames(150);
        Assert.Equal((12, 12), (MathF.Round(sled.Transform.Position.X, 1), MathF.Round(hero.Transform.Position.X, 1)));
    }

    [Fact]
    public void A_stage_that_scrolls_takes_its_range_along_and_hurts_whoever_it_presses_against_a_wall()
    {
        const int movesRangeAndCrushes = 0x108;
        Hero hero = Play(Street, "E end");
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = 0, fMaxX = 30, fMinY = 0, fMaxY = 9 });
        LockRangeObj keeper = hero.SceneObject.Get<LockRangeObj>()!;
        Block(16, 4, 1, 4);
        Put(hero, 13, 2);
        List<Vector3> brought = [];
        GenericEventManager.Instance.AttachEvent<VarnoCharacter, Vector3>(EventManager.ID.STAGE_REBORNEVENT, (_, at) => brought.Add(at));
        Thing(new() { mapEvent = (int)MapEventEnum.MOVETO, MoveToPos = new(6, 0, 0), fMoveTime = 3, nType = movesRangeAndCrushes, bRunAtInit = true, bUB2D = false },
            new() { listMutliAni = [new(), new() { nIntParam1 = Gift }] }, 9, 4, Block(9, 4, 1, 4));
        Frames(60);
        Assert.Equal(2, keeper.vLockLR.X, 0.2f);
        Assert.Empty(Struck);
        Frames(120);
        Assert.Contains(Gift, Struck);
        Assert.NotEmpty(brought);
    }

    /// <summary>Below the lowest row of a room he would be gone, and the way there is shut. His friends' games, whose pictures are elsewhere, know it, too.</summary>
    [Theory]
    [InlineData("######====######", true)]
    [InlineData("######====######\n######....######", false)]
    public void He_drops_through_no_ledge_out_of_the_picture(string ground, bool stays)
    {
        Hero hero = Play(string.Concat(Enumerable.Repeat("................\n", 9)) + "..@...........E.\n" + ground, "E end");
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = 0, fMaxX = 30, fMinY = -9, fMaxY = 9 });
        Put(hero, 8, 3);
        Until(() => hero.Motion.Stands);
        float ledge = hero.Transform.Position.Y;
        hero.Down.Add(ButtonId.DOWN);
        Frames(10);
        hero.Down.Add(ButtonId.JUMP);
        Frames(40);
        Assert.Equal(stays, hero.Transform.Position.Y > ledge - 0.1f);
    }

    [Fact]
    public void A_pit_brings_its_hero_to_the_nearest_safe_place_that_it_knows()
    {
        Hero hero = Play(Street, "E end");
        Add<DeadAreaEvent>("stage_pit", StageText.Save(new DeadAreaSL { bMoveByNotify = false, B2DW = 4, B2DH = 2, ReturnPoints = [new(4, 2, 0), new(20, 2, 0), new(28, 2, 0)] }), 17, -4);
        Put(hero, 17, -3.5f);
        Until(() => !hero.DeadAreaLockInput && hero.Transform.Position.Y > 1, within: 5);
        Assert.Equal(20, hero.Transform.Position.X, 0.1f);
        Assert.Equal(900, hero.Hp);
    }

    [Fact]
    public void Whoever_comes_back_from_a_pit_stands_beside_what_has_come_there_meanwhile()
    {
        const int Block = 101;
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            .....11.........
            .....11.........
            .....11.........
            ..@..11.....E...
            ########..######
            ########..######
            """, "1 appears\nE end");
        Put(hero, 6, 2);
        Put(hero, 9, 1);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = Block });
        Until(() => hero.DeadAreaLockInput, within: 1);
        Until(() => !hero.DeadAreaLockInput, within: 3);
        Assert.Equal(7.4f, hero.Transform.Position.X, 0.1f);
    }

    /// <summary>He comes down from a little above his place, where the ceiling is.</summary>
    [Fact]
    public void Whoever_comes_back_from_a_pit_below_a_low_ceiling_stands_there()
    {
        Hero hero = Play("""
            ........................
            ........................
            ........................
            ........................
            ........................
            ............########....
            ............########....
            ........................
            ..@.................E...
            ########....############
            ########....############
            """, "E end");
        Put(hero, 13, 2);
        Frames(5);
        Put(hero, 11, 1);
        Until(() => hero.DeadAreaLockInput, within: 1);
        Until(() => !hero.DeadAreaLockInput, within: 3);
        Frames(30);
        Assert.Equal((14, 2), (MathF.Round(hero.Transform.Position.X, 1), MathF.Round(hero.Transform.Position.Y, 1)));
    }

    /// <summary>The way back is shut, and at the height where he stood last there is rock, or nothing.</summary>
    [Theory]
    [InlineData("####....############", 25.5f, 20.8f, 4)]
    [InlineData("...#################", 21.5f, 17, 2)]
    public void Whoever_falls_before_he_has_stood_in_a_new_room_stands_on_firm_ground_again(string floor, float pit, float x, float y)
    {
        string air = string.Concat(Enumerable.Repeat(new string('.', 20) + "\n", 10)), rock = string.Concat(Enumerable.Repeat(floor + "\n", 4));
        Hero hero = Play(air + "..@.................\n####################\n####################", $"room next onward\n{air}.................E..\n{rock}\nE end");
        Put(hero, 17, 2);
        Frames(10);
        Put(hero, pit, 7);
        Frames(3);
        Put(hero, pit, 2);
        Until(() => hero.DeadAreaLockInput, within: 3);
        Until(() => !hero.DeadAreaLockInput, within: 3);
        Frames(60);
        Assert.False(hero.DeadAreaLockInput);
        Assert.Equal((x, y), (MathF.Round(hero.Transform.Position.X, 1), MathF.Round(hero.Transform.Position.Y, 1)));
    }

    /// <summary>The press is in the middle of its ground, wherever it is when he falls.</summary>
    [Fact]
    public void Nobody_comes_back_from_a_pit_below_a_press()
    {
        Hero hero = Play("""
            ........................
            .........######.........
            .........#.11.#.........
            ...........11...........
            ........................
            ........................
            ........................
            ..@.................E...
            #######..######..#######
            #######..######..#######
            """, "1 crusher down\nE end");
        for (int i = 0; i < 6; i++)
        {
            Put(hero, 10, 2);
            Put(hero, 8, 1);
            Until(() => hero.DeadAreaLockInput, within: 1);
            Until(() => !hero.DeadAreaLockInput, within: 3);
            Frames(170);
        }
        Assert.Empty(Struck);
    }

    [Fact]
    public void A_machine_that_falls_into_a_pit_comes_back_with_its_pilot()
    {
        Hero hero = Play(Street.Replace(new string('#', 32), "################...#############", StringComparison.Ordinal), "E end");
        RideArmorController ride = RideTests.Put<RideArmorController>("ride_bolla", 1, 7, 2.1f);
        hero.Down.Add(RIGHT);
        Until(() => ride.Transform.Position.Y < 0, within: 8);
        hero.Down.Clear();
        Until(() => ride.Controller.Collisions.below, within: 3);
        Assert.Equal(hero, ride.MasterPilot);
        Assert.InRange(ride.Transform.Position.X, 8, 15);
    }

    [Fact]
    public void A_machine_that_falls_into_a_pit_without_a_pilot_falls_apart()
    {
        Play(Street.Replace(new string('#', 32), "################...#############", StringComparison.Ordinal), "E end");
        RideArmorController ride = RideTests.Put<RideArmorController>("ride_bolla", 1, 17.5f, 2.1f);
        Until(() => ride is { Hp: 0, Activate: false }, within: 3);
    }

    /// <summary>Whoever comes into a range is put where he has entered it, and a seat is higher than the ground.</summary>
    [Fact]
    public void A_machine_that_closes_a_range_stays_on_the_ground()
    {
        Hero hero = Play(Street, "E end");
        RideArmorController ride = RideTests.Put<RideArmorController>("ride_bolla", 1, 7, 2.1f);
        Add<LockRangeEvent>("stage_lock", StageText.Save(new LockRangeSL { fMin = 12, fMax = 30, fTop = 12, B2DW = 2, B2DH = 8 }), 13, 3);
        hero.Down.Add(RIGHT);
        float top = 0;
        Until(() => (top = MathF.Max(top, ride.Transform.Position.Y)) > 0 && ride.Transform.Position.X > 14, within: 8);
        Assert.Equal((hero, 12), (ride.MasterPilot, hero.SceneObject.Get<LockRangeObj>()?.vLockLR.X));
        Assert.InRange(top, 2, 2.2f);
    }

    /// <summary>He was brought back to where he had stood last.</summary>
    [Fact]
    public void Whoever_closes_a_range_in_a_jump_above_its_picture_goes_on()
    {
        Hero hero = Play(Street, "E end");
        Put(hero, 9, 2);
        Frames(10);
        Add<LockRangeEvent>("stage_lock", StageText.Save(new LockRangeSL { fMin = 8, fMax = 30, fTop = 6, B2DW = 2, B2DH = 12 }), 13, 5);
        Put(hero, 13, 5.5f);
        Frames(10);
        Assert.Equal(8, hero.SceneObject.Get<LockRangeObj>()?.vLockLR.X);
        Assert.InRange(hero.Transform.Position.X, 12.9f, 13.1f);
    }

    /// <summary>A wall lets him down right where she stands.</summary>
    [Fact]
    public void Whoever_has_won_in_a_machine_leaves_without_it()
    {
        string wall = new('#', 14);
        Hero hero = Play(Street.Replace("..@...........................E.", "..@..............E" + wall, StringComparison.Ordinal).Replace(new('.', 32), new string('.', 18) + wall, StringComparison.Ordinal), "E end");
        StageHelper.Instance.nLastStageID = 0;                            // nobody has to be told
        RideTests.Put<RideArmorController>("ride_bolla", 1, 7, 2.1f);
        hero.Down.Add(RIGHT);
        Until(() => Stage.IsEnd, within: 8);
        Assert.True(hero.UsingVehicle);
        Until(() => StageRun.Current.IsResultShown, within: 8);
        Assert.False(hero.UsingVehicle);
    }

    [Fact]
    public void Safe_ground_calls_before_and_after_it_takes_in_whoever_enters()
    {
        Hero hero = Play(Street, "E end");
        Add<StageRebounEvent>("stage_return", StageText.Save(new StageRebounSL { nBitParam = 1, nRebornEventID = 901, nRebornEventID2 = 902, fRebornWaitTime = 0.5f, B2DW = 2, B2DH = 4, ReturnPoints = [new(5, 2, 0)] }), 12, 3);
        hero.Down.Add(RIGHT);
        Until(() => Calls.Count == 1, within: 4);
        Assert.Equal([901], Calls);
        Until(() => Calls.Count == 2, within: 1);
        Assert.Equal(902, Calls[1]);
        Frames(3);
        Assert.InRange(hero.Transform.Position.X, 5, 6);
    }

    [Theory]
    [InlineData(false, false, 5)]
    [InlineData(true, false, 25)]
    [InlineData(false, true, 14)]
    public void Whoever_has_fallen_comes_back_to_safe_ground_unless_the_next_fight_has_taken_him_along_or_he_has_won(bool isTaken, bool hasWon, float place)
    {
        Hero hero = Play(Street, "E end");
        // The room has one of its own.
        foreach (StageRebounEvent own in Scenes.FindAll<StageRebounEvent>()) EngineObject.RemoveNow(own.SceneObject);
        Add<StageRebounEvent>("stage_return", StageText.Save(new StageRebounSL { nBitParam = 2, B2DW = 6, B2DH = 6, ReturnPoints = [new(5, 2, 0)] }), 14, 3);
        Put(hero, 14, 2);
        hero.PlayerDead(false);
        Until(() => hero.Death.bIsDeadEnd, within: 3);
        if (isTaken) Put(hero, 25, 2);
        VarnoBattleUtility.GlobalInvincible = hasWon;
        hero.ContinueCall(hero.sNetSerialID, true, hero.Transform.Position.X, hero.Transform.Position.Y);
        Frames(3);                                                      // before anybody sees him get up
        Assert.Equal(place, hero.Transform.Position.X, 0.5f);
        Frames(90);
        Assert.Equal(place, hero.Transform.Position.X, 0.5f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_fallen_in_a_fight_gets_over_what_lies_before_it(bool rides)
    {
        string air = "............................................\n", wall = "............##..............................\n";
        Hero hero = Play(string.Concat(Enumerable.Repeat(air, 6)) + string.Concat(Enumerable.Repeat(wall, 7)) + """
            ..@...*.....##..............F....P........E.
            ############################################
            ############################################
            """, "F fight\n  wave dummy P\nE end");
        Put(hero, 7, 2);
        Frames(10);
        Put(hero, 28.5f, 2);
        Until(() => Foes.Any(), within: 1);
        Frames(60);
        hero.Hurt(new() { dmg = 5000 });
        Until(() => VarnoGameManager.Instance.IsGamePause, within: 10);
        VarnoGameManager.Instance.IsGamePause = false;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, "me", false, 0f, 0f);
        Until(() => hero is { LockInput: false, CurMainStatus: HeroStatus.MainStatus.IDLE } && !hero.IsDead(), within: 10);
        Assert.Equal(6.5f, hero.Transform.Position.X, 0.1f);
        Put(hero, 11, 11);
        Assert.InRange(hero.Transform.Position.Y, 10, 11);
        // In the fight he is held as before, also in a machine that he has found there: its foes would shoot him from outside the picture.
        hero.Slots.Weapon.weaponStatus = new();
        Put(hero, 7, 2);
        if (rides) RideTests.Put<RideArmorController>("ride_bolla", 1, 7, 2.1f);
        Until(() => hero.UsingVehicle == rides, within: 1);
        hero.Legs.SetLogicPosition(new(new Vector3(28.5f, 2, 0)));
        Frames(10);
        hero.Legs.SetLogicPosition(new(new Vector3(11, 2, 0)));
        Frames(10);
        Assert.InRange(hero.Transform.Position.X, 16, 28);
    }

    [Fact]
    public void Whoever_comes_back_below_a_way_that_only_leads_up_is_seen_with_the_floor_that_he_stands_on()
    {
        Hero hero = Play(string.Join("=====...........\n", Enumerable.Repeat("................\n", 9)) + "..@...........E.\n################\n################\n################", "E end", room: "street rising");
        Add<StageRebounEvent>("stage_return", StageText.Save(new StageRebounSL { nBitParam = 1, B2DW = 4, B2DH = 2, ReturnPoints = [new(7, 3, 0)] }), 10, 17);
        Transform eye = VarnoSceneManager.Instance.MainCamera!.Transform;
        Put(hero, 3, 15);
        Frames(120);
        Assert.InRange(eye.Position.Y, 12, 17);
        Put(hero, 10, 16.5f);
        Until(() => hero.Transform.Position.Y < 4, within: 2);
        Frames(60);
        Assert.InRange(hero.Transform.Position.Y - (eye.Position.Y - StageHelper.Instance.fCameraHHalf), 1, 4);
        Put(hero, 3, 15);
        Frames(120);
        Assert.InRange(eye.Position.Y, 12, 17);
    }

    [Fact]
    public void Whoever_misses_a_jump_on_a_way_that_only_leads_up_is_seen_where_he_lands_clings_or_hangs()
    {
        string air = "...............#\n";
        Hero hero = Play(string.Concat(Enumerable.Repeat(air, 9)) + "=====..........#\n" + string.Concat(Enumerable.Repeat(air, 6)) + "..@.......E....#\n################\n################\n################", "E end", room: "street rising");
        Put(hero, 3, 11);
        Frames(90);
        Put(hero, 7, 10);
        Until(() => hero.Transform.Position.Y < 3.1f, within: 2);
        Frames(20);
        Assert.True(VarnoBattleUtility.IsInsideScreen(hero.Transform.Position));

        Put(hero, 3, 11);
        Frames(90);
        Put(hero, 14.3f, 7);
        Frames(3);
        Assert.False(VarnoBattleUtility.IsInsideScreen(hero.Transform.Position));
        hero.Down.Add(RIGHT);
        float farthest = 0, from = VarnoSceneManager.Instance.MainCamera!.Transform.Position.Y;
        for (int i = 0; i < 40; i++)
        {
            Frames(1);
            float now = VarnoSceneManager.Instance.MainCamera!.Transform.Position.Y;
            (farthest, from) = (Math.Max(farthest, MathF.Abs(now - from)), now);
        }
        Assert.Equal(HeroStatus.MainStatus.WALLGRAB, hero.CurMainStatus);
        Assert.True(VarnoBattleUtility.IsInsideScreen(hero.Transform.Position));
        Assert.InRange(farthest, 0.05f, 0.6f);                             // it comes along, and doesn't jump

        hero.Down.Clear();
        Put(hero, 3, 11);
        Frames(90);
        Put(hero, 7, 5);
        hero.SetStatus(HeroStatus.MainStatus.JUMP, HeroStatus.SubStatus.TELEPORT_POSE);
        hero.SetSpeed(0, 0);
        hero.IgnoreGravity = true;                                         // an owl holds him
        Frames(3);
        Assert.False(VarnoBattleUtility.IsInsideScreen(hero.Transform.Position));
        Frames(25);
        Assert.Equal(5, hero.Transform.Position.Y, 0.3f);
        Assert.True(VarnoBattleUtility.IsInsideScreen(hero.AimPosition));
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void Whoever_lands_a_little_below_such_a_picture_sees_the_floor_that_he_stands_on(int deeper)
    {
        string air = "...............#\n";
        Hero hero = Play(string.Concat(Enumerable.Repeat(air, 9)) + "=====..........#\n" + string.Concat(Enumerable.Repeat(air, deeper - 2)) + "..@.......E....#\n" + string.Concat(Enumerable.Repeat("################\n", 9)), "E end", room: "street rising");
        Put(hero, 3, 9 + deeper);
        Frames(90);
        Put(hero, 7, 9 + deeper);
        Until(() => hero.Transform.Position.Y < 9.1f, within: 2);
        Frames(20);
        Assert.InRange(hero.Transform.Position.Y - (VarnoSceneManager.Instance.MainCamera!.Transform.Position.Y - StageHelper.Instance.fCameraHHalf), 0.5f, 4);
    }

    [Fact]
    public void Whoever_is_carried_down_where_the_way_only_leads_up_stays_in_the_picture()
    {
        string air = "................\n";
        Hero hero = Play(string.Concat(Enumerable.Repeat(air, 4)) + "........1111....\n" + string.Concat(Enumerable.Repeat(air, 14)) + "..@...........E.\n################\n################\n################", "1 lift down 13 in 6 rest 1\nE end", room: "street rising");
        Put(hero, 10, 19.5f);
        Until(() => hero.Transform.Position.Y < 6.2f, within: 9);
        Until(() => hero.Transform.Position.Y > 18.9f, within: 9);
        while (hero.Transform.Position.Y > 6.2f)
        {
            Frames(5);
            Assert.InRange(hero.Transform.Position.Y - (VarnoSceneManager.Instance.MainCamera!.Transform.Position.Y - StageHelper.Instance.fCameraHHalf), 1.5f, 5);
        }
    }

    [Theory]
    [InlineData(1, 10.5f, 16)]
    [InlineData(0, 4, 9.5f)]                                               // nobody says where: it hops out, up and back
    public void An_item_can_be_thrown_into_the_stage(int way, float from, float to)
    {
        Hero hero = Play(Street, "E end");
        Thing(new() { mapEvent = (int)MapEventEnum.SHOT_ITEM_BULLET, MoveToPos = new(way, way, 0), fDelayTime = 0.5f }, new() { listMutliMove = [new() { fMoveTime = 1, nIntParam1 = Gift }] }, 10, 3);
        Frames(20);
        Assert.Null(Scenes.FindObject("item"));
        Frames(90);
        SceneObject item = Scenes.FindObject("item")!;
        Assert.InRange(item.Transform.Position.X, from, to);
        Put(hero, item.Transform.Position.X, 2);
        Until(() => Struck.Contains(Gift), within: 1);
    }

    [Fact]
    public void Whoever_falls_back_into_a_shaft_reads_that_the_way_leads_up()
    {
        string ledge = "......====......\n................\n", air = string.Concat(Enumerable.Repeat(new string('.', 32) + "\n", 6));
        Hero hero = Play(string.Concat(Enumerable.Repeat(ledge, 3)) + "......====......\n..@.............\n################\n################",
            $"room roof above\n{air}..............................E.\n######====######################\n######....######################\n\nE end", room: "street rising");
        Reads(hero, (12, 2, 90), (20, 12, 0), (12, 2, 90));
    }

    [Fact]
    public void Before_a_wall_the_sign_leads_to_the_floor_above_and_from_there_down()
    {
        string air = string.Concat(Enumerable.Repeat(new string('.', 38) + "##\n", 9));
        Hero hero = Play(string.Concat(Enumerable.Repeat("......====..........##..................\n....====............##..................\n", 5)) + "..@.................##......E...........\n########################################",
            $"E end\n\nroom roof above\n{air}......................................##\n######====##################...#########\n######....##################...#########");
        Reads(hero, (4, 1, 0), (15, 1, 90), (18, 14, 0), (35, 14, 270));
    }

    /// <summary>Nobody is put back onto such a floor, so it isn't where he stood last.</summary>
    [Fact]
    public void On_a_floor_that_falls_the_sign_leads_down_where_the_way_does()
    {
        string air = string.Concat(Enumerable.Repeat(new string('.', 22) + "##\n", 9));
        Hero hero = Play(air + "..@...................##\n############1111111111##\n############..........##\n############..........##",
            $"1 falls after 2\n\nroom house below\n{air}....................E.##\n########################\n########################\n\nE end");
        Reads(hero, (4, 3, 0), (19, 3, 270));
    }

    [Fact]
    public void Below_the_end_the_sign_leads_up()
    {
        Hero hero = Play("""
            ...............................
            ...............................
            ...............................
            .............................E.
            ............................===
            ...............................
            .........................===...
            ..@............................
            ###############################
            """, "E end");
        Reads(hero, (4, 1, 0), (26, 1, 90), (29, 5, 0));
    }

    [Fact]
    public void Where_the_way_only_leads_up_the_sign_points_there_until_he_stands_beside_the_end()
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ..............E.
            .........=======
            ................
            ....====........
            ..@.............
            ################
            """, "E end", room: "street rising");
        Reads(hero, (3, 1, 90), (5, 3, 90), (10, 5, 0));
    }

    [Fact]
    public void Where_the_way_only_leads_down_the_sign_points_there_until_he_stands_beside_the_end()
    {
        string air = string.Concat(Enumerable.Repeat("#......................#\n", 10));
        Hero hero = Play($"{air}#.@....................#\n##################.....#\n##################.....#",
            $"room cellar below onward\n{air}#......................#\n#.....##################\n#.....##################\n{air}#...................E..#\n########################\n########################\n\nE end");
        Reads(hero, (12, -11, 270), (3, -24, 0));
    }

    [Fact]
    public void In_a_shaft_the_sign_points_up_from_anywhere_below_its_way_out()
    {
        Hero hero = Play("""
            ..................
            ..................
            ...............E..
            ==============####
            ..............####
            ......====....####
            ..............####
            .====.........####
            ..............####
            ......====....####
            ..............####
            .====.........####
            ..............####
            ......====....####
            ..@...........####
            ##################
            """, "E end");
        Reads(hero, (3, 1, 90), (12, 1, 90), (8, 13, 0));
    }

    [Fact]
    public void In_a_shaft_the_sign_points_down_until_he_stands_at_its_way_out()
    {
        string wall = string.Concat(Enumerable.Repeat("..............####\n", 6));
        Hero hero = Play($"{wall}..@...........####\n=======.......####\n{wall}{wall}..................\n.................."
            + "\n...............E..\n##################", "E end");
        Reads(hero, (3, 17, 270), (12, 1, 0));
    }

    private static void Reads(Hero hero, params (float X, float Y, float Turned)[] places)
    {
        Layouts.Add("Sign.layout", "<screen><box id='sign' class='FightSign'><box id='go'><box id='way'><box id='arrow'/></box></box><box id='battle'><box id='swords'/></box></box></screen>");
        SceneObject screen = Layouts.Find("Sign")!.Copy(UIManager.Instance.UI_Parent);
        screen.Transform.FindDeep("sign")!.SceneObject.Get<FightSign>()!.Begin();
        foreach ((float x, float y, float turned) in places)
        {
            Put(hero, x, y);
            Frames(30);
            Assert.Equal(turned, screen.Transform.FindDeep("way")!.LocalEuler.Z, 0.1f);
        }
    }

    [Fact]
    public void Whoever_climbs_a_wall_sees_where_it_leads()
    {
        const float above = 2.5f;
        Hero hero = Play("""
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ......................#.
            ..@..............E....#.
            ########################
            ########################
            """, "E end");
        hero.Motion.IgnoreGravity = true;
        Put(hero, 21.4f, 8);
        hero.Motion.IgnoreGravity = false;
        hero.Down.Add(RIGHT);
        Transform eye = VarnoSceneManager.Instance.MainCamera!.Transform;
        Until(() => hero.CurMainStatus == HeroStatus.MainStatus.WALLGRAB && eye.Position.Y + StageHelper.Instance.fCameraHHalf > hero.Controller.Collider2D.Bounds.Max.Y + above, within: 2);
    }

    [Fact]
    public void The_picture_begins_where_it_stays_until_the_hero_runs()
    {
        float? first = null;
        GenericEventManager.Instance.AttachEvent(EventManager.ID.BATTLE_START, () => first ??= VarnoSceneManager.Instance.MainCamera!.Transform.Position.X);
        Play(Street, "E end");
        Assert.Equal(VarnoSceneManager.Instance.MainCamera!.Transform.Position.X, first!.Value, 0.1f);
    }

    [Fact]
    public void What_the_hero_is_behind_grows_clear_until_he_comes_out()
    {
        Hero hero = Play(Street.Replace("@..", "@.d", StringComparison.Ordinal), "d foe dummy\nE end");
        Layouts.Add("Sign.layout", "<screen><box id='sign' class='SeeThrough' at='bottomright' w='400' h='400'/></screen>");
        CanvasGroup sign = Layouts.Find("Sign")!.Copy(UIManager.Instance.UI_Parent).Transform.FindDeep("sign")!.SceneObject.Get<CanvasGroup>()!;
        float eye = VarnoSceneManager.Instance.MainCamera!.Transform.Position.X;
        Put(hero, eye + 6, 2);
        Until(() => sign.Alpha < 0.5f, within: 1);
        Put(hero, eye, 2);
        Until(() => sign.Alpha == 1, within: 1);
        // A foe is to be seen, too, also one at whom nobody aims.
        EnemyControllerBase foe = Foes.Single();
        Until(() =>
        {
            foe.SetPositionAndRotation(new(eye + 6, 2, 0), true);
            hero.IAimTargetLogicUpdate = null;
            return sign.Alpha < 0.5f;
        }, within: 1);
        // So is the head of a Warden, above whatever can be hit of him.
        foe.SetPositionAndRotation(new(eye, 2, 0), true);
        Until(() => sign.Alpha == 1, within: 1);
        foe.ModelTransform = ModelLibrary.Build("ch001_000")!.Copy(foe.Transform).Transform;
        foe.ModelTransform.LocalPosition = new(6, 0, 0);
        sign.SceneObject.Get<SeeThrough>()!.ForHeads = true;
        Frames(30);
        Assert.Equal(1, sign.Alpha);
        foe.EnemyData!.n_TYPE = 2;
        Until(() => sign.Alpha < 0.5f, within: 1);
    }

    [Fact]
    public void Whoever_walks_by_upstairs_leaves_the_screen_as_it_is()
    {
        Hero hero = Play("""
            ........................
            ........................
            ............d...........
            ########################
            ........................
            ........................
            ........................
            ..@....................E
            ########################
            """, "d foe dummy\nE end");
        Layouts.Add("Sign.layout", "<screen><box id='sign' class='SeeThrough' at='topright' w='900' h='400'/></screen>");
        CanvasGroup sign = Layouts.Find("Sign")!.Copy(UIManager.Instance.UI_Parent).Transform.FindDeep("sign")!.SceneObject.Get<CanvasGroup>()!;
        EnemyControllerBase foe = Foes.Single();
        Frames(60);
        Assert.InRange(VarnoSceneManager.Instance.MainCamera!.WorldToScreen(foe.Transform.Position).X, Screen.Width - 900, Screen.Width);
        Assert.InRange(VarnoSceneManager.Instance.MainCamera!.WorldToScreen(foe.Transform.Position).Y, Screen.Height - 400, Screen.Height);
        Assert.Equal(1, sign.Alpha);
        Put(hero, foe.AimPosition.X - 9, 6);
        Until(() => sign.Alpha < 0.5f, within: 1);
    }
}
