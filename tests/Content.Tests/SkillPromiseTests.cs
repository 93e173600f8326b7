using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What the texts of skills promise, as far as hits tell it.</summary>
[Trait("takes", "10 s")]
public sealed class SkillPromiseTests : PracticeFixture
{
    /// <summary>Ticks in which a charge is full, and in which it is full a third time.</summary>
    private const int Full = 50, Third = 80;

    /// <summary>Hits on each sandbag that hangs so far ahead of the hero, by one press of a skill's key or by several.</summary>
    private readonly record struct Promise(string Hero, int Slot, string Says, float[] Foes, int[] Hits, params int[] Presses)
    {
        /// <summary>He has a wall at his back.</summary>
        public bool HasWall { get; init; }
    }

    private static readonly Promise[] Promises =
    [
        // Whoever is caught is hurt to the end, wherever he was.
        .. At([2, 4, 5.5f, 7], away => new("Krakel", 1, "holds whom he has caught", [away], [5])),
        .. At([0.3f, 4], away => new("Sapona", 1, "goes on hurting whom her bubble has found", [away], [10])),
        .. At([2, 7], away => new("SinopaSweet", 1, "cuts whom she has caught", [away], [4])),
        .. At([2, 7], away => new("Butira", 1, "cuts whom she has caught", [away], [5])),
        .. At([2, 7], away => new("Levada", 1, "kneads whom she has caught", [away], [9])),
        .. At([2, 7], away => new("Tepido", 0, "ends with a blow", [away], [2])),
        .. At([2, 7], away => new("SinopaOverfired", 1, "bursts around whom she has caught", [away], [2])),
        // Through everybody.
        new("TinnaLamp", 0, "kicks through everybody", [3, 4.2f], [1, 1]),
        new("TwoDoors", 0, "lets light through everybody", [3, 6], [1, 1]),
        new("VermilKite", 0, "cuts everybody with a taut string", [3, 6], [1, 1], 0, 25),
        new("SiennaHarbour", 1, "hurts everybody once more whom the slice has hit", [1, 2.4f], [2, 2]),
        // There at once, and where the blow belongs.
        .. At([3, 5], away => new("Saggar", 1, "rams from behind the lid", [away], [1], 0, 20)),
        .. At([4, 7], away => new("Karbo", 0, "cuts twice where he arrives", [away], [2], 0, 20)),
        .. At([2, 4, 7], away => new("LongBlade", 1, "shoots, and cuts his way there", [away], [2], 0, 12)),
        .. At([1, 3, 5, 7], away => new("Sepion", 1, "cuts whoever is in the way of his leap", [away], [1])),
        new("Sprigo", 1, "is with his target", [5], [1]),
        new("WetInk", 1, "rises into whoever is behind him", [-2], [2]),
        new("ChamotLamp", 1, "sends chestnuts behind him, too", [-3], [1]),
        new("LongBow", 0, "lashes twice", [1.5f], [2]),
        new("RutilStopp", 0, "has a dog that leaps at somebody", [6], [2]),
        // Again and again.
        new("Karbo", 1, "shoots on behind his cape", [4], [5]),
        new("LustraHarbour", 1, "sprays as often as she can, from below and from above", [4], [19], 0, Full),
        new("Ochra", 0, "has a bee that stings", [3], [6]),
        new("Ochra", 0, "has a bee that stings in any corner", [3], [6]) { HasWall = true },
        new("OchraSnow", 0, "has a bee that stings in any corner", [3], [7]) { HasWall = true },
        new("Damar", 1, "throws his ring in any corner", [4], [2]) { HasWall = true },
        new("HeavyPost", 0, "throws two parcels and a beam", [4], [3], 0, 14, 28),
        new("Fusta", 1, "shoots on the step back and kicks on the one ahead", [2], [2]),
        new("Fayen", 0, "sends him out with his gun", [4], [2], 0, 20, 26),
        new("Fayen", 1, "only shines", [2], [0]),
        new("Pumika", 1, "keeps what she has drawn", [4], [0]),
        // Whenever the key comes: in the last tick of the first strike, too.
        .. from press in (int[])[13, 14, 15] select new Promise("Situla", 0, "strikes twice", [2], [2], 0, press),
        // Charges.
        .. from hero in (string[])["Calco", "Argil", "TwoForks", "GoldLeaf", "Landscape"] select new Promise(hero, 0, "shoots with a quick second press", [4], [1], 0, 6),
        .. from hero in (string[])["Rutil", "SpareSpout"] select new Promise(hero, 0, "only ends a charge that has hardly begun", [4], [0], 0, 6),
        .. from hero in (string[])["Argil", "TwoForks", "GoldLeaf"] select new Promise(hero, 0, "shoots once more after a full charge", [4], [2], 0, Full, Full + 10),
        new("Express", 0, "has two more comets after a full charge", [4], [3], 0, Full, Full + 10, Full + 19),
        new("Smoked", 0, "fires a whole volley", [4], [8]),
        new("LeadBoots", 1, "stamps for whoever is behind him", [-3], [1]),
        new("Landscape", 0, "cuts after the two shots of a full charge, and drops a rim", [2], [4], 0, Full, Full + 10, Full + 24),
        new("Landscape", 1, "cuts three times and drops rocks", [2], [5], 0, 6),
        new("Landscape", 1, "cuts once with all his strength", [2], [3], 0, Full),
        .. from hero in (string[])["Saggar", "Zaffer", "TeaSet"] select new Promise(hero, 0, "charges a third time", [4], [1], 0, Third),
    ];

    [Fact]
    public void He_is_out_for_longer_the_more_she_has_in_her_gauge()
    {
        const int IsOut = 321, Least = 2;
        Begin();
        Practise(Data.CHARACTER_TABLE_DICT.Values.First(row => row.s_NAME == "Fayen").n_ID);
        int most = Pupil.selfBuffManager.nMeasureMax;
        int[] times = [.. from points in (int[])[Least, Least + 1, most / 2, most] select Out(points)];
        Assert.Equal(times.Order().Distinct(), times);
        Assert.Equal(0, Out(Least - 1));

        int Out(int points)
        {
            int ticks = 0;
            Try(0, [new(4, 0)], meanwhile: tick =>
            {
                if (tick == 0) Pupil.selfBuffManager.AddMeasure(points - Pupil.selfBuffManager.nMeasureNow);
            });
            while (Pupil.selfBuffManager.CheckHasEffectByCONDITIONID(IsOut, 0) && ticks++ < Patience) Ticks(1);
            return ticks;
        }
    }

    [Fact]
    public void Charged_by_hand_his_gun_waits_until_the_key_comes_up()
    {
        const int Fayen = 32, IsOut = 30, LetsGo = 50, Shot = 53;
        Begin();
        Practise(Fayen);
        Pupil.PlayerSetting.AutoCharge = 0;
        List<(float Uses, int Charge)> seen = [];
        Try(0, [], meanwhile: tick =>
        {
            if (tick is IsOut or LetsGo) Push(0, tick == IsOut);
            if (tick is LetsGo or Shot) seen.Add((Pupil.PlayerSkills[0].MagazineRemain, Pupil.PlayerSkills[0].ChargeLevel));
        });
        Assert.Equal([(1, 1), (0, 0)], seen);
    }

    [Fact]
    public void His_third_cut_sticks_and_is_carried_out_after_that()
    {
        const int Fayen = 32, Cuts = 30, Tap = 3, Sticks = 6;
        Begin();
        Practise(Fayen);
        Assert.Equal(Sticks, Busy(1.5f) - Busy(Aside));

        int Busy(float foe)
        {
            int ticks = 0;
            Try(0, [new(foe, 0)], meanwhile: tick =>
            {
                if (tick is Cuts or Cuts + Tap) Push(1, tick == Cuts);
                if (Pupil.CurrentActiveSkill == 1) ticks++;
            });
            return ticks;
        }
    }

    [Theory]
    [InlineData("Krakel", 5)]
    [InlineData("Levada", 9)]
    public void Whom_they_have_caught_stays_until_the_last_blow(string hero, int blows)
    {
        Begin();
        Practise(Data.CHARACTER_TABLE_DICT.Values.First(row => row.s_NAME == hero).n_ID);
        List<int> free = [];
        Outcome use = Try(1, [new(3, 0)], meanwhile: tick =>
        {
            Sandbag caught = Bags[0];
            if (caught.Lost.Count > 0 && caught.Lost.Count < blows && !caught.selfBuffManager.CheckHasEffect(PerBuffManager.BUFF_TYPE.DEBUFF_NOMOVE)) free.Add(tick);
        });
        Assert.Equal(blows, use.All);
        Assert.Empty(free);
    }

    [Fact]
    public void Tuffos_ray_ends_when_somebody_stuns_him()
    {
        const int Tuffo = 35, Stunned = 7, Free = 27;
        Begin();
        Practise(Tuffo);
        Vector2[] there = [new(3, 0)];
        Assert.Equal(4, Try(0, there).All);
        Assert.Equal(1, Try(0, there, meanwhile: tick =>
        {
            if (tick is Stunned or Free) Pupil.SetStun(tick == Stunned, false);
        }).All);
    }

    [Fact]
    public void Whoever_hits_Trass_while_she_runs_is_hit_once_more()
    {
        Begin();
        Practise(Data.CHARACTER_TABLE_DICT.Values.First(row => row.s_NAME == "Trass").n_ID);
        Assert.Equal(1, Try(0, [new(1.5f, 0)]).All);
        Assert.Equal(2, Try(0, [new(1.5f, 0)], meanwhile: _ => Pupil.Control!.GuardCalculate(new())).All);
    }

    [Theory]
    [InlineData("Ochra", 0, 1)]
    [InlineData("Gessa", 1, 2)]
    [InlineData("Sinopa", 0, 3)]
    [InlineData("Zinka", 1, 2)]
    public void Who_has_called_twice_has_so_many_companions(string hero, int slot, int companions)
    {
        const int again = 30;
        Begin();
        Practise(Data.CHARACTER_TABLE_DICT.Values.First(row => row.s_NAME == hero).n_ID);
        int most = 0;
        Try(slot, [], presses: [0, again], meanwhile: tick =>
        {
            WeaponStruct skill = Pupil.PlayerSkills[slot];
            if (tick == again - 1) skill.MagazineRemain = skill.BulletData!.n_MAGAZINE;
            if (tick > 2 * again) most = Math.Max(most, Fight.Now.Others.OfType<PetControllerBase>().Count());
        });
        Assert.Equal(companions, most);
    }

    [Fact]
    public void The_Arc_Lens_goes_through_one_foe_and_hits_the_next_one_harder()
    {
        const int ArcLens = 2, Press = 3, Flight = 60;
        Begin();
        Give(RewardType.Weapon, ArcLens, 1);
        Ask(new WeaponWieldReq { WeaponID = ArcLens, WieldPart = 1 });
        Practise(1);
        Rest(0, [new(2, 0), new(4, 0), new(6, 0)]);
        for (int tick = 0; tick < Flight; tick++)
        {
            Keyboard.Feed("A", tick < Press);
            Ticks(1);
        }
        Assert.Equal([1, 1, 0], Bags.Take(3).Select(bag => bag.Lost.Count));
        Assert.InRange(Bags[1].Lost[0], 1.2f * Bags[0].Lost[0], 1.4f * Bags[0].Lost[0]);
    }

    private static IEnumerable<Promise> At(float[] distances, Func<float, Promise> promise) => distances.Select(promise);

    [Fact]
    public void Skills_do_what_their_texts_say()
    {
        Begin();
        List<string> faults = [];
        foreach (IGrouping<string, Promise> hero in Promises.GroupBy(p => p.Hero))
        {
            Practise(Data.CHARACTER_TABLE_DICT.Values.First(row => row.s_NAME == hero.Key).n_ID);
            foreach (Promise promise in hero)
            {
                Outcome use = Try(promise.Slot, [.. promise.Foes.Select(x => new Vector2(x, 0))], hasWall: promise.HasWall, presses: promise.Presses);
                if (!use.Hits.SequenceEqual(promise.Hits)) faults.Add($"{hero.Key} {promise.Says}: at {string.Join(", ", promise.Foes)} {string.Join(", ", use.Hits)} hits, not {string.Join(", ", promise.Hits)}");
            }
            GoHome();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void What_opens_a_step_costs_even_if_nobody_goes_on()
    {
        Begin();
        List<string> faults = [];
        foreach (CHARACTER_TABLE row in Data.CHARACTER_TABLE_DICT.Values.Where(row => Opens(row.n_SKILL1) || Opens(row.n_SKILL2)).OrderBy(row => row.n_ID))
        {
            Practise(row.n_ID);
            for (int slot = 0; slot < Keys.Length; slot++)
            {
                WeaponStruct skill = Pupil.PlayerSkills[slot];
                if (!Opens(skill.BulletData!.n_ID)) continue;
                float least = Try(slot, [new(1.6f, 0)]).Least;
                for (int i = 0; i < Patience && skill.Reload_index > 0; i++) Ticks(1);
                // What stays until she gives it away is paid for then.
                if (skill.Reload_index == 0 && Math.Min(least, skill.MagazineRemain) >= skill.BulletData.n_MAGAZINE) faults.Add($"{row.s_NAME} {skill.BulletData.n_ID} is free");
            }
            GoHome();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        static bool Opens(int skill) => Data.SKILL_TABLE_DICT[skill].n_COMBO_SKILL != 0;
    }
}
