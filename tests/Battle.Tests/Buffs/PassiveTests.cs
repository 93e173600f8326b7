using Varno.Game.Rooms;
using static Varno.Battle.RefPassiveskill;
using BuffType = Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle.Tests;

public class PassiveTests : FighterFixture
{
    private const int Always = 10000;

    private sealed class Foe : EnemyControllerBase;

    private readonly Dummy _owner = Make<Dummy>("1"), _other = Make<Dummy>("2");
    private readonly List<int> _shots = [];
    private readonly SKILL_TABLE _shot = new() { n_ID = 900 };

    private RefPassiveskill Own => _owner.tRefPassiveskill!;
    private PerBuffManager Mine => _owner.selfBuffManager;
    private PerBuffManager Theirs => _other.selfBuffManager;

    private SKILL_TABLE Passive(int id, Trigger trigger, SkillEffect effect, float x = 0, float y = 0, float z = 0, int slots = 4, int level = 1)
    {
        Skills[id] = new()
        {
            n_ID = id, n_USE_TYPE = (int)PS_USE_TYPE.PASSIVE_SKILL, n_TRIGGER = (int)trigger, n_TRIGGER_RATE = Always, n_EFFECT = (int)effect,
            f_EFFECT_X = x, f_EFFECT_Y = y, f_EFFECT_Z = z,
        };
        Own.AddPassivesSkill(id, slots, level, false);
        return Skills[id];
    }

    private void Hit(int slots = 4, int damage = 100) => Own.HitSkillTrigger(_shot, slots, Mine, Theirs, damage, 200, false, row => _shots.Add(row.n_ID));

    private static void Wait(RefPassiveskill passives, float seconds) => passives.fNowTotalLeftTime += seconds;

    [Fact]
    public void One_that_comes_from_several_sources_counts_with_the_level_of_each()
    {
        VarnoConst.ATTRIBUTE_BOOST_LIMIT = 50;
        Passive(1, Trigger.none, SkillEffect.ADDSTATUS, 2, 0, 3, slots: 4, level: 1);
        Own.AddPassivesSkill(1, 8, 18, false);
        Own.AddPassivesSkill(1, 8, 18, false);
        Assert.Equal((3, 54, 57), (Own.GetAddStatus(2, 4), Own.GetAddStatus(2, 8), Own.GetAddStatus(2, 12)));
        // What counts for everything counts once, whoever asks.
        Passive(2, Trigger.none, SkillEffect.RATIO_STATUS, 0, 25, slots: 0xFFFF);
        Assert.Equal((1.25f, 1.25f), (Own.GetRatioStatus(0, 4), Own.GetRatioStatus(0, 12)));
        Own.RemovePassiveSkill(1);
        Assert.Equal(0, Own.GetAddStatus(2, 12));
    }

    [Fact]
    public void What_a_hero_has_from_several_of_his_belongings_counts_for_each()
    {
        VarnoConst.ATTRIBUTE_BOOST_LIMIT = 50;
        SKILL_TABLE fierce = Passive(1, Trigger.EQUIP_HPCONDITION_BUFF, SkillEffect.ADDITIONAL_DMG_BUFF, 15);
        (fierce.n_TRIGGER_Y, fierce.n_RELOAD, fierce.n_MOTION_DEF) = (100, 3000, 2);
        Passive(2, Trigger.none, SkillEffect.RATIO_STATUS, 0, 5);
        RefPassiveskill hero = new() { AddsApart = true };
        for (int i = 0; i < 3; i++) hero.AddPassivesSkill(1, 0xFFFF, 1, false);
        Assert.Equal((45, 1.15f), (hero.GetSkillDmgBuff(_shot, 4, 1, Mine, Theirs, false), hero.GetRatioStatus(0, 4)));
    }

    [Fact]
    public void Whoever_gathers_the_same_everywhere_can_still_be_hurt_and_shoots_once()
    {
        const int Mends = 1, Shoots = 2, Softens = 3, KeepsOff = 4, Sneeze = 119;
        Passive(Mends, Trigger.HIT_RIGHT_NOW, SkillEffect.NORMAL_HEAL, z: 1).n_CONDITION_TARGET = 1;
        (Passive(Shoots, Trigger.HIT_RIGHT_NOW, SkillEffect.none).n_TYPE, Skills[Shoots].s_MODEL) = (1, "spark");
        Passive(Softens, Trigger.TRIGGER_CALU_DMG, SkillEffect.ADDITIONAL_REDMG_BUFF, 12);
        SKILL_TABLE sober = Passive(KeepsOff, Trigger.none, SkillEffect.none);
        (sober.n_USE_TYPE, sober.n_TRIGGER_X, sober.n_TRIGGER_RATE) = ((int)PS_USE_TYPE.PREVENT_BUFF, Sneeze, Always / 2);
        RefPassiveskill hero = new() { AddsApart = true };
        for (int i = 0; i < 10; i++)
            foreach (int id in new[] { Mends, Shoots, Softens, KeepsOff }) hero.AddPassivesSkill(id, 0xFFFF, 1, false);
        _owner.Hp = 500;
        hero.HitSkillTrigger(_shot, 4, Mine, Theirs, 100, 200, false, row => _shots.Add(row.n_ID));
        Assert.Equal(500 + 3 * _owner.MaxHp / 100, _owner.Hp);
        Assert.Equal([Shoots], _shots);
        Assert.Equal(50, hero.GetSkillResistanceSPBuff(_shot, 4, 500, 1000, Theirs, Mine, false));
        Assert.Contains(Enumerable.Range(0, 300), _ => !hero.CheckPreventBuffPS(Sneeze));
    }

    [Theory]
    [InlineData(8, false)]
    [InlineData(64, true)]
    public void One_of_the_whole_fighter_answers_to_hits_of_every_slot(int slots, bool acts)
    {
        Passive(1, Trigger.HIT_RIGHT_NOW, SkillEffect.DMG_BYMAXHP, 10, slots: slots);
        Hit(slots: 4);
        Assert.Equal(acts ? 900 : 1000, _other.Hp);
    }

    [Fact]
    public void Values_count_for_the_slots_that_a_passive_has()
    {
        VarnoConst.ATTRIBUTE_BOOST_LIMIT = 50;
        Passive(1, Trigger.none, SkillEffect.ADDSTATUS, 2, 10, 5, slots: 4 | 8, level: 3);
        Passive(2, Trigger.none, SkillEffect.ADDSTATUS, 2, 100, slots: 64);
        Passive(3, Trigger.none, SkillEffect.RATIO_STATUS, 2, 25);
        Assert.Equal((125, 150, 100), (Own.GetAddStatus(2, 4), Own.GetAddStatus(2, 12), Own.GetAddStatus(2, 1)));
        Assert.Equal((1.25f, 1f), (Own.GetRatioStatus(2, 4), Own.GetRatioStatus(2, 8)));
        Passive(4, Trigger.none, SkillEffect.RATIO_STATUS, 2, 90);
        Assert.Equal(1.5f, Own.GetRatioStatus(2, 4));
        Own.RemovePassiveSkill(1);
        Assert.Equal(100, Own.GetAddStatus(2, 4));
    }

    [Fact]
    public void A_passive_changes_another_skill_but_never_the_table()
    {
        Skills[900] = new() { n_ID = 900, n_SPEED = 5, n_RELOAD = 100, s_MODEL = "p_x" };
        Skills[1] = new() { n_ID = 1, n_USE_TYPE = (int)PS_USE_TYPE.PARAMS_REPLACE, n_TRIGGER_X = 900, n_SPEED = 9, s_MODEL = "null", n_MOTION_DEF = 2 };
        Skills[2] = new() { n_ID = 2, n_USE_TYPE = (int)PS_USE_TYPE.PARAMS_REPLACE, n_TRIGGER_X = 900, n_RELOAD = 50, n_MOTION_DEF = 1 };
        Own.AddPassivesSkill(1, 4, 1, false);
        SKILL_TABLE row = Skills[900], again = row;
        Own.ReCalcSkill(ref row);
        Own.ReCalcSkill(ref again);
        Assert.Equal((900, 9, 50, "p_x"), (row.n_ID, row.n_SPEED, row.n_RELOAD, row.s_MODEL));
        Assert.Equal(5, Skills[900].n_SPEED);
        Assert.Same(row, again);
    }

    [Fact]
    public void A_magazine_gives_quick_uses_and_then_a_long_pause()
    {
        SKILL_TABLE row = Passive(1, Trigger.HIT_RIGHT_NOW, SkillEffect.none);
        (row.n_TYPE, row.s_MODEL, row.n_MAGAZINE, row.n_FIRE_SPEED, row.n_RELOAD) = (1, "p_x", 2, 500, 5000);
        foreach (float pause in new[] { 0, 0.4f, 0.2f, 1f, 4.1f })
        {
            Wait(Own, pause);
            Hit();
            _shots.Add(0);
        }
        Assert.Equal([1, 0, 0, 1, 0, 0, 1, 0], _shots);
        Hit(slots: 8);
        Assert.Equal(8, _shots.Count);
    }

    [Theory]
    [InlineData(Trigger.EQUIP_BUFFCHECK_BUFF, (int)BuffType.DEBUFF_BLIND, 0, 0, true)]
    [InlineData(Trigger.EQUIP_BUFFCHECK_BUFF, (int)BuffType.DEBUFF_MISS, 0, 0, false)]
    [InlineData(Trigger.SKILL_KILL_RIGHT_NOW, 0, 0, 0, false)]
    [InlineData(Trigger.HIT_EX2_RIGHT_NOW, 4, 900, 901, true)]
    [InlineData(Trigger.HIT_EX5_RIGHT_NOW, 4, 900, 0, true)]
    [InlineData(Trigger.HIT_EX5_RIGHT_NOW, 4, 901, 0, false)]
    [InlineData(Trigger.USE_SKILL_AND_HIT_SP_STATUS, 900, (int)BuffType.DEBUFF_BLIND, 50, true)]
    [InlineData(Trigger.USE_SKILL_AND_HIT_SP_STATUS, 901, (int)BuffType.DEBUFF_BLIND, 50, false)]
    [InlineData(Trigger.HIT_EX2_RIGHT_NOW, 4, 0, 900, false)]
    [InlineData(Trigger.HIT_EX3_RIGHT_NOW, 4, 900, 0, true)]
    [InlineData(Trigger.HIT_EX4_RIGHT_NOW, 0, 3, 4, true)]
    [InlineData(Trigger.HIT_EX4_RIGHT_NOW, 0, 0, 3, false)]
    [InlineData(Trigger.HIT_HAVE_BUFF_TARGET, (int)BuffType.DEBUFF_BLIND, 0, 1, true)]
    [InlineData(Trigger.HIT_HAVE_BUFF_TARGET, (int)BuffType.DEBUFF_BLIND, 0, 2, false)]
    [InlineData(Trigger.BULLET_END, 0, 0, 0, false)]
    public void Each_waits_for_its_own_kind_of_hit(Trigger trigger, int x, int y, int z, bool acts)
    {
        _other.Transform.Position = new(3, 0, 0);
        Theirs.AddBuff(Buff(50, BuffType.DEBUFF_BLIND), 0, 0, 0);
        SKILL_TABLE row = Passive(1, trigger, SkillEffect.none);
        (row.n_TRIGGER_X, row.n_TRIGGER_Y, row.n_TRIGGER_Z, row.n_TYPE, row.s_MODEL) = (x, y, z, 1, "p_x");
        Hit();
        Assert.Equal(acts, _shots.Count > 0);
    }

    [Theory]
    [InlineData(SkillEffect.DMG_BYMAXHP, 10, 0, 0, 900, "100 Normal")]
    [InlineData(SkillEffect.DMG_BYMAXHP_HOLD_BACK, 200, 0, 1, 1, "999 Normal")]
    [InlineData(SkillEffect.NORMAL_HEAL, 100, 0, 5, 1000, null)]
    public void Harm_and_healing_follow_from_the_greatest_health(SkillEffect effect, float x, float y, float z, int left, string? shown)
    {
        Passive(1, Trigger.HIT_RIGHT_NOW, effect, x, y, z);
        if (effect == SkillEffect.NORMAL_HEAL) _other.Hp = 750;
        Hit();
        Assert.Equal(left, _other.Hp);
        Assert.Equal([shown ?? "250 Recover"], Shown);
    }

    [Fact]
    public void Whoever_cannot_be_hurt_is_hurt_by_one_kind_alone()
    {
        _other.IsInvincible = true;
        Passive(1, Trigger.HIT_RIGHT_NOW, SkillEffect.DMG_BYMAXHP, 10);
        Hit();
        Assert.Equal((1000, "0 Reduce"), (_other.Hp, Shown[^1]));
        TriggerSkill(new() { n_EFFECT = (int)SkillEffect.DMG_BYMAXHPX, f_EFFECT_X = 10 }, 1, 0, Mine, Theirs, 0);
        Assert.Equal(900, _other.Hp);
    }

    [Fact]
    public void Whom_a_passive_finishes_its_owner_has_beaten()
    {
        Hero hero = Make<Hero>("me");
        Foe foe = Make<Foe>("foe", 100);
        foe.EnemyData = new();
        TriggerSkill(new() { n_EFFECT = (int)SkillEffect.DMG_BYMAXHP, f_EFFECT_X = 100 }, 1, 0, hero.selfBuffManager, foe.selfBuffManager, 0);
        TriggerSkill(new() { n_EFFECT = (int)SkillEffect.DMG_BYMAXHP, f_EFFECT_X = 100 }, 1, 0, hero.selfBuffManager, foe.selfBuffManager, 0);
        Assert.Equal(1, VarnoBattleServerManager.Instance.GetMainPlayerKillEnemyNum());
    }

    [Theory]
    [InlineData(Trigger.BULLET_END, 4, 900, 0, true)]
    [InlineData(Trigger.BULLET_END, 4, 901, 0, false)]
    [InlineData(Trigger.TRIGGER_LINE_SKILL, 1, 3, 5, true)]
    [InlineData(Trigger.TRIGGER_LINE_SKILL, 1, 0, 4, false)]
    public void Shots_that_end_and_ties_have_their_passives(Trigger trigger, int x, int y, int z, bool acts)
    {
        Hero hero = Make<Hero>("me");
        (hero.sPlayerID, hero.IsLocalPlayer) = ("me", true);
        Skills[1] = new() { n_ID = 1, n_USE_TYPE = (int)PS_USE_TYPE.PASSIVE_SKILL, n_TRIGGER = (int)trigger, n_TRIGGER_X = x, n_TRIGGER_Y = y, n_TRIGGER_Z = z, n_TRIGGER_RATE = Always, n_TARGET = 1, n_TYPE = 1, s_MODEL = "p_x" };
        RefPassiveskill passives = hero.tRefPassiveskill!;
        passives.AddPassivesSkill(1, 4, 1, false);
        void Shoot(SKILL_TABLE row) => _shots.Add(row.n_ID);
        BasicBullet bullet = new SceneObject("shot").Add<BasicBullet>();
        bullet.UpdateBulletData(_shot);
        bullet.nWeaponCheck = 4;
        passives.BulletEndTrigger(bullet, hero.selfBuffManager, Shoot);
        Assert.Equal(acts && trigger == Trigger.TRIGGER_LINE_SKILL, passives.LineSkillTrigger(4, 4, hero.selfBuffManager, Theirs, Shoot));
        Assert.Equal(acts ? 1 : 0, _shots.Count);
    }

    [Fact]
    public void Some_debuffs_never_reach_whoever_resists_them()
    {
        Skills[1] = new() { n_ID = 1, n_USE_TYPE = (int)PS_USE_TYPE.PREVENT_BUFF, n_TRIGGER_X = (int)BuffType.DEBUFF_MISS, n_TRIGGER_RATE = Always };
        Own.AddPassivesSkill(1, 4, 1, false);
        Assert.Null(Mine.AddBuff(Buff(50, BuffType.DEBUFF_MISS), 0, 0, 0));
        Assert.Equal(["0 Resist"], Shown);
        Assert.NotNull(Mine.AddBuff(Buff(51, BuffType.DEBUFF_BLIND), 0, 0, 0));
        Buffs[50].n_NOT_REMOVABLE = 1;
        Assert.NotNull(Mine.AddBuff(50, 0, 0, 0));
    }

    [Fact]
    public void A_gauge_comes_with_the_passive_that_fills_it()
    {
        Skills[1] = new() { n_ID = 1, n_USE_TYPE = (int)PS_USE_TYPE.SPECIAL_COUNT, n_MAGAZINE = 6, n_RELOAD = 9000, n_FIRE_SPEED = 500, n_TRIGGER_X = 1, n_TRIGGER_Y = 1 };
        Own.AddPassivesSkill(1, 4, 1, false);
        Mine.Init(_owner);
        Assert.Equal((6, 6, true), (Mine.nMeasureNow, Mine.nMeasureMax, Own.IsSpecialCount(out _)));
        Mine.AddMeasure(-2);
        SKILL_TABLE costly = Passive(2, Trigger.HIT_EX5_RIGHT_NOW, SkillEffect.none);
        (costly.n_TRIGGER, costly.n_MAGAZINE_TYPE, costly.n_USE_COST, costly.n_TRIGGER_Z, costly.n_TARGET, costly.n_TYPE) = ((int)Trigger.USE_RIGHT_NOW, (int)MagazineType.MEASURE, 3, 4, 1, 1);
        Own.RemovePassiveSkill(2);
        Own.AddPassivesSkill(2, 4, 1, false);
        for (int i = 0; i < 2; i++) Own.UseSkillTrigger(4, 0, new() { nWeaponCheck = 4 }, Mine, row => _shots.Add(row.n_ID));
        Assert.Equal((1, 1), (_shots.Count, Mine.nMeasureNow));           // the second one can't be paid for
    }

    [Fact]
    public void Hits_grow_and_shrink_with_the_passives_of_both_sides()
    {
        SKILL_TABLE more = Passive(1, Trigger.EQUIP_HPCONDITION_BUFF, SkillEffect.ADDITIONAL_DMG_BUFF, 15);
        (more.n_TRIGGER_Y, more.n_RELOAD) = (50, 3000);
        int Ask() => Own.GetSkillDmgBuff(_shot, 4, 1, Mine, Theirs, false);
        Assert.Equal(0, Ask());
        _owner.Hp = 500;
        Assert.Equal((15, 0), (Ask(), Ask()));
        Wait(Own, 3);
        Assert.Equal(15, Ask());

        SKILL_TABLE less = Passive(2, Trigger.TRIGGER_CALU_DMG, SkillEffect.ADDITIONAL_REDMG_BUFF, 20);
        less.n_TRIGGER_X = (int)BuffType.BUFF_ADD_ATK_DMG;
        int Resist() => Own.GetSkillResistanceSPBuff(_shot, 4, 500, 1000, Theirs, Mine, false);
        Assert.Equal(0, Resist());
        Mine.AddBuff(Buff(50, BuffType.BUFF_ADD_ATK_DMG), 0, 0, 0);
        Assert.Equal(20, Resist());
    }

    [Fact]
    public void Some_buffs_go_and_those_that_are_fixed_stay()
    {
        for (int id = 50; id < 55; id++) Theirs.AddBuff(Buff(id, BuffType.BUFF_ADD_ATK_DMG + id - 50), 100, 100, 0);
        Theirs.AddBuff(Buff(60, BuffType.DEBUFF_MISS), 0, 0, 0);
        Buffs[50].n_NOT_REMOVABLE = 1;
        Theirs.RemoveBuffByBullet(new() { f_EFFECT_Y = 2 }, PerBuffManager.CHECH_BUFF_TYPE.BUFF);
        Assert.Equal(4, Theirs.listBuffs.Count);
        Theirs.RemoveBuffByBullet(new(), PerBuffManager.CHECH_BUFF_TYPE.BUFF);
        Assert.Equal([50, 60], Theirs.listBuffs.Select(b => b.nBuffID));
        Theirs.RemoveBuffByBullet(new() { f_EFFECT_X = (int)BuffType.DEBUFF_MISS, f_EFFECT_Y = 1 }, PerBuffManager.CHECH_BUFF_TYPE.DEBUFF);
        Assert.Single(Theirs.listBuffs);
    }

    [Fact]
    public void A_thief_takes_so_many_buffs_until_he_may_again()
    {
        for (int id = 50; id < 55; id++) Theirs.AddBuff(Buff(id, BuffType.BUFF_ADD_ATK_DMG + id - 50), 100, 100, 0);
        SKILL_TABLE row = Passive(1, Trigger.HIT_EX_RIGHT_NOW, SkillEffect.STEAL_BUFF, z: 3);
        (row.f_EFFECT_Y, row.n_MAGAZINE, row.n_FIRE_SPEED, row.n_RELOAD) = (2, 9, 0, 5000);
        var left = new List<int>();
        foreach (float pause in new[] { 0, 1, 1, 6f })
        {
            Wait(Own, pause);
            Hit();
            left.Add(Theirs.listBuffs.Count);
        }
        Assert.Equal([3, 2, 2, 0], left);

        // What belongs to its bearer for good is no reason to rest.
        row.n_MAGAZINE = 1;
        Wait(Own, 6);
        Data.CONDITION_TABLE_DICT[Buff(55, BuffType.BUFF_ADD_ATK_DMG)].n_STACK_RULE = 4;
        Theirs.AddBuff(55, 100, 100, 0);
        Hit();
        Theirs.AddBuff(Buff(56, BuffType.BUFF_REDUCE_DMG), 100, 100, 0);
        Hit();
        Assert.Equal([55], Theirs.listBuffs.Select(buff => buff.nBuffID));
    }

    [Fact]
    public void A_chance_row_acts_as_one_of_its_chain()
    {
        Skills[14702] = new() { n_ID = 14702, n_TARGET = 1, n_TYPE = 1, n_TRIGGER = 1, n_TRIGGER_RATE = Always, n_LINK_SKILL = 14703 };
        Skills[14703] = new() { n_ID = 14703, n_TARGET = 1, n_TYPE = 1, n_TRIGGER = 1, n_TRIGGER_RATE = Always };
        SKILL_TABLE first = Passive(14701, Trigger.USE_RIGHT_NOW, SkillEffect.none);
        (first.n_TARGET, first.n_TYPE, first.n_LINK_SKILL) = (1, 1, 14702);
        for (int i = 0; i < 50; i++) Own.UseSkillTrigger(4, 0, new() { nWeaponCheck = 4 }, Mine, row => _shots.Add(row.n_ID));
        Assert.Equal(50, _shots.Count);
        Assert.Equal([14701, 14702, 14703], _shots.Distinct().Order());
    }

    [Fact]
    public void One_that_acts_by_itself_waits_while_its_owner_moves()
    {
        SKILL_TABLE row = Passive(1, Trigger.TRIGGER_PER_SECOND, SkillEffect.none);
        (row.n_TRIGGER_X, row.n_TARGET, row.n_TYPE, row.n_RELOAD) = (1, 1, 1, 1000);
        var weapon = new WeaponStatus { nWeaponCheck = 4 };
        Action<SKILL_TABLE> shoot = r => _shots.Add(r.n_ID);
        void Ticks(int count, bool moving)
        {
            for (int i = 0; i < count; i++)
            {
                Mine.UpdateBuffTime();
                Own.PerSecTrigger(moving, weapon, Mine, shoot);
            }
        }
        Ticks(50, true);
        Ticks(20, false);
        Assert.Empty(_shots);
        Ticks(1, false);
        Assert.Single(_shots);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Ticks(10, false);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
