using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Gauges, habits and conditions that single heroes have, as the tips of their skills tell them.</summary>
public sealed class OwnHabitTests : PracticeFixture
{
    private static readonly Vector2[] Near = [new(2, 0)], Midway = [new(4, 0)];

    private PerBuffManager Mine => Pupil.selfBuffManager;
    private PerBuffManager Theirs => Bags[0].selfBuffManager;

    private (string Hero, string Says, Func<bool> Holds)[] Cases =>
    [
        ("Express", "pays with half of his gauge, and twice in a row", () => Uses(1, 3) == 2),
        ("Sinopa", "pays for the next one with half of her gauge, and twice in a row", () => Uses(0, 3) == 2),
        ("Upstairs", "has one use at the start", () => Starts(0)),
        ("WetInk", "draws a second dragon while he has ink", () => { Use(0, Midway); bool has = IsHitBy(20803); return has && !Without(() => Use(0, Midway), 20803); }),
        ("WetInk", "hits harder as long as he saves his ink", () =>
        {
            int More() => Pupil.tRefPassiveskill!.GetSkillDmgBuff(Data.SKILL_TABLE_DICT[20801], 4, 1, Mine, Theirs, false);
            Rest(0, Midway);
            Mine.AddMeasure(10);
            int full = More();
            Mine.AddMeasure(-1);
            return full == More() + 15;
        }),
        ("WetInk", "shows how much ink is for whole dragons", () => (Shines(4), Shines(7), Shines(10)) == (0, 5, 10)),
        ("HouseCall", "lets it ring as long as she can pay", () => { Use(1, Near); bool has = IsHitBy(20612); return has && !Without(() => Use(1, Near), 20612); }),
        ("Elemi", "gets a heart for each hit, and five keep off what is bad", () =>
        {
            Rest(0, Near);
            Mine.AddMeasure(-5);
            for (int i = 0; i < 5; i++) Again(0);
            int hearts = Mine.nMeasureNow;
            Again(1);
            return (hearts, Mine.nMeasureNow) == (5, 0) && Has(Mine, 17);
        }),
        ("VermilOverfired", "begins a frenzy when the gauge is full", () => { Use(0, Near); return Has(Mine, 1251) && Mine.nMeasureNow < 20; }),
        ("VermilOverfired", "spits harder in the frenzy that this use has begun", () => { Use(0, [new(6, 0)]); return IsHitBy(22502) && !IsHitBy(22501); }),
        ("VermilOverfired", "shines when the gauge is full, and not before", () => (Shines(19), Shines(20)) == (0, 20)),
        ("VermilOverfired", "sets fire to whoever is near in his frenzy", () => { Use(1, Near); return IsHitBy(22503); }),
        ("Saggar", "grows a shell when he is hurt, and only that is heard", () =>
        {
            Rest(0, Midway);
            Pupil.tRefPassiveskill!.HurtTrigger(1, Mine, null);
            bool isShell = Has(Mine, 193) && !Pupil.UseHitSE;
            Pupil.tRefPassiveskill.HurtTrigger(1, Mine, null);
            return isShell && Pupil.UseHitSE;
        }),
        ("Pumika", "loses what she has drawn to whoever takes her out of a skill", () =>
        {
            Rest(1, Near);
            Again(1);
            bool keeps = KeepsStunned();
            Again(0, 2);
            return keeps && !KeepsStunned();
        }),
        ("Smalt", "rolls at whom he shoots, also when he backs off", () =>
        {
            Rest(1, [new(-5, 0)]);
            string[] backsOff = ["Right", "A"];
            foreach (string key in backsOff) Keyboard.Feed(key, true);
            Ticks(12);
            Keyboard.Feed(Keys[1], true);
            Ticks(4);
            foreach (string key in (string[])[.. backsOff, Keys[1]]) Keyboard.Feed(key, false);
            return Pupil is { CurrentActiveSkill: 1, direction: CharacterDirection.LEFT };
        }),
        ("Smalt", "jumps out of his burst while the key for it is held, unless he is nailed to the spot", () =>
        {
            bool jumps = JumpsOff();
            Pupil.SetNoMove(true, false);
            bool isNailed = !JumpsOff();
            Pupil.SetNoMove(false, false);
            return jumps && isNailed;

            bool JumpsOff()
            {
                Rest(0, []);
                Keyboard.Feed(Keys[0], true);
                Ticks(2);
                Keyboard.Feed(Keys[0], false);
                Keyboard.Feed("S", true);
                Ticks(12);
                Keyboard.Feed("S", false);
                return Pupil is { CurMainStatus: HeroStatus.MainStatus.JUMP };
            }
        }),
        ("PumikaHarbour", "keeps off what is bad", () => { Use(1); return Has(Mine, 17); }),
        ("FayenLamp", "keeps off what is bad, and has one mood", () => { Use(1); return Has(Mine, 17) && new[] { 401, 402, 403 }.Count(mood => Has(Mine, mood)) == 1; }),
        ("LustraSweet", "mends better", () => { Use(1); return Has(Mine, 18) && Mine.sBuffStatus.nHealEnhance == 50; }),
        ("ElemiSweet", "lends Last Ember", () => { Use(1); return Pupil.tRefPassiveskill!.listEquipPassiveskill.Exists(habit => habit.tSKILL_TABLE.n_ID == 30008); }),
        ("CobaltSweet", "hurts more with each page", () => { Use(1, Midway); return Theirs.listBuffs.Exists(buff => buff is { nBuffID: 28, nStack: > 1 }); }),
        ("SinopaSweet", "lets nothing good through", () => { Use(0, Near); Theirs.AddBuff(1, 0, 0, 0); return !Has(Theirs, 1) && Bags[0].Lost.Count > 2; }),
        ("CobaltSweet", "has a thread that tears", Tears),
        ("SinopaSweet", "has a thread that tears", Tears),
        ("Calco", "dashes harder right after a shot", () => { Rest(0, Near); Again(0, 6); Again(0); Again(1); return IsHitBy(14012) && !Has(Mine, 412); }),
        ("Sumak", "makes ears ring", () => { Use(1, Midway); return Has(Theirs, 30); }),
        ("Tepido", "puts out with the cold what the heat has lit", () => { Rest(1, Near); Theirs.AddBuff(32, 1, 0, 0); for (int i = 0; i < 6 && !Has(Theirs, 33); i++) Again(1); return Has(Theirs, 33) && !Has(Theirs, 32); }),
        ("Tepido", "cuts whoever is on fire harder, both times", () =>
        {
            int[] More() => [.. new[] { 21911, 21912 }.Select(cut => Pupil.tRefPassiveskill!.GetSkillDmgBuff(Data.SKILL_TABLE_DICT[cut], 2, 1, Mine, Theirs, false))];
            Rest(1, Near);
            int[] usual = More();
            Theirs.AddBuff(32, 1, 0, 0);
            return More().Zip(usual, (more, less) => more - less).All(difference => difference == 30);
        }),
        ("Levada", "is baked after five loaves", () => { Rest(0, Near); for (int i = 0; i < 4; i++) Again(0); bool soon = Has(Mine, 38); Again(0); return !soon && Has(Mine, 38); }),
        ("Eosin", "brings the dish of the day", () => { Rest(0, Near); int dishes = 0; for (int i = 0; i < 6; i++) { Pupil.Hp = Pupil.MaxHp / 2; Mine.ClearBuff(); Again(0); dishes += Pupil.Hp > Pupil.MaxHp / 2 || Has(Mine, 1) || Has(Mine, 13) ? 1 : 0; } return dishes == 6; }),
        ("Ochra", "is watched over by her bee", () => { int Less() => Pupil.tRefPassiveskill!.GetSkillResistanceSPBuff(Data.SKILL_TABLE_DICT[40011], 4, 1, 1, Theirs, Mine, false); int alone = Less(); Use(0); return Less() == alone + 10; }),
        ("Ochra", "hits better among her flowers, and only there", () => { Rest(1, Near); Again(1); bool isAmong = Has(Mine, 36); Pupil.Controller.SetLogicPosition(new(new Vector3(9, Floor, 0))); Ticks(12); return isAmong && !Has(Mine, 36); }),
        ("Sinopa", "calls the one after the next, too", () => { Use(0, Midway); return IsHitBy(18705); }),
        ("Upstairs", "has one shield at a time", () => { Rest(0, Near); Again(0, 25); Mine.AddMeasure(10); Again(0, 25); return Mine.nMeasureNow == 10; }),
        ("AirMail", "has wings that carry farther", () => Pupil.Hover is { IsAble: true, MaxHoveringTicks: 300, HoveringHighLimit: 2 }),
        ("CobaltSnow", "has a second fir where nobody has come to the first", () =>
        {
            Use(0, [new(12, 0)]);
            float at = Pupil.Transform.Position.X;
            Pupil.Controller.SetLogicPosition(new(new Vector3(at + 5, Floor, 0)));
            for (int i = 0; i < 450 && !Pupil.Control!.HasPet(961); i++) Ticks(1);
            return Fight.Now.Others.OfType<PetControllerBase>().Any(pet => pet.Row.n_ID == 961 && MathF.Abs(pet.Place.X - at) < 0.1f);
        }),
        ("TinnaLamp", "shows whom she has marked", () => { Rest(1, Midway); Again(1, 12); bool shows = Has(Theirs, 35); Again(1, 30); return shows && !Has(Theirs, 35); }),
        ("OchraSweet", "has a bee that comes when somebody hurts her", () => { Rest(1, Near); Again(1); bool before = HasPet(530); Pupil.tRefPassiveskill!.HurtTrigger(1, Mine, null); return !before && HasPet(530); }),
        ("Gessa", "has two different snowmen", () => { Use(1); return HasPet(330) && HasPet(331); }),
        ("LustraHarbour", "has a second fountain over her head", () => { Use(1); return HasPet(300) && HasPet(301); }),
        ("GoldLeaf", "hits whoever is in the way when he dashes up", () =>
        {
            Rest(0, [new(0, 4)]);
            Keyboard.Feed("S", true);
            Ticks(6);
            foreach (string key in (string[])["Up", "D"]) Keyboard.Feed(key, true);
            Ticks(10);
            foreach (string key in (string[])["S", "Up", "D"]) Keyboard.Feed(key, false);
            return IsHitBy(13612);
        }),
        ("GoldLeaf", "crosses a full charge also with a key that went down too early, and charges by hand", () =>
        {
            Rest(0, Midway);
            Pupil.PlayerSetting.AutoCharge = 0;
            foreach (int ticks in (int[])[50, 12, 2, 20])
            {
                Keyboard.Feed("Q", !Pupil.Keys.IsHeld(Varno.Game.Controls.ButtonId.SKILL0));
                Ticks(ticks);
            }
            Pupil.PlayerSetting.AutoCharge = 1;
            return IsHitBy(13606);
        }),
        ("Gambo", "leaves paint that gnaws", () => { Choose(Pupil, 2); Use(1, Midway); return Has(Theirs, 39); }),
    ];

    [Fact]
    public void They_keep_their_word()
    {
        Begin();
        List<string> faults = [];
        foreach ((string name, string says, Func<bool> holds) in Cases.Where(each => Asked.Names("VARNO_HERO", each.Hero)))
        {
            Practise(Data.CHARACTER_TABLE_DICT.Values.First(row => row.s_NAME == name).n_ID, 1);
            if (!holds()) faults.Add($"{name} {says}: no. His gauge {Mine.nMeasureNow}/{Mine.nMeasureMax}, he has {Names(Mine)}, they have {Names(Theirs)}, hit by {string.Join(", ", Bags[0].Hits.Select(hit => hit.Row))}");
            GoHome();
        }
        Faults.None(faults);

        static string Names(PerBuffManager buffs) => string.Join(", ", buffs.listBuffs.Select(buff => $"{buff.nBuffID}x{buff.nStack}"));
    }

    /// <summary>Basalt learns Last Ember, and his recipe says the same.</summary>
    [Fact]
    public void A_line_of_the_recipe_works_beside_the_same_habit_that_he_has_learned()
    {
        const int Basalt = 3, LastEmber = 30008, Line = 3;
        Begin();
        Give(RewardType.Character, Basalt, 1);
        CharacterInfo own = Net.dicCharacter[Basalt];
        own.netSkillDic[CharacterSkillSlot.PassiveSkill4] = new() { CharacterID = Basalt, Slot = (sbyte)CharacterSkillSlot.PassiveSkill4, Level = 1 };
        own.netDNAInfoDic[Line] = new() { CharacterID = Basalt, SlotID = Line, SkillID = LastEmber };
        Practise(Basalt, 1);
        int More() => Pupil.tRefPassiveskill!.GetSkillDmgBuff(Data.SKILL_TABLE_DICT[LastEmber], 4, 1, Mine, Theirs, false);
        int whole = More();
        Pupil.Hp = Pupil.MaxHp / 4;
        Assert.Equal(whole + 2 * (int)Data.SKILL_TABLE_DICT[LastEmber].f_EFFECT_X, More());
    }

    private bool HasPet(int row) => Fight.Now.Others.Exists(other => other is PetControllerBase pet && pet.Owner == Pupil && pet.Row.n_ID == row);
    private static bool Has(PerBuffManager buffs, int condition) => buffs.CheckHasEffectByCONDITIONID(condition, 0);
    private bool IsHitBy(int row) => Bags[0].Hits.Exists(hit => hit.Row == row);

    private void Use(int slot, Vector2[]? foes = null)
    {
        Rest(slot, foes ??= Near);
        Bags[0].Hits.Clear();
        Try(slot, foes);
    }

    /// <summary>Once more, with nothing else changed but that it is ready.</summary>
    private void Again(int slot, int ticks = 45)
    {
        WeaponStruct skill = Pupil.PlayerSkills[slot];
        (skill.MagazineRemain, Pupil.direction) = (skill.BulletData!.n_MAGAZINE, CharacterDirection.RIGHT);
        skill.LastUseTimer.SetTime(100_000);
        Keyboard.Feed(Keys[slot], true);
        Ticks(3);
        Keyboard.Feed(Keys[slot], false);
        Ticks(ticks);
        for (int i = 0; i < Patience && ticks > 40 && !Rests(Pupil); i++) Ticks(1);
        if (ticks > 40) Stand();
    }

    /// <summary>How often a skill is used by so many presses, one right after the other.</summary>
    private int Uses(int slot, int presses)
    {
        Rest(slot, Near);
        int uses = 0;
        for (int i = 0; i < presses; i++)
        {
            int before = Mine.nMeasureNow;
            Again(slot);
            if (Mine.nMeasureNow < before) uses++;
        }
        return uses;
    }

    /// <summary>Whether a thread holds somebody near, and nobody far away.</summary>
    private bool Tears()
    {
        Rest(0, Near);
        Again(0, 30);
        bool holds = IsTied();
        Bags[0].Transform.Position += new Vector3(14, 0, 0);
        Ticks(2);
        return holds && !IsTied();

        bool IsTied() => Has(Mine, LineLinkBullet.nFlagBuffLineLink);
    }

    /// <summary>Whether a step of the second skill stays open when somebody stuns her now.</summary>
    private bool KeepsStunned()
    {
        Pupil.SetStun(true, false);
        Ticks(3);
        Pupil.SetStun(false, false);
        Ticks(3);
        return Pupil.PlayerSkills[1].Reload_index > 0;
    }

    /// <summary>The points that shine over his head when he has so many.</summary>
    private int Shines(int points)
    {
        Mine.AddMeasure(points - Mine.nMeasureNow);
        return (int)MathF.Round(Pupil.objInfoBar!.Transform.FindDeep("ready")!.SceneObject.Get<Image>()!.FillAmount * Mine.nMeasureMax);
    }

    private bool Starts(int slot)
    {
        Mine.Init(Pupil);
        return Mine.nMeasureNow == Pupil.PlayerSkills[slot].BulletData!.n_USE_COST && Mine.nMeasureMax == 2 * Mine.nMeasureNow;
    }

    /// <summary>Whether a row still hits when there is nothing in the gauge.</summary>
    private bool Without(Action use, int row)
    {
        int most = Mine.nMeasureMax;
        (Mine.nMeasureMax, Mine.nMeasureNow) = (0, 0);
        use();
        Mine.nMeasureMax = most;
        return IsHitBy(row);
    }
}
