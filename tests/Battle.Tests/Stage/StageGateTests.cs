/*
 * Walks a hero through low streets and checks gates, pits, doors and rooms that close behind him.
 * Street draws a room of ten rows around the two that a test gives it, and Play turns the picture
 * and its words into a stage. Walk holds one key for a number of frames and lets go again, so a
 * test can send him one way and then try the way back. The results are read from where he ends up,
 * from his health and from the calls that were heard.
 */
using static Varno.Game.Controls.ButtonId;

namespace Varno.Battle.Tests;

/// <summary>What lets heroes through only one way, takes them back, and closes behind them.</summary>
public class StageGateTests : BattleFixture
{
    /// <summary>
    /// The ceiling over the first 20 columns leaves three rows of air above the floor. A test that
    /// needs a pit hands in its own floor.
    /// </summary>
    private static string Street(string low, string floor = "################################") =>
        string.Join('\n', Enumerable.Repeat("................................", 4).Append("####################............").Concat(Enumerable.Repeat("................................", 2)).Append(low).Append(floor).Append("################################"));

    /// <summary>
    /// Clears the keys before and after, so nothing held from an earlier walk mixes in and he stops
    /// pressing at the end.
    /// </summary>
    private void Walk(Hero hero, Game.Controls.ButtonId way, int ticks)
    {
        hero.Down.Clear();
        hero.Down.Add(way);
        Frames(ticks);
        hero.Down.Clear();
    }

    [Fact]
    public void A_gate_lets_heroes_through_to_one_side()
    {
        // The gate is drawn through all three rows under the ceiling, so he can't jump over it. On
        // the way back he stops at its right side, x 11.
        Hero hero = Play(Street("..@.......G...................E.").Replace("####################............\n................................\n................................", "####################............\n..........G.....................\n..........G....................."), "G gate right\nE end");
        Walk(hero, RIGHT, 200);
        Assert.InRange(hero.Transform.Position.X, 13, 40);
        Walk(hero, LEFT, 200);
        Assert.Equal(11, hero.Transform.Position.X, 0.6f);
    }

    /// <summary>A foe stands in it unharmed when it is for heroes alone.</summary>
    [Theory]
    [InlineData("heroes", 900, true)]
    [InlineData("foes", 1000, false)]
    [InlineData("", 900, false)]
    public void A_pit_within_a_room_brings_heroes_back_and_swallows_foes(string whom, int health, bool lives)
    {
        Hero hero = Play(Street("..@..P...................c....E.", "##########XXX###################"), $"X pit returns P {whom}\nc foe dummy\nE end");
        // The foe is moved over the pit, which lies between x 10 and 13, and the hero is dropped
        // in beside it.
        Foes.First().SetPositionAndRotation(new(11.7f, 2, 0), false);
        Put(hero, 11.5f, 2.5f);
        Frames(150);
        // Where the pit is for heroes, it costs him 100 of 1000 and brings him to P at 5.5. A pit
        // for foes does neither.
        Assert.Equal((health, whom != "foes"), (hero.Hp, MathF.Abs(hero.Transform.Position.X - 5.5f) < 0.5f));
        Assert.Equal(lives, Foes.Any(f => f.Hp > 0));
    }

    [Fact]
    public void A_wrong_door_calls_and_leads_back()
    {
        const int call = 101;
        Hero hero = Play(Street("..@.P.........X........1......E."), "X returns P after 1 calls 1\n1 vanishes\nE end");
        hero.Down.Add(RIGHT);
        Until(() => Calls.Contains(call), within: 4);
        hero.Down.Clear();
        // The call comes first, while he is still at the door in column 14; the way back to P
        // follows after 1.
        Assert.InRange(hero.Transform.Position.X, 13, 15);
        Until(() => hero.Transform.Position.X < 6, within: 2);
    }

    /// <summary>A variant may shut a street that is open otherwise, and which way that is follows from how its rooms lie.</summary>
    [Theory]
    [InlineData("", 1.5f)]
    [InlineData("onward", 32)]
    [InlineData("alone onward pace 6 looks 1", 32)]
    public void A_street_may_shut_behind_whoever_enters_it(string words, float left)
    {
        string second = Street("..............................E.");
        Hero hero = Play(Street("..@............................."), $"room next {words}\n{second}\n\nE end");
        Walk(hero, RIGHT, 520);
        // The second room begins at x 32, so from 34 on he is surely inside it.
        Assert.InRange(hero.Transform.Position.X, 34, 70);
        Walk(hero, LEFT, 520);
        // An open street lets him return to the very start at about 1.5, while a shut one stops
        // him where the rooms meet.
        Assert.Equal(left, hero.Transform.Position.X, 1f);
        LockRangeEvent range = Fight.Now.Events.OfType<LockRangeEvent>().Last();
        Assert.Equal((words.Length > 0 ? 1 : 0, !words.Contains("alone", StringComparison.Ordinal)), (range.Data.nType, range.Data.bLockNet));
    }

    [Fact]
    public void Time_passes_slowly_while_the_picture_closes_around_a_great_fight()
    {
        Hero hero = Play(Street("..@........L...F...R..........E."), "F fight slow\n  wave dummy L, dummy R\nE end");
        hero.Down.Add(RIGHT);
        Until(() => GameTime.Scale == 0.1f, within: 5);
        hero.Down.Clear();
        // Measured on the real clock, because game time itself runs at a tenth here and would show
        // far less than 2 seconds.
        double began = GameTime.RealNow;
        Until(() => GameTime.Scale == 1, within: 5);
        Assert.Equal(2, GameTime.RealNow - began, 0.2);
    }
}
