using static Varno.Game.Controls.ButtonId;

namespace Varno.Battle.Tests;

/// <summary>Solids with ways of their own, as stage texts name them.</summary>
public class StageSolidTests : BattleFixture
{
    /// <summary>Puts a hero on a platform of three, wherever it is by now.</summary>
    private static void Board(Hero hero, Transform deck)
    {
        Vector3 at = deck.Position;
        hero.Controller.SetLogicPosition(new(at + new Vector3(1.5f, 1, 0)));
    }

    private static Transform Solid(float x = 0) => Scenes.FindAll<BoxCollider2D>().Where(b => !b.IsTrigger && b.Transform.Parent?.Parent?.SceneObject.Get<MapObjEvent>() is not null).MinBy(b => MathF.Abs(b.Bounds.Center.X - x))!.Transform;

    private static string Yard(string above, string floor = "..@...................E.\n########################") => string.Join('\n', Enumerable.Repeat("........................", 8 - above.Trim('\n').Split('\n').Length).Concat(above.Trim('\n').Split('\n'))) + "\n" + floor;

    [Fact]
    public void A_ring_takes_its_riders_round_every_corner()
    {
        Hero hero = Play(Yard("""
            .....A......B...........
            ........................
            ........................
            .....D.111..C...........
            """), "1 ring A B C D in 8\nE end");
        Transform deck = Solid();
        Board(hero, deck);
        (float left, float right, float top) = (99, 0, 0);
        for (int i = 0; i < 480; i++)
        {
            Frames();
            Vector3 at = hero.Transform.Position;
            (left, right, top) = (MathF.Min(left, at.X), MathF.Max(right, at.X), MathF.Max(top, at.Y));
        }
        Assert.Equal((5.5f, 12.5f, 6), (MathF.Round(left * 2) / 2, MathF.Round(right * 2) / 2, MathF.Round(top)));
    }

    [Fact]
    public void An_item_goes_along_with_its_floor_and_falls_once_that_is_gone()
    {
        Play(Yard("""
            ...............A........
            ........................
            ....111...........22....
            ........................
            """), "1 path A in 2\n2 breaks 1 hits\nE end");
        Transform deck = Solid(5);
        StageItems.Put(Gift, deck.Position + new Vector3(1.5f, 1.5f, 0), -Vector3.UnitY);
        StageItems.Put(Gift, new(19, 5, 0), -Vector3.UnitY);
        Frames(30);
        DroppedItem[] items = [.. Scenes.FindAll<DroppedItem>().OrderBy(item => item.Transform.Position.X)];
        Vector3 ride = items[0].Transform.Position - deck.Position;
        Frames(60);
        Assert.InRange(Vector3.Distance(ride, items[0].Transform.Position - deck.Position), 0, 0.1f);
        Assert.Equal(4.3f, items[1].Transform.Position.Y, 0.01f);
        Scenes.FindFirst<StageHurtObj>()!.BrokenAll();
        Frames(90);
        Assert.Equal(1.3f, items[1].Transform.Position.Y, 0.01f);
    }

    [Fact]
    public void A_lane_never_ends()
    {
        Hero hero = Play(Yard("""
            ........................
            .111...111...111........
            ........................
            """), "1 lane right 18 in 6\nE end");
        Transform deck = Solid(8);
        Board(hero, deck);
        Frames(60);
        Assert.Equal(deck.Position.X + 1.5f, hero.Transform.Position.X, 0.3f);
        float[] places = [.. Scenes.FindAll<TileRenderer>().Where(t => t.SceneObject.GetAbove<MapObjEvent>() is not null).Select(t => t.Bounds.Center.X).Order()];
        Frames(600);
        Assert.Equal(places.Length, Scenes.FindAll<TileRenderer>().Count(t => t.SceneObject.GetAbove<MapObjEvent>() is not null && t.Bounds.Center.X is > 0 and < 22));
        Assert.Equal(1, hero.Transform.Position.Y, 2);
    }

    [Fact]
    public void Who_has_one_foot_on_a_ledge_stays_there_when_the_lift_goes_down()
    {
        Hero hero = Play(Yard("""
            .......111===...........
            ........................
            ........................
            ........................
            """), "1 lift down 3 in 1 rest .5\nE end");
        hero.Controller.SetLogicPosition(new(new Vector3(10, 6, 0)));
        float lowest = 6;
        for (int i = 0; i < 240; i++, lowest = MathF.Min(lowest, hero.Transform.Position.Y)) Frames();
        Assert.Equal(6, lowest, 0.1f);
    }

    /// <summary>He has run into its hole while it was up, with a foe behind him, and waits for it there.</summary>
    [Theory]
    [InlineData("")]
    [InlineData(" fetches")]
    public void A_lift_takes_along_whoever_waits_where_it_comes_down(string more)
    {
        Hero hero = Play(Yard("""
            ........................
            ........................
            ........................
            """, "..@..................kE.\n########111#############\n########################"), $"k foe 1011\n1 lift up 3 in 1 rest .5{more}\nE end");
        EnemyControllerBase foe = Foes.Single();
        Until(() => Solid(9.5f).Position.Y > 3.5f, within: 4);
        Put(hero, 9.5f, 1);
        foe.Controller.SetLogicPosition(new(new Vector3(9, 1, 0)));
        Until(() => hero.Transform.Position.Y > 4.5f && foe.Transform.Position.Y > 4.5f, within: 6);
    }

    [Fact]
    public void A_foe_never_steps_off_his_ledge_onto_a_lift_that_passes_below()
    {
        Play(Yard("""
            .....k..................
            ....====................
            ........................
            ........................
            ....111.................
            """, "..@...................E.\n####................####"), "k foe 1011\n1 lift right 10 in 4 rest .1\nE end");
        EnemyControllerBase foe = Foes.Single();
        foe.Motion.AvoidsPits = true;
        float lowest = 99;
        for (int i = 0; i < 600; i++, lowest = MathF.Min(lowest, foe.Transform.Position.Y))
        {
            foe.Motion.Velocity.x = 600;
            Frames();
        }
        Assert.Equal(6, lowest, 0.1f);
    }

    [Fact]
    public void A_foe_whom_a_belt_has_carried_to_a_pit_gathers_speed_and_gets_away()
    {
        Play(Yard("........................", "..@.......k...........E.\n######..11111111########\n######..########........"), "k foe 1011\n1 belt -2\nE end");
        EnemyControllerBase foe = Foes.Single();
        foe.Motion.AvoidsPits = true;
        Frames(180);
        float edge = foe.Transform.Position.X;
        Assert.InRange(edge, 8, 9);
        for (int i = 0; i < 60; i++)
        {
            foe.Motion.Velocity.x = Math.Min(6000, foe.Motion.Velocity.x + 500);
            Frames();
        }
        Assert.True(foe.Transform.Position.X > edge + 1, $"it is still at {foe.Transform.Position}");
    }

    [Fact]
    public void A_foe_who_leaps_beside_a_lift_comes_down_where_he_was()
    {
        Play(Yard("""
            .....k..................
            ....====111.............
            ........................
            ........................
            ........................
            """), "k foe 1011\n1 lift down 3 in 1 rest .5\nE end");
        EnemyControllerBase foe = Foes.Single();
        foe.Motion.AvoidsPits = true;
        float lowest = 99;
        for (int i = 0; i < 900; i++, lowest = MathF.Min(lowest, foe.Transform.Position.Y))
        {
            bool stands = foe.Controller.Collisions.below;
            foe.Motion.Velocity.x = stands ? 0 : 3000;
            if (stands) foe.Motion.Velocity.y = 8000;
            Frames();
        }
        Assert.Equal(6, lowest, 0.1f);
    }

    [Fact]
    public void A_swing_goes_as_far_to_either_side_and_stays_upright()
    {
        Hero hero = Play(Yard("""
            ............H...........
            ........................
            ........................
            ........................
            ...........111..........
            ........................
            """), "1 swing H 30 in 4\nE end");
        Board(hero, Solid());
        (float left, float right) = (99, 0);
        for (int i = 0; i < 480; i++)
        {
            Frames();
            (left, right) = (MathF.Min(left, hero.Transform.Position.X), MathF.Max(right, hero.Transform.Position.X));
        }
        Assert.Equal((10.5f, 14.5f), (MathF.Round(left * 2) / 2, MathF.Round(right * 2) / 2));
        Assert.InRange(hero.Transform.Position.Y, 3.5f, 5);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData(" late", false)]
    public void What_fades_carries_only_while_it_is_there(string late, bool begins)
    {
        Hero hero = Play(Yard("...........111.........."), $"1 fades 4 gone 4{late}\nE end");
        BoxCollider2D deck = Solid().SceneObject.Get<BoxCollider2D>()!;
        for (int i = 0; i < 3; i++)
        {
            bool there = begins == (i % 2 == 0);
            Until(() => deck.ComponentEnabled == there, within: i == 0 ? 0.1f : 6);
            Put(hero, 12.5f, 3);
            Frames(20);
            Assert.Equal(there ? 3 : 1, hero.Transform.Position.Y, 0.1f);
        }
    }

    [Theory]
    [InlineData("appears", 1, 3)]
    [InlineData("vanishes", 3, 1)]
    public void What_is_called_comes_or_goes(string word, float before, float after)
    {
        Hero hero = Play(Yard("...........111..........", "..@A..................E.\n########################"), $"1 {word}\nA script\n  wait 1\n  call 1\nE end");
        Put(hero, 12.5f, 3);
        Frames(20);
        Assert.Equal(before, hero.Transform.Position.Y, 0.1f);
        Put(hero, 3.5f, 1);
        Frames(110);
        Put(hero, 12.5f, 3);
        Frames(20);
        Assert.Equal(after, hero.Transform.Position.Y, 0.1f);
    }

    /// <summary>Foes' calls may be missed, or come at another time.</summary>
    [Fact]
    public void In_company_the_host_says_what_is_there()
    {
        Play(Yard("...........111..........", "..@...................E.\n########################"), "1 vanishes\nE end");
        MapObjEvent shelf = Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.SWITCH_MEMOBJ);
        StageUpdate.bIsHost = false;
        Assert.True(IsThereAfter(() => shelf.OnEvent(null)));
        Assert.False(IsThereAfter(() => shelf.OnSyncStageObj("", 1, "0")));
        Assert.False(IsThereAfter(() => shelf.OnSyncStageObj("", 1, "0")));
        Assert.True(IsThereAfter(() => shelf.OnSyncStageObj("", 1, "1")));

        bool IsThereAfter(Action news)
        {
            news();
            Frames(90);
            return shelf.SceneObject.GetAllBelow<BoxCollider2D>().Any(box => box is { IsTrigger: false, ComponentEnabled: true });
        }
    }

    [Fact]
    public void A_bridge_crumbles_behind_whoever_runs_and_mends_itself()
    {
        Hero hero = Play(Yard("......111111111........."), "1 crumbles .2 back 1\nE end");
        Put(hero, 6.5f, 3);
        // What has cracked still carries.
        Frames(18);
        int[] parts = [.. Scenes.FindAll<BoxCollider2D>().Where(b => b is { IsTrigger: false, ComponentEnabled: true } && b.SceneObject.GetAbove<MapObjEvent>() is not null).Select(b => b.SceneObject.GetBelow<TileRenderer>()!.Tiles.Length)];
        Assert.Equal((9, 2), (parts.Length, parts.Count(n => n > parts.Min())));
        Assert.Equal(3, hero.Transform.Position.Y, 0.1f);
        hero.Down.Add(RIGHT);
        Frames(60);
        Assert.Equal(3, hero.Transform.Position.Y, 0.1f);
        hero.Down.Clear();
        Until(() => hero.Transform.Position.Y < 1.1f, within: 3);
        Until(() => Scenes.FindAll<BoxCollider2D>().Count(b => !b.IsTrigger && b.ComponentEnabled && b.SceneObject.GetAbove<MapObjEvent>() is not null) == 9, within: 5);
        Put(hero, 10.5f, 3);
        Frames(10);
        Assert.Equal(3, hero.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void Only_the_bridge_crumbles_on_which_somebody_is()
    {
        Hero hero = Play(Yard("......111...111........."), "1 crumbles .2 back 9\nE end");
        Put(hero, 7.5f, 3);
        Until(() => hero.Transform.Position.Y < 1.1f, within: 3);
        Frames(60);
        Put(hero, 13.5f, 3);
        Frames(10);
        Assert.Equal(3, hero.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void A_wall_that_is_none_lets_through_and_shows_who_is_behind()
    {
        Hero hero = Play(Yard("""
            ...........1111.........
            ...........1111.........
            """, "..@........1111.......E.\n########################"), "1 veil\nE end");
        float Left()
        {
            var tint = new PropertyBlock();
            Scenes.FindFirst<MapObjEvent>()!.SceneObject.GetBelow<TileRenderer>()!.GetProperties(tint);
            return tint.Has(Shaders.Id("_Color")) ? tint.GetColor(Shaders.Id("_Color")).A : 1;
        }

        Assert.Equal(1, Left());
        hero.Down.Add(RIGHT);
        Until(() => hero.Transform.Position.X > 13, within: 4);
        hero.Down.Clear();
        Assert.InRange(Left(), 0.5f, 0.9f);
        Frames(90);
        Assert.InRange(Left(), 0.1f, 0.13f);
        hero.Down.Add(RIGHT);
        Until(() => hero.Transform.Position.X > 16, within: 4);
        Assert.Equal(1, Left());
    }

    [Fact]
    public void What_hangs_there_drops_on_whoever_comes_below_it()
    {
        Hero hero = Play(Yard("""
            ...........11...........
            .........##..##.........
            ........................
            """), "1 drops after .3\nE end");
        Transform stone = Solid();
        Frames(60);
        Assert.Equal(4, stone.Position.Y, 2);
        Put(hero, 12, 1);
        Until(() => stone.Position.Y < 1.1f, within: 2);
        Assert.Equal(900, hero.Hp);
        Frames(60);
        Assert.Equal(1, stone.Position.Y, 0.05f);
        Assert.Equal(900, hero.Hp);
    }

    [Theory]
    [InlineData("", 16, 18)]
    [InlineData(" bounces", 13, 15.9f)]
    public void What_drops_on_a_slope_slides_on_breaks_what_stands_there_and_may_come_back_from_a_wall(string how, float from, float to)
    {
        Hero hero = Play(Yard("""
            ..........11............
            ........................
            ........................
            """, """
            ..@..................E..
            #########\........######
            ##########\..2....######
            ########################
            """), $"1 drops after .3{how}\n2 breaks 3 hits\nE end");
        Transform stone = Solid(11);
        Put(hero, 11, 2);
        Until(() => stone.Position.Y < 4, within: 2);
        Put(hero, 4, 2);
        Frames(300);
        Assert.InRange(stone.Position.X, from, to);
        Assert.Null(Scenes.FindFirst<StageHurtObj>());
        float at = stone.Position.X;
        Frames(60);
        Assert.Equal(at, stone.Position.X);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(45)]
    [InlineData(60)]
    [InlineData(75)]
    public void A_stone_that_lands_on_one_that_still_slides_doesnt_stay_in_the_air(int later)
    {
        Hero hero = Play(Yard("""
            .........11..11.........
            ........................
            ........................
            ........................
            ........................
            """, """
            ..@..................E..
            #########\......########
            ########################
            """), "1 drops after .2 bounces\nE end");
        Transform[] stones = [Solid(10), Solid(14)];
        Put(hero, 10, 2);
        Frames(later);
        Put(hero, 14, 1);
        Frames(20);
        Put(hero, 4, 2);
        Frames(400);
        foreach (Transform stone in stones)
            Assert.True(stone.Position.Y < 1.1f || MathF.Abs(stones[0].Position.X - stones[1].Position.X) < 2, $"it hangs at {stone.Position}");
    }

    [Fact]
    public void Whoever_has_no_room_beside_a_stone_is_not_pushed_into_a_wall()
    {
        Hero hero = Play(Yard("""
            ...........11...........
            ........................
            ........................
            """, """
            ..@..................E..
            ###########..###########
            ###########..###########
            ########################
            """), "1 drops after .3\nE end");
        Put(hero, 12, 1);
        Until(() => hero.Hp < 1000, within: 3);
        for (int i = 0; i < 60; i++, Frames())
            Assert.Equal(0, Physics2D.OverlapBox(new(hero.Transform.Position.X, hero.Transform.Position.Y + 0.7f), new(0.1f), 0, Layers.Mask("Block"), new Collider2D[1]));
    }

    /// <summary>A hole is the way out when a roller comes; a corner has none, also where the roller hangs at the height of his head.</summary>
    [Theory]
    [InlineData(0.2f, false)]
    [InlineData(0.7f, false)]
    [InlineData(0, true)]
    [InlineData(0, true, "...")]
    public void Whoever_has_his_feet_in_a_hole_gets_down_below_a_roller(float deep, bool isHit, string lowest = "111")
    {
        Hero hero = Play(Yard("""
            ................111.....
            ................111.....
            """, isHit ? $"..@.....#.......{lowest}..E..\n########################\n########################\n########################" : """
            ..@.............111..E..
            #########..#############
            #########..#############
            ########################
            """), "1 lift left 7 in 2 rest .1 crushes\nE end");
        Transform roller = Solid(17.5f);
        Until(() => roller.Position.X < (isHit ? 11.5f : 9.9f), within: 4);
        Put(hero, 9.4f, 3 - deep);
        Frames(50);
        Assert.Equal(isHit, Struck.Count > 0);
        if (!isHit) Assert.Equal(1, hero.Transform.Position.Y, 0.1f);
    }

    /// <summary>He would be brought back below it, and hit again.</summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(10, 13)]
    public void A_crusher_pushes_nobody_out_of_a_fight(float begins, float at)
    {
        Hero hero = Play(Yard("""
            ..........111...........
            ..........111...........
            ........................
            """), "1 crusher down wait 1\nE end");
        Transform press = Scenes.FindFirst<MapCollisionEvent>()!.Transform;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = begins, fMaxX = 24, fMinY = 0, fMaxY = 20, nNoBack = 0 });
        Until(() => press.Position.Y < 2, within: 3);
        Until(() => press.Position.Y > 2.9f, within: 3);
        Put(hero, 11.2f, 1);
        Until(() => Struck.Count > 0, within: 3);
        Frames(20);
        Assert.Equal(at, hero.Transform.Position.X, 1f);
        Assert.False(hero.Transform.Position.X is > 10 and < 13, $"he is below it, at {hero.Transform.Position.X}");
    }

    /// <summary>Whoever only touches its edge comes in until he stands on it.</summary>
    [Theory]
    [InlineData(8.5f, 1.5f)]
    [InlineData(6.9f, 0.4f)]
    public void A_cart_drives_off_with_its_rider_until_he_jumps(float lands, float stands)
    {
        Hero hero = Play(Yard("""
            ........................
            """, "..@....111............E#\n########################"), "1 cart 5\nE event CALL_EVENT_ID bUB2D=false\nE end");
        Transform cart = Solid();
        Frames(60);
        Assert.Equal(7, cart.Position.X, 1);
        Put(hero, lands, 2);
        hero.Down.Add(LEFT);
        Until(() => cart.Position.X > 12, within: 4);
        Assert.Equal(cart.Position.X + stands, hero.Transform.Position.X, 0.3f);
        hero.Down.Clear();
        hero.Down.Add(JUMP);
        Frames(10);
        hero.Down.Clear();
        hero.Down.Add(LEFT);
        Until(() => hero.Transform.Position.X < cart.Position.X - 1, within: 3);
        Assert.Empty(Struck);
        hero.Down.Clear();
        // It comes back from the wall.
        Until(() => Struck.Contains(Crushed), within: 6);
        float at = hero.Transform.Position.X;
        Assert.True(at < cart.Position.X);
        Until(() => cart.Position.X < at - 4, within: 3);
        Assert.Equal(at, hero.Transform.Position.X, 0.5f);
    }

    [Fact]
    public void A_cart_stands_while_a_crusher_rests_on_its_deck()
    {
        Hero hero = Play(Yard("""
            ...........22...........
            ...........22...........
            ........................
            ........................
            """, "..@......1111..........E\n########################"), "1 cart 5\n2 crusher down wait 1\nE end");
        Transform cart = Solid(), press = Scenes.FindFirst<MapCollisionEvent>()!.Transform;
        Until(() => press.Position.Y < 2.1f, within: 3);
        Frames(5);
        Assert.Equal(2, press.Position.Y, 0.05f);
        Put(hero, 9.5f, 2);
        Frames(30);
        Assert.Equal(9, cart.Position.X, 0.05f);
        Until(() => cart.Position.X > 13, within: 4);
        Assert.Equal(cart.Position.X + 0.5f, hero.Transform.Position.X, 0.3f);
        Assert.Empty(Struck);
    }

    [Fact]
    public void A_cart_that_leans_follows_the_ground_holds_its_rider_and_has_a_brake()
    {
        Hero hero = Play(Yard("""
            ........................
            ........................
            ........................
            """, "..@111.................E\n#######.................\n########\\...............\n#########\\..............\n########################"), "1 cart 5 leans for 2\nE end");
        Transform cart = Solid(), look = cart.FindDeep("look")!;
        // He gets on at its end, and stands in its middle before it leans.
        Put(hero, 3.3f, 5);
        var leans = new List<float>();
        for (int i = 0; i < 240; i++)
        {
            // Whatever pushes him, he stays on it.
            if (i == 60) hero.Controller.AddLogicPosition(new(300, 0, 0));
            Frames();
            leans.Add(look.LocalEuler.Z);
            Assert.Equal(cart.Position.Y + 1, hero.Transform.Position.Y, 0.05f);
            // Its middle lies on the slope.
            if (cart.Position.X + 1.5f is > 8.2f and < 9.8f and float middle) Assert.Equal(11 - middle, cart.Position.Y, 0.05f);
        }
        Assert.InRange(leans.Min(), 330, 340);
        Assert.InRange(leans[^1], 359, 360);
        Assert.InRange(cart.Position.X, 13, 15);
        Assert.Equal(cart.Position.X + 1.5f, hero.Transform.Position.X, 0.05f);
        hero.Down.Add(LEFT);
        Until(() => hero.Transform.Position.X < cart.Position.X, within: 1);
    }

    [Fact]
    public void Whoever_changes_from_a_cart_to_a_ride_drives_that_also_when_the_cart_has_stopped()
    {
        Hero hero = Play(Yard("........................", "..@111.................E\n########################"), "1 cart 5 leans for 2\nE end");
        RideArmorController ride = RideTests.Put<RideArmorController>("ride_bolla", 1, 10, 1.1f);
        Transform cart = Solid();
        Put(hero, 4.5f, 2);
        Until(() => hero.UsingVehicle, within: 3);
        Until(() => cart.Position.X > 12, within: 3);
        Frames(90);
        hero.Down.Add(JUMP);
        Until(() => ride.Transform.Position.Y > 2, within: 1);
    }

    [Fact]
    public void A_hammer_hits_only_when_it_comes_by_and_throws_whom_it_hits()
    {
        Hero hero = Play(Yard("""
            ............H...........
            ........................
            ........................
            ...........111..........
            """, "..@........111........E.\n########################"), "1 hammer H 60 in 2\nE end");
        hero.MaxHp = hero.Hp = 1000;
        Put(hero, 12.5f, 1);
        float top = 0;
        for (int i = 0; i < 120; i++)
        {
            Frames();
            top = MathF.Max(top, hero.Transform.Position.Y);
        }
        // It passes its lowest place twice in that time.
        Assert.InRange(Struck.Count, 2, 20);
        Assert.InRange(hero.Hp, 700, 900);
        Assert.InRange(top, 2, 3.5f);
    }

    [Fact]
    public void On_ice_nobody_stops_at_once()
    {
        Hero hero = Play(Yard("........................", "..@...................E.\n######111111111111######"), "1 ice .97\nE end");
        float Slide(float from)
        {
            Put(hero, from, 1);
            hero.Down.Add(RIGHT);
            Frames(30);
            hero.Down.Clear();
            float stopped = hero.Transform.Position.X;
            Frames(60);
            return hero.Transform.Position.X - stopped;
        }

        Assert.InRange(Slide(1), 0, 0.4f);
        Assert.InRange(Slide(7), 0.8f, 8);
    }

    /// <summary>On open ground he gets up on it. Below a ledge there is no room for that.</summary>
    [Theory]
    [InlineData('.')]
    [InlineData('=')]
    public void Whoever_is_struck_aslant_by_something_heavy_stays_near_it(char above)
    {
        Hero hero = Play($"""
            ................
            ................
            ................
            ................
            ................
            ................
            .....{new string(above, 6)}.....
            ..@...........E.
            ################
            """, "E end");
        Put(hero, 8, 1);
        Ticks(3);
        var pan = new SceneObject("pan") { Layer = Layers.Number("Block") };
        pan.Add<BoxCollider2D>().Size = new(2.6f, 0.4f);
        pan.Transform.Position = new(9.4f, 2.28f, 0);
        new Riders(pan) { IsHeavy = true }.Carry(new(-0.28f, -0.08f, 0), Crushed);
        Ticks(3);
        Assert.InRange(hero.Transform.Position.X, 6, 12);
    }
}
