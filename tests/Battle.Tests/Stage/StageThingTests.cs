namespace Varno.Battle.Tests;

/// <summary>Things of a stage that count, call, carry and hide.</summary>
public class StageThingTests : BattleFixture
{
    private const string Street = """
        ................................
        ................................
        ................................
        ................................
        ................................
        ......................1.........
        ..@.......F.....P.....1.......E.
        ################################
        ################################
        """;

    [Theory]
    [InlineData("PERIOD_CALL", 6)]
    [InlineData("RE_CALL_EVENT", 3)]
    public void A_repeater_calls_for_good_or_only_while_somebody_is_there(string kind, int calls)
    {
        Hero hero = Play(Street, $"F event {kind} fMoveTime=.5 nType=900\nP event CALL_EVENT_ID\n1 breaks\nE end");
        Put(hero, 10.5f, 2);
        Frames(60 + 6);
        Assert.Equal(3, Calls.Count);
        Put(hero, 4, 2);
        Frames(90);
        Assert.Equal(calls, Calls.Count);
    }

    [Fact]
    public void A_counter_calls_when_its_time_has_come_and_grants_more_until_then()
    {
        Hero hero = Play(Street, "F event COUNTDOWN_EVENT fMoveTime=2 nType=900\nP event CALL_EVENT_ID\n1 breaks\nE end");
        Put(hero, 10.5f, 2);
        Put(hero, 4, 2);
        Frames(60);
        MapObjEvent.GiveTime(1);
        Frames(100);
        Assert.Empty(Calls);
        Frames(40);
        Assert.Equal([900], Calls);
    }

    [Fact]
    public void A_fuse_burns_down_before_it_calls_and_burns_only_once()
    {
        const int Fuse = 100 + 'F' - '0', Door = 101;
        Play(Street, "F fuse to P in 1 calls 1\n1 door up\nE end");
        TileRenderer cord = Scenes.FindAll<TileRenderer>().Single(look => look.Transform.Find("spark") is not null);
        float whole = cord.Bounds.Size.X;
        for (int i = 0; i < 2; i++)
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = Fuse });
            Frames(30);
            if (i == 0) Assert.InRange(cord.Bounds.Size.X, whole * .4f, whole * .6f);
            Frames(40);
        }
        Assert.Equal([Fuse, Door, Fuse], Calls);
    }

    [Fact]
    public void A_crate_frees_whoever_hid_in_it_and_gives_what_was_inside()
    {
        Hero hero = Play(Street, "F event CALL_EVENT_ID\nP event CALL_EVENT_ID\n1 breaks 2 hits gives gift hides dummy\nE end");
        Frames(30);
        Assert.DoesNotContain(Foes, f => f.SceneObject.IsOn);
        StageHurtObj crate = Scenes.FindFirst<StageHurtObj>()!;
        crate.Hurt(50, Vector3.UnitX, 1, hero);
        Assert.DoesNotContain(Foes, f => f.SceneObject.IsOn);
        crate.Hurt(50, Vector3.UnitX, 1, hero);
        Assert.True(Foes.Single().SceneObject.IsOn);
        Assert.Equal(22.5f, Foes.Single().Transform.Position.X, 0.6f);
        Put(hero, 22.5f, 2);
        Until(() => Struck.Contains(Gift), within: 3);
    }

    [Fact]
    public void A_beaten_foe_leaves_what_its_wave_promises()
    {
        Hero hero = Play(Street, "F fight\n  wave dummy P drops gift\nP event CALL_EVENT_ID bUB2D=false\n1 breaks\nE end");
        Put(hero, 10.5f, 2);
        Until(() => Foes.Any(), within: 1);
        Beat(Foes.Single());
        Until(() => Scenes.FindObject("item") is not null, within: 2);
    }

    [Theory]
    [InlineData(1, 2, 60, 3, 2)]
    [InlineData(1, 2, 0, 3, 1)]
    [InlineData(2, 3, 50, 1, 3)]
    [InlineData(3, 2, 60, 1, 2)]
    public void As_many_stars_fly_up_as_the_result_shows(int first, int second, int value, int third, int stars)
    {
        Hero hero = Play(Street, "F event CALL_EVENT_ID\nP event CALL_EVENT_ID\n1 breaks\nE end stars",
            row => (row.n_CLEAR1, row.n_CLEAR_VALUE1, row.n_CLEAR2, row.n_CLEAR_VALUE2, row.n_CLEAR3, row.n_CLEAR_VALUE3) = (first, first == 2 ? 60 : 50, second, value, third, 50));
        hero.Hp = hero.MaxHp / 4;
        Assert.Equal(stars, new StageStars(Stage).Rank());
    }

    /// <summary>He stands beside a pit, and its lid falls soon after somebody steps on it.</summary>
    private (Hero Hero, Transform Lid) PlayAtPit(string how = "")
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ................
            ..@.........E...
            ###11###########
            ###..###########
            ###..###########
            ################
            """, $"1 falls after .5 {how}\nE end");
        return (hero, Scenes.FindAll<FallingFloor>().Single().Transform);
    }

    [Fact]
    public void A_floor_that_was_stepped_on_falls_even_when_he_has_jumped_off()
    {
        (Hero hero, Transform lid) = PlayAtPit();
        float before = lid.Position.Y;
        Put(hero, 4, 4);
        Ticks(2);
        Put(hero, 8, 4);
        Assert.Equal(before, lid.Position.Y, 3);
        Until(() => lid.Position.Y < before - 1, within: 2);
    }

    [Fact]
    public void A_floor_that_falls_away_lands_nowhere_and_takes_nobody_along()
    {
        (Hero hero, Transform lid) = PlayAtPit("away");
        float before = lid.Position.Y;
        Put(hero, 4, 4);
        Until(() => lid.Position.Y < before - 6, within: 3);
        Assert.Equal(1, hero.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void Whoever_a_floor_buries_comes_back_to_safe_ground()
    {
        (Hero hero, _) = PlayAtPit();
        Put(hero, 4, 4);
        Ticks(2);
        Put(hero, 4, 1);
        Until(() => hero.Transform.Position.Y > 3.9f, within: 4);
        Assert.InRange(hero.Transform.Position.X, 0, 3);
    }

    // With his head above it, and where it catches up with him on his way down.
    [Theory]
    [InlineData(8.4f, 4.2f)]
    [InlineData(7.8f, 4.05f)]
    public void Whoever_comes_up_through_a_floor_as_it_falls_is_not_buried(float x, float feet)
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ................
            ..@.........E...
            ###..1122#######
            ###......#######
            ###......#######
            ###......#######
            ################
            """, "1 falls after .5\n2 falls after .5\nE end");
        Transform lid = Scenes.FindAll<FallingFloor>().Single(floor => floor.Transform.Position.X > 6.9f).Transform;
        float before = lid.Position.Y;
        Put(hero, 8, 5);
        Ticks(2);
        for (int i = 0; i < 60 && lid.Position.Y > before - 0.01f; i++)
        {
            Put(hero, x, feet);
            Ticks(1);
        }
        Ticks(10);
        Assert.InRange(hero.Transform.Position.X, 4, 9);
    }

    [Fact]
    public void A_shelf_that_tips_over_bears_him_until_it_hangs_down()
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ................
            ................
            ..@..1111...E...
            ################
            ################
            """, "1 breaks 1 hits tips\nE end");
        Put(hero, 7, 3);
        Scenes.FindFirst<StageHurtObj>()!.Hurt(50, default, 1, hero);
        Frames(24);
        Assert.Equal(3, hero.Transform.Position.Y, 0.1f);
        Until(() => hero.Transform.Position.Y < 2.1f, within: 1);
    }
}
