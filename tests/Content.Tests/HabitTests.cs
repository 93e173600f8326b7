using Varno.Battle;
using Varno.Battle.Tests;

namespace Varno.Content.Tests;

/// <summary>Every passive skill of the tables does something for a hero in a fight: it adds to his values, or acts when he hits, beats somebody, or is nearly beaten.</summary>
public sealed class HabitTests : HeroFixture
{
    private sealed class Foe : EnemyControllerBase;

    private const int FirstSkill = 1, SecondSkill = 2, Slots = 4, Hits = 400, Gun = 7, EveryKind = 255, StagePay = 102;

    private readonly Dictionary<int, SKILL_TABLE> _skills;

    public HabitTests()
    {
        TemDataReader tables = BuiltAssets.Tables();
        _skills = tables.Rows<SKILL_TABLE>();
        foreach ((int id, CONDITION_TABLE row) in tables.Rows<CONDITION_TABLE>()) Data.CONDITION_TABLE_DICT[id] = row;
    }

    [Fact]
    public void Whoever_burns_loses_less_than_by_a_shot()
    {
        const int Attack = 100, Health = 100_000;
        int[] burns = [.. Data.CONDITION_TABLE_DICT.Values.Where(c => c.n_EFFECT == (int)PerBuffManager.BUFF_TYPE.DEBUFF_PERIOD_DMG).Select(c => c.n_ID)];
        Assert.NotEmpty(burns);
        foreach (int burn in burns)
        {
            Foe foe = new SceneObject("foe").Add<Foe>();
            (foe.EnemyData, foe.Hp, foe.MaxHp) = (new(), Health, Health);
            foe.selfBuffManager.Init(foe);
            foe.selfBuffManager.AddBuff(burn, Attack, 0, 0);
            for (int i = 0; i < 1000 && foe.selfBuffManager.listBuffs.Count > 0; i++) foe.selfBuffManager.UpdateBuffTime();
            Assert.InRange(Health - foe.Hp, Attack / 5, Attack);
        }
    }

    /// <summary>Without its look a chip's switch is silent, too, and forgets what it was told.</summary>
    [Fact]
    public void Every_chip_glows_with_any_number_of_stars()
    {
        int[] chips = [.. BuiltAssets.Tables().Rows<DISC_TABLE>().Values.SelectMany(c => (int[])[c.n_SKILL_0, c.n_SKILL_1, c.n_SKILL_2, c.n_SKILL_3, c.n_SKILL_4, c.n_SKILL_5]).Distinct()];
        Assert.NotEmpty(chips);
        Assert.All(chips, id => Assert.Equal("chip_effect", _skills[id].s_USE_MOTION));
    }

    [Fact]
    public void Every_habit_of_the_tables_shows_in_a_fight()
    {
        // An ore raises what stages pay. The rules of the Hot Stairs take as well as they give, whoever strikes no final blow has none more of them, some habits wait for a certain moment, and others only one hero has: all of these have tests of their own.
        SKILL_TABLE[] habits = [.. _skills.Values.Where(s => s.n_USE_TYPE == (int)RefPassiveskill.PS_USE_TYPE.PASSIVE_SKILL && !s.w_TIP.StartsWith("STAIR_RULE", StringComparison.Ordinal)
            && s.n_EFFECT != (int)SkillEffect.ADD_FS_MAGAZINE && !PlayedHabitTests.IsPlayed(s.n_ID) && s.w_TIP != "null" && s.n_EFFECT != StagePay
            && s.n_TRIGGER != (int)RefPassiveskill.TYPE101_TRIGGER_DESC.MEASUREVALUE_RIGHT_NOW)];
        Assert.NotEmpty(habits);
        VarnoConst.ATTRIBUTE_BOOST_LIMIT = 100;
        Data.WEAPON_TABLE_DICT[Gun] = new() { n_ID = Gun, n_TYPE = (int)WeaponType.Buster, n_SKILL = Skill, s_MODEL = "gun" };
        Hero hero = Arrive(before: h => h.PlayerWeapons = [new() { WeaponData = Data.WEAPON_TABLE_DICT[Gun], weaponStatus = new() { nWeaponCheck = Slots, nATK = 100 } }]);
        Data.WEAPON_TABLE_DICT[Gun].n_TYPE = EveryKind;
        List<string> idle = [.. habits.Where(h => !Shows(hero, h)).Select(h => $"{h.n_ID} {h.w_NAME}")];
        Assert.True(idle.Count == 0, string.Join('\n', idle));
    }

    private static bool Shows(Hero hero, SKILL_TABLE habit)
    {
        Data.SKILL_TABLE_DICT[habit.n_ID] = habit;
        hero.tRefPassiveskill = new();
        hero.selfBuffManager.Init(hero);
        RefPassiveskill passives = hero.tRefPassiveskill;
        passives.AddPassivesSkill(habit.n_ID, FirstSkill | SecondSkill | Slots, 1, false);
        for (int kind = 1; kind < 10; kind++)
            if (passives.GetAddStatus(kind, Slots) > 0 || passives.GetRatioStatus(kind, Slots) > 1) return true;

        hero.Hp = hero.MaxHp / 5;
        int health = hero.Hp;
        Foe foe = new SceneObject("foe").Add<Foe>();
        (foe.EnemyData, foe.Hp, foe.MaxHp) = (new(), 0, 100);
        foe.selfBuffManager.Init(foe);
        SKILL_TABLE shot = Data.SKILL_TABLE_DICT[Skill];
        int shots = 0;
        for (int i = 0; i < Hits; i++)
        {
            passives.fNowTotalLeftTime += 1;
            foreach (int slot in (int[])[FirstSkill, SecondSkill, Slots])
                if (passives.GetSkillDmgBuff(shot, slot, 1, hero.selfBuffManager, foe.selfBuffManager, false) > 0) return true;
            passives.HurtTrigger(Slots, hero.selfBuffManager, _ => shots++);
            passives.HitSkillTrigger(shot, Slots, hero.selfBuffManager, foe.selfBuffManager, 100, 100, false, _ => shots++);
            if (hero.Hp > health || shots > 0 || hero.selfBuffManager.listBuffs.Count + foe.selfBuffManager.listBuffs.Count > 0) return true;
        }
        return false;
    }
}
