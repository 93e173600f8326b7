namespace Varno.Content.Tests;

/// <summary>Skills look for somebody as far as they reach themselves, on all sides, also crouching, and say so where they can't be used.</summary>
[Trait("takes", "30 s")]
public sealed class SkillAimTests : HeroLawFixture
{
    private const float Short = 4.5f;
    private const int Top = 6;
    private static readonly float[] Steps = [1.6f, 3];
    private static readonly Vector2[] Sides = [new(6, 0), new(-6, 0), new(5, 3)], Around = [new(-3, 0), new(3, 3), new(-3, 3)];

    /// <summary>These go where their heroes look: dashes, rays, and what marches along the floor.</summary>
    private static readonly HashSet<int> GoAhead =
    [
        10101, 10211, 10301, 10401, 10601, 10611, 10711, 10811, 11111, 11311, 12511, 12701, 12801, 13301, 13401, 14011, 14301, 14601, 15001, 15411, 17001, 17711, 18111, 18301, 18501, 19201, 19811, 20401, 20411, 21001, 21411, 21701, 22211,
    ];

    /// <summary>These turn round to somebody, and strike as high as their heroes are.</summary>
    private static readonly HashSet<int> StrikeLevel = [12711, 14601, 15301, 15311, 16001, 16211, 16701, 16711, 17511, 19111, 19401, 20101, 22811];

    /// <summary>By a skill's row: why it aims at people above, and yet misses them below a ledge.</summary>
    private static readonly Dictionary<int, string> StaysUp = new()
    {
        [13001] = "the bee is where it likes to be", [13101] = "his gun rests while he is in", [21001] = "the rush runs along the floor", [21411] = "only his sparks fly down", [22801] = "it only bursts around her", [12201] = "her light hangs too high up there", [15411] = "the wind carries him and his seeds along up there",
        [13211] = "the snowman of ice stands behind her, on the ledge", [23001] = "Stopp lies behind his master, on the ledge", [23011] = "so he does here", [22811] = "one hoop rolls on as high as she stands, and the other one looks behind her",
    };

    [Fact]
    public void Skills_find_whoever_they_reach_with_any_weapon_in_hand()
    {
        List<string> faults = [];
        foreach ((_, int slot, SKILL_TABLE skill, string name) in EachSkill())
        {
            foreach (Vector2 at in Sides)
                if (!Use(slot, new(at) { Reach = Short }).HasHit && Use(slot, new(at)).HasHit) faults.Add($"{name}: misses somebody at {at} with a short weapon");

            if (!GoAhead.Contains(skill.n_ID) && Array.Exists(Steps, away => Use(slot, new(new Vector2(away, 0))).HasHit && !Use(slot, new(new Vector2(-away, 0))).HasHit)) faults.Add($"{name}: doesn't turn round to somebody behind");

            Vector2 ahead = new(4, 0);
            if (!StaysUp.ContainsKey(skill.n_ID) && Around.All(at => Use(slot, new(at)).HasHit)
                && Use(slot, new(ahead) { IsWhole = true }).Rows.Except(Use(slot, new(ahead) { IsWhole = true, IsAbove = true }).Rows).ToArray() is { Length: > 0 } level)
                faults.Add($"{name}: {string.Join(", ", level)} misses somebody below a ledge");

            if (Use(slot, new()).IsHidden) faults.Add($"{name}: nobody sees what it does when nobody is near");

            if (Use(slot, new(ahead) { Jumps = Top, IsWhole = true }).OnAir is { } motion) faults.Add($"{name}: stands in the air as on a floor, in {motion}");

            if (!GoAhead.Contains(skill.n_ID) && !StrikeLevel.Contains(skill.n_ID) && Use(slot, new(ahead)).HasHit && Use(slot, new(ahead) { Jumps = Top }) is { IsUsed: true, HasHit: false })
                faults.Add($"{name}: hits somebody at {ahead.X} from the ground, and nobody from the top of a jump");

            if (Use(slot, new(ahead)).HasHit && !Use(slot, new(ahead) { Held = ["Down"] }).HasHit) faults.Add($"{name}: hits nobody at {ahead.X} out of a crouch");

            string text = VarnoTextDataManager.Instance.SKILLTEXT_TABLE_DICT.GetValueOrDefault(skill.w_TIP)?.w_ENG ?? "";
            if (!text.Contains("Only from the ground", StringComparison.Ordinal) && Use(slot, new(ahead)).IsUsed && !Use(slot, new(ahead) { Jumps = Top }).IsUsed) faults.Add($"{name}: does nothing in the air, and doesn't say so: {text}");
        }
        Faults.None(faults);
    }

    /// <summary>Blows and looks that go out level, by the name of whoever has them, and their sort.</summary>
    private static readonly (string Hero, int Slot, int Sort)[] TurnsLast =
    [
        ("Orpim", 1, 0), ("Zinka", 0, 0), ("NightStudy", 0, 0), ("BoraxHarbour", 1, 0), ("Gambo", 1, 3), ("Krakel", 0, 0), ("Sleepwalk", 0, 0), ("LeadBoots", 1, 0), ("Velura", 0, 0), ("Butira", 0, 0),
        ("SmaltSweet", 1, 0), ("Gessa", 0, 0), ("TwoDoors", 0, 0), ("TwoDoors", 1, 0),
    ];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void While_an_arm_is_drawn_back_it_follows_whoever_runs_past_but_not_its_hero_who_runs_toward_somebody_else(bool runsPast)
    {
        Vector2 ahead = new(2, 0);
        Begin();
        foreach ((string hero, int slot, int sort) in TurnsLast)
        {
            Practise(Data.CHARACTER_TABLE_DICT.Values.Single(row => row.s_NAME == hero).n_ID, 2);
            Choose(Pupil, sort);
            bool draws = false;
            Outcome use = Try(slot, runsPast ? [ahead] : [ahead, new(-4, 0)], meanwhile: _ =>
            {
                if (draws && runsPast) Bags[0].Transform.Position = new(-ahead.X, Floor + 1, 0);
                if (draws && !runsPast) Keyboard.Feed("Left", true);
                draws |= Pupil.CurMainStatus == Game.Heroes.HeroStatus.MainStatus.SKILL;
            });
            Keyboard.Feed("Left", false);
            Assert.True(use.Hits[0] > 0, hero);
            GoHome();
        }
    }
}
