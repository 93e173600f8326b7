/*
 * Plays small drawn yards and checks how solids, panes and lamps react to a stage call and to
 * hits. A test hands Play a yard and the words for its marks, lets frames pass and raises the call
 * event, whose number is 100 plus the mark's distance from '0'. Moving things are judged by Look,
 * which folds place, running and visibility into one vector, so a snapshot has to be taken before
 * the change it should show. Breaking things are judged by the hits that Hurt reports and by
 * whether their collider is on.
 */
namespace Varno.Battle.Tests;

/// <summary>Solids that wait for a call, and what breaking things can say.</summary>
public class StageCallTests : BattleFixture
{
    /// <summary>
    /// The mark '1' gives 100 + '1' - '0' = 101, so a call with this number reaches the solids
    /// drawn as 1.
    /// </summary>
    private const int Solid = 101;
    private const string Yard = """
        ........................
        .........H..............
        .....A......B...........
        ........................
        ........................
        .....D.111..C.111.......
        ........................
        ..@...................E.
        ########################
        ########################
        """;

    private static void Call() => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = Solid });

    /// <summary>Where all its pictures are, and how fast they run.</summary>
    private static Vector3 Look()
    {
        Vector3 sum = default;
        foreach (TileRenderer look in Scenes.FindAll<TileRenderer>().Where(t => t.SceneObject.GetAbove<EventPointBase>() is not null))
        {
            var tint = new PropertyBlock();
            look.GetProperties(tint);
            // Z carries what the bounds can't show: Runs times the scenery clock, and 1 for a
            // picture that is switched on. With Runs 2, a clock going from 3 to 3.5 moves Z from 6
            // to 7 although nothing has changed its place.
            sum += look.Bounds.Center + new Vector3(0, 0, (float)(look.Runs * GameTime.Scenery) + (look.SceneObject.IsOnInHierarchy ? 1 : 0));
        }
        return sum;
    }

    [Theory]
    [InlineData("lift up 1 in 1 called")]
    [InlineData("lane right 9 in 3 called")]
    [InlineData("belt 2 called")]
    [InlineData("crusher down wait .1 called")]
    [InlineData("wheel 4 in 6 called")]
    [InlineData("ring A B C D in 8 called")]
    [InlineData("swing H 30 in 4 called")]
    [InlineData("drops bounces called")]
    [InlineData("event MOVEREPEATE MoveToPos=0/1/0 fMoveTime=1 bLoop=true bUB2D=false")]
    public void A_solid_waits_for_its_call(string words)
    {
        Play(YardFor(words), $"1 {words}\nE end");
        Frames(30);
        // Taken after 30 frames of settling. The comparison is exact, so the slightest movement
        // before the call fails the test.
        Vector3 before = Look();
        Frames(30);
        Assert.Equal(before, Look());
        Call();
        Frames(45);
        Assert.NotEqual(before, Look());
    }

    [Theory]
    [InlineData("lift up 1 in 1")]
    [InlineData("lane right 9 in 3")]
    [InlineData("belt 2")]
    [InlineData("crusher down wait .1")]
    public void A_solid_runs_until_it_is_called_and_goes_on_by_the_next_call(string words)
    {
        Play(YardFor(words), $"1 {words} until called\nE end");
        // The solid runs from the start, the first call stops it and the second sets it going
        // again. Each round looks before it calls, so a call decides what the next round expects.
        foreach (bool runs in (bool[])[true, false, true])
        {
            Frames(120);
            Vector3 before = Look();
            bool ran = false;
            // Compared after each frame and not just at the end, because a solid that goes there
            // and back may be at its starting point again by then.
            for (int i = 0; i < 60; i++, ran |= before != Look()) Frames();
            Assert.Equal(runs, ran);
            Call();
        }
    }

    /// <summary>Without the letters that these words don't name.</summary>
    private static string YardFor(string words)
    {
        // A ring keeps just the left solid. The replacement is as long as what it replaces, so the
        // columns stay in line.
        string yard = words.StartsWith("ring", StringComparison.Ordinal) ? Yard.Replace("C.111", "C....") : Yard;
        // A mark counts as named when it stands between spaces: "swing H 30 in 4 called" keeps H
        // and blanks A to D, and empty words blank all five.
        foreach (char mark in "ABCDH")
            if (!words.Contains($" {mark} ", StringComparison.Ordinal)) yard = yard.Replace(mark, '.');
        return yard;
    }

    [Fact]
    public void A_pane_breaks_by_a_call_and_is_whole_again_once_nobody_stands_there()
    {
        Hero hero = Play(YardFor(""), "1 breaks 4 hits called by all back 1 gives gift at .5 gives gift\nE end");
        // Two solids are drawn as 1, and taking the leftmost makes the choice independent of the
        // order in which they are found.
        StageHurtObj pane = Scenes.FindAll<StageHurtObj>().MinBy(part => part.Transform.Position.X)!;
        BoxCollider2D box = pane.SceneObject.Get<BoxCollider2D>()!;
        // A hurt of 9 still costs one hit, so four become 3 and then 2. Two is half of four, where
        // the gift at .5 is due.
        for (int left = 3; left >= 2; left--) Assert.Equal(left, pane.Hurt(9, Vector3.UnitX, 1, hero));
        // What comes out of it while it stands doesn't stay in it.
        Frames(90);
        Assert.Equal(2.3f, Assert.Single(Scenes.FindAll<DroppedItem>()).Transform.Position.Y, 2);
        Call();
        // No frame passes after the call, so breaking, the second gift and the open way must all
        // happen within it.
        Assert.Equal((2, false), (Scenes.FindAll<DroppedItem>().Length, box.ComponentEnabled));
        Put(hero, box.Bounds.Center.X, box.Bounds.Min.Y);
        // He is put back after each frame so that he can't leave. These 90 frames outlast the
        // pane's "back 1", which shows that his presence is what delays it.
        for (int i = 0; i < 90; i++, Put(hero, box.Bounds.Center.X, box.Bounds.Min.Y)) Frames();
        Assert.False(box.ComponentEnabled);
        Put(hero, 2, 2);
        Frames(5);
        Assert.True(box.ComponentEnabled);
        // It stops people at once, and is seen more and more.
        Assert.InRange(Seen(), 0, 0.2f);
        Frames(30);
        Assert.InRange(Seen(), 0.4f, 0.7f);
        Frames(40);
        Assert.Equal(1, Seen());
        // The count starts over with the mending: one hit from four leaves 3, not 1.
        Assert.Equal(3, pane.Hurt(1, Vector3.UnitX, 1, hero));

        float Seen()
        {
            var tint = new PropertyBlock();
            pane.SceneObject.GetBelow<TileRenderer>()!.GetProperties(tint);
            return tint.GetColor(Shaders.Id("_Color")).A;
        }
    }

    [Fact]
    public void Whoever_was_away_while_a_pane_was_mended_finds_it_whole()
    {
        Hero hero = Play(YardFor(""), "1 breaks 1 back 60\nE end");
        StageHurtObj pane = Scenes.FindFirst<StageHurtObj>()!;
        MapCollisionEvent thing = pane.SceneObject.GetAbove<MapCollisionEvent>()!;
        var whole = new StateText();
        // An empty StateText is filled by Pass, while one made from text is applied by it. The
        // state is taken while the pane is whole, and handing it back mends the pane long before
        // its 60 are over.
        thing.Pass(whole);
        pane.Hurt(9, Vector3.UnitX, 1, hero);
        Assert.False(pane.SceneObject.Get<BoxCollider2D>()!.ComponentEnabled);
        thing.Pass(new StateText(whole.ToString()));
        Assert.True(pane.SceneObject.Get<BoxCollider2D>()!.ComponentEnabled);
    }

    [Fact]
    public void A_lamp_goes_out_by_a_call_and_flickers_when_the_next_one_lights_it()
    {
        Play(YardFor("").Replace("..@....", "..@..L.", StringComparison.Ordinal), "L lamp flickers\n1 breaks\nE end");
        SceneObject flicker = Scenes.FindFirst<StageNoisePlayer>()!.SceneObject;
        // The lamp is lit at first, and each call turns it over. The object is looked up once,
        // while it is on, and then kept for the later rounds.
        foreach (bool isLit in (bool[])[true, false, true])
        {
            Assert.Equal(isLit, flicker.IsOn);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = 100 + 'L' - '0' });
            Frames(20);
        }
    }

    [Fact]
    public void Some_things_break_only_by_what_is_strong_enough()
    {
        Hero hero = Play(YardFor(""), "1 breaks 4 hits only jet only gift fears gift counts crushed\nE end");
        StageHurtObj pane = Scenes.FindFirst<StageHurtObj>()!;
        // Jet is named by "only" and may hurt the pane; Crushed is merely what the pane counts as
        // and may not.
        Assert.Equal((true, false), (pane.IsCanAtk(hero, Data.SKILL_TABLE_DICT[Jet]), pane.IsCanAtk(hero, Data.SKILL_TABLE_DICT[Crushed])));
        Assert.Equal(3, pane.Hurt(1, Vector3.UnitX, Jet, hero));
        Assert.Empty(Struck);
        // The feared skill takes the three remaining hits at once, where Jet took one. Crushed is
        // reported with the breaking, so Struck had to be empty until here.
        Assert.Equal(0, pane.Hurt(1, Vector3.UnitX, Gift, hero));
        Assert.Equal([Crushed], Struck);
    }
}
