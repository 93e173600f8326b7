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
        Assert.Equal(keeper.vLockLR.Y, hero.Transform.Position.X + 0.76f, 1);

        BeatAll();
        Until(() => Foes.Count() == 2, within: 2);
        BeatAll();
        Until(() => hero.Transform.Position.X > keeper.vLockLR.X + 16, within: 3);
        Assert.Empty(Foes);
    }

    [Fact]
    public void Whoever_falls_into_a_pit_pays_and_comes_back_to_where_he_stood()
    {
        Hero hero = Play("""
            ................
            ................
            ................
            ................
            ................
            ................
            ..@........E....
            #####..#########
            #####..#########
            """, "E end");
        hero.Down.Add(RIGHT);
        Until(() => hero.Transform.Position.Y < 0, within: 5);
        hero.Down.Clear();
        Until(() => hero.Hp < 1000, within: 5);
        Assert.Equal(900, hero.Hp);
        Until(() => hero is { DeadAreaLockInputing: false, CurMainStatus: MainStatus.IDLE }, within: 5);
        Assert.Equal(2, hero.Transform.Position.Y, 2);
        Assert.InRange(hero.Transform.Position.X, 3.5f, 5.5f);
        Frames(60);
        Assert.Equal(900, hero.Hp);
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
        Frames(60);
        Assert.Equal(speed, hero.Transform.Position.X - from, 0.3f);
        Assert.Equal(2, hero.Transform.Position.Y, 2);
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
        Assert.Equal(2, hero.Transform.Position.Y, 2);
        Until(() => MathF.Abs(block.Position.Y - 5) < 0.01f, within: 5);
    }

    [Fact]
    public void A_wheel_takes_its_riders_around()
    {
        Hero hero = Play("""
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
}
