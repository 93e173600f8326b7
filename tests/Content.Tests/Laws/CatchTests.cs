namespace Varno.Content.Tests;

/// <summary>Whoever is caught gets all the blows, wherever he goes meanwhile, and nobody else. Pots catch nobody.</summary>
[Trait("takes", "60 s")]
public sealed class CatchTests : HeroLawFixture
{
    private const float High = 3;
    /// <summary>The type of rows that strike and don't fly.</summary>
    private const int Blow = 5;
    /// <summary>A blade that breaks something sticks for a moment, in ticks.</summary>
    private const int Sticks = 4;
    /// <summary>Whoever strikes only ahead or all around loses him at one of these.</summary>
    private static readonly float[] Flights = [10, -10, 6, -6];

    [Fact]
    public void Blows_follow_up_and_down_whom_they_follow_aside_and_pots_hold_nobody()
    {
        List<string> faults = [];
        HashSet<string> catches = [];
        foreach ((_, int slot, SKILL_TABLE skill, string name) in EachSkill())
        {
            if (Use(slot, new() { HasPot = true }).Busy is var busy && Use(slot, new()).Busy is var free && busy > free + Sticks) faults.Add($"{name}: a pot holds him for {busy - free} ticks");
            if (skill.n_TYPE != Blow) continue;
            foreach (float height in (float[])[0, High])
            {
                int all = Hits(default);
                if (all < 2 || !Array.TrueForAll(Flights, away => Hits(new(away, 0)) >= all)) continue;
                catches.Add(name);
                if (Array.TrueForAll(Flights, away => Hits(new(away, 0), isAnother: true) > 0)) faults.Add($"{name}: its blows fall on somebody else who has come out of the same pool");
                if (Hits(new(0, High - 2 * height)) is var hits && hits < all) faults.Add($"{name}: {hits} hits instead of {all} on somebody who was {height} high and is {High - height} high by then");

                int Hits(Vector2 flees, bool isAnother = false) => Use(slot, new(new Vector2(4, height)) { IsWhole = true, Flees = flees, IsAnother = isAnother }).Hits.Length;
            }
        }
        // One hero alone may catch nobody.
        Assert.True(catches.Count > 0 || HeroIds().Length < Data.CHARACTER_TABLE_DICT.Count, "nobody catches anybody");
        Faults.None(faults);
    }

    [Fact]
    public void Whoever_beats_somebody_with_the_first_blow_stays_there()
    {
        List<string> faults = [];
        foreach ((_, int slot, _, string name) in EachSkill())
        {
            // Not where the other skill has met somebody.
            Vector2 there = new(3 + 2 * slot, 0);
            float beats = Ahead(isFrail: true), meets = Ahead(isFrail: false);
            if (beats < meets - 1) faults.Add($"{name}: he is {meets - beats:0.0} farther back when the first blow has beaten somebody");

            float Ahead(bool isFrail) => Use(slot, new(there) { IsWhole = true, IsFrail = isFrail }).Carried.X;
        }
        Faults.None(faults);
    }
}
