using static Varno.Battle.RefPassiveskill;
using static Varno.Game.Controls.ButtonId;
using BuffType = Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle.Tests;

/// <summary>Passive skills of a hero who plays: what each waits for, and what it does for him.</summary>
public class HeroPassiveTests : HeroFixture
{
    private const int Gun = 7, Passive = 500, Sign = 60, Curse = 61, Always = 10000;

    /// <summary>Has one companion, and a guard that can be up.</summary>
    private sealed class Special : CharacterControlBase
    {
        public bool Guards;
        public override void CheckSkill() { }
        public override bool GuardCalculate(HurtPassParam hit) => Guards;
        public override bool HasPet(int petID) => petID == 5;
    }

    private static Hero Armed(int magazine = 5)
    {
        Row(Skill, r => (r.n_MAGAZINE, r.n_RELOAD) = (magazine, 60_000));
        VarnoConst.AUTO_RELOAD = 60_000;
        Data.WEAPON_TABLE_DICT[Gun] = new() { n_ID = Gun, n_TYPE = (int)WeaponType.Buster, n_SKILL = Skill, s_MODEL = "gun" };
        Data.WEAPON_TABLE_DICT[Gun + 1] = new() { n_ID = Gun + 1, n_TYPE = (int)WeaponType.Melee, n_SKILL = Skill, s_MODEL = "saw" };
        Buff(Sign, BuffType.BUFF_REDUCE_DMG);
        Buff(Curse, BuffType.DEBUFF_BAN_SKILL, most: 2);
        Hero hero = Arrive(before: h =>
        {
            h.CreateCharacterControl(typeof(Special));
            h.PlayerWeapons = [Slot(Gun, 4), Slot(Gun + 1, 8)];
            h.PlayerSkills = [new() { weaponStatus = new() { nWeaponCheck = 1 } }, new() { weaponStatus = new() { nWeaponCheck = 2 } }];
        });
        hero.selfBuffManager.nMeasureMax = 10;
        return hero;

        static WeaponStruct Slot(int weapon, int bit) => new() { WeaponData = Data.WEAPON_TABLE_DICT[weapon], weaponStatus = new() { nWeaponCheck = bit, nATK = 100 } };
    }

    private static void Buff(int id, BuffType kind, int most = 1) =>
        Data.CONDITION_TABLE_DICT[id] = new() { n_ID = id, n_EFFECT = (int)kind, n_MAX_STACK = most, n_DURATION = 20 };

    /// <summary>A passive for himself that gives him a sign, or does what the row says.</summary>
    private static SKILL_TABLE Learns(Hero hero, Trigger trigger, int x = 0, int y = 0, int z = 0, SkillEffect effect = SkillEffect.ADDSTATUS)
    {
        SKILL_TABLE row = Row(Passive, r =>
        {
            (r.n_USE_TYPE, r.n_TRIGGER, r.n_TRIGGER_X, r.n_TRIGGER_Y, r.n_TRIGGER_Z) = ((int)PS_USE_TYPE.PASSIVE_SKILL, (int)trigger, x, y, z);
            (r.n_TRIGGER_RATE, r.n_TARGET, r.n_EFFECT, r.n_MAGAZINE, r.n_RELOAD, r.s_MODEL) = (Always, 3, (int)effect, 0, 0, "null");
            (r.n_CONDITION_ID, r.n_CONDITION_RATE, r.n_CONDITION_TARGET) = (effect == SkillEffect.ADDSTATUS ? Sign : 0, Always, 1);
        });
        hero.tRefPassiveskill!.AddPassivesSkill(Passive, 0xFFFF, 1, false);
        return row;
    }

    private static bool HasSign(Hero hero) => hero.selfBuffManager.CheckHasEffectByCONDITIONID(Sign);

    [Theory]
    [InlineData(Trigger.USE_RIGHT_NOW, 4, 0, 0, "shoots", true)]
    [InlineData(Trigger.USE_RIGHT_NOW, 1, 0, 0, "shoots", false)]
    [InlineData(Trigger.NO_WEAPON_ENERGY_RIGHT_NOW, 0, 0, 0, "shoots", false)]
    [InlineData(Trigger.NO_WEAPON_ENERGY_RIGHT_NOW, 0, 0, 0, "shoots all", true)]
    [InlineData(Trigger.WEAPON_ENERGY_RIGHT_NOW, 0, 40, 0, "shoots", false)]
    [InlineData(Trigger.WEAPON_ENERGY_RIGHT_NOW, 0, 40, 0, "shoots all", true)]
    [InlineData(Trigger.MEASUREVALUE_RIGHT_NOW, 3, 5, 0, "shoots", true)]
    [InlineData(Trigger.MEASUREVALUE_RIGHT_NOW, 5, 9, 0, "shoots", false)]
    [InlineData(Trigger.TRIGGER_WEAPON_ATTACK_RIGHT_NOW, 1, 0, 0, "shoots", true)]
    [InlineData(Trigger.TRIGGER_WEAPON_ATTACK_RIGHT_NOW, 8, 0, 0, "shoots", false)]
    [InlineData(Trigger.TRIGGER_WEAPON_ATTACK_RIGHT_NOW, 1, 1, 0, "shoots", false)]
    [InlineData(Trigger.TRIGGER_WEAPON_ATTACK_RIGHT_NOW, 1, 1, 0, "jumps and shoots", true)]
    [InlineData(Trigger.TRIGGER_PER_SECOND, 0, 0, 0, "stands", true)]
    [InlineData(Trigger.TRIGGER_PER_SECOND, 0, 1, 50, "stands", false)]
    [InlineData(Trigger.TRIGGER_PER_SECOND, 0, 1, 50, "is hurt", true)]
    [InlineData(Trigger.USE_KEY_RIGHT_NOW, 1 << (int)JUMP, 0, 0, "jumps", true)]
    [InlineData(Trigger.USE_KEY_RIGHT_NOW, 1 << (int)JUMP, 0, 2, "jumps", false)]
    [InlineData(Trigger.USE_KEY_RIGHT_NOW, 1 << (int)DASH, 0, 0, "jumps", false)]
    [InlineData(Trigger.HURT_RIGHT_NOW, 0, 0, 0, "is hurt", true)]
    [InlineData(Trigger.HURT_RIGHT_NOW, 0, 0, 0, "is hurt behind his guard", true)]
    [InlineData(Trigger.TRIGGER_DEL_BUFF_NOW, (int)BuffType.DEBUFF_BAN_SKILL, Curse, 2, "is freed", true)]
    [InlineData(Trigger.TRIGGER_DEL_BUFF_NOW, 0, 0, 8, "is freed", false)]
    public void Each_waits_for_what_he_does(Trigger trigger, int x, int y, int z, string does, bool acts)
    {
        Hero hero = Armed(magazine: 2);
        hero.selfBuffManager.nMeasureNow = 4;
        hero.selfBuffManager.AddBuff(Curse, 0, 0, 0);
        Learns(hero, trigger, x, y, z);
        if (does.StartsWith("jumps", StringComparison.Ordinal)) Hold(hero, 3, JUMP);
        if (does.EndsWith("shoots", StringComparison.Ordinal)) Hold(hero, 1, SHOOT);
        if (does == "shoots all") Hold(hero, 15, SHOOT);
        if (does.EndsWith("guard", StringComparison.Ordinal)) ((Special)hero.Control!).Guards = true;
        if (does.StartsWith("is hurt", StringComparison.Ordinal)) hero.Hurt(new() { dmg = 600 });
        if (does == "is freed") hero.selfBuffManager.RemoveBuff(BuffType.DEBUFF_BAN_SKILL);
        Ticks(2);
        Assert.Equal(acts, HasSign(hero));
    }

    private sealed class Visitor : PetControllerBase
    {
        protected override void Act() { }
    }

    [Theory]
    [InlineData(5, 0, true)]
    [InlineData(5, 1, true)]                                              // its time was over
    [InlineData(5, 2, false)]                                             // nobody has touched it
    [InlineData(6, 0, false)]
    public void One_waits_until_a_companion_leaves(int pet, int reasons, bool acts)
    {
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("visitor").Add<Visitor>(), "visitor", 1);
        Hero hero = Armed();
        Learns(hero, Trigger.TRIGGER_PET_DEACTIVE, pet, reasons);
        PetControllerBase visitor = PetControllerBase.Call(hero, new() { n_ID = 5, s_MODEL = "visitor", n_SKILL_0 = Skill }, hero.PlayerSkills[0], 0.5f, 1, null)!;
        Ticks(5);
        Assert.False(HasSign(hero));
        Until(() => !visitor.SceneObject.IsOn, within: 1);
        Assert.Equal(acts, HasSign(hero));
    }

    /// <summary>What a passive has done for him, in one line.</summary>
    private static string Tell(Hero hero)
    {
        PerBuffManager buffs = hero.selfBuffManager;
        WeaponStruct skill = hero.PlayerSkills[0], gun = hero.PlayerWeapons[0];
        return FormattableString.Invariant($"health {hero.Hp} skill {skill.MagazineRemain} gun {gun.MagazineRemain} gauge {buffs.nMeasureNow} curses {Math.Max(0, buffs.GetBuffStack((int)BuffType.DEBUFF_BAN_SKILL))} signs {buffs.listBuffs.Count(b => b.nBuffID == Sign)}");
    }

    [Theory]
    [InlineData(SkillEffect.none, 0, 0, 0, "")]
    [InlineData(SkillEffect.NORMAL_HEAL, 50, 0, 1, "health 560")]
    [InlineData(SkillEffect.CDSKILL, 1, 0, 0, "skill 5")]
    [InlineData(SkillEffect.ADDMAGAZINE, 2, 0, 0, "gun 3")]
    [InlineData(SkillEffect.ADDMEASUREVALUE, 3, 0, 0, "gauge 7")]
    [InlineData(SkillEffect.DMG_BYMAXHP, 10, 0, 0, "health 400")]
    [InlineData(SkillEffect.DMG_BYMAXHPX, 20, 0, 0, "health 300")]
    [InlineData(SkillEffect.DMG_BYMAXHP_HOLD_BACK, 90, 0, 1, "health 1")]
    [InlineData(SkillEffect.DEL_BUFF_OP, 0, 0, 0, "")]
    [InlineData(SkillEffect.DEL_DEBUFF, 0, 0, 0, "curses 0")]
    [InlineData(SkillEffect.APPLY_BUFF_STATUS, Curse, Sign, 0, "signs 1")]
    [InlineData(SkillEffect.BUFF_STACK_DOWN, Curse, 1, 0, "curses 1")]
    [InlineData(SkillEffect.NORMAL_HEAL, 50, 0, 1, "health 560", true)]
    [InlineData(SkillEffect.CDSKILL, 1, 0, 0, "skill 5", true)]
    [InlineData(SkillEffect.ADDMAGAZINE, 2, 0, 0, "gun 3", true)]
    [InlineData(SkillEffect.ADDMEASUREVALUE, 3, 0, 0, "gauge 7", true)]
    [InlineData(SkillEffect.DEL_DEBUFF, 0, 0, 0, "", true)]                   // no answer to a hit
    public void Each_does_its_own(SkillEffect effect, float x, float y, float z, string changes, bool whenHit = false)
    {
        Hero hero = Armed();
        hero.Hp = 500;
        hero.selfBuffManager.nMeasureNow = 4;
        hero.selfBuffManager.AddBuff(Curse, 0, 0, 0);
        hero.selfBuffManager.AddBuff(Curse, 0, 0, 0);
        (hero.PlayerSkills[0].MagazineRemain, hero.PlayerWeapons[0].MagazineRemain) = (0, 1);
        SKILL_TABLE row = whenHit ? Learns(hero, Trigger.HURT_RIGHT_NOW, effect: effect) : Learns(hero, Trigger.USE_KEY_RIGHT_NOW, 1 << (int)JUMP, effect: effect);
        (row.f_EFFECT_X, row.f_EFFECT_Y, row.f_EFFECT_Z) = (x, y, z);
        string[] before = Tell(hero).Split(' ');
        if (whenHit) hero.Hurt(new());
        else Hold(hero, 1, JUMP);
        string[] after = Tell(hero).Split(' ');
        Assert.Equal(changes, string.Join(' ', Enumerable.Range(0, after.Length).Where(i => after[i] != before[i]).Select(i => $"{after[i - 1]} {after[i]}")));
    }

    private sealed class Foe : EnemyControllerBase;

    [Theory]
    [InlineData(Trigger.EQUIP_WPCONDITION_BUFF, 1, 0, 0, true, true)]
    [InlineData(Trigger.EQUIP_WPCONDITION_BUFF, 8, 1, 0, true, true)]     // in whichever hand
    [InlineData(Trigger.EQUIP_WPCONDITION_BUFF, 8, 0, 0, false, false)]
    [InlineData(Trigger.EQUIP_HPCONDITION_BUFF, 0, 50, 0, true, true)]
    [InlineData(Trigger.EQUIP_HPCONDITION_BUFF, 51, 100, 0, false, false)]
    [InlineData(Trigger.EQUIP_BUFFCHECK_BUFF, (int)BuffType.DEBUFF_BAN_SKILL, 0, 0, true, false)]
    [InlineData(Trigger.NO_WEAPON_ENERGY_RIGHT_NOW, 0, 0, 0, true, true)]
    [InlineData(Trigger.WEAPON_ENERGY_RIGHT_NOW, 0, 30, 0, true, true)]
    [InlineData(Trigger.WEAPON_ENERGY_RIGHT_NOW, 30, 100, 0, false, false)]
    [InlineData(Trigger.MEASUREVALUE_RIGHT_NOW, 3, 0, 0, true, false)]
    [InlineData(Trigger.MEASUREVALUE_RIGHT_NOW, 3, 5, 3, false, true)]
    [InlineData(Trigger.USE_SKILL_AND_HIT_SP_STATUS, Skill, (int)BuffType.DEBUFF_BAN_SKILL, Curse, true, false)]
    [InlineData(Trigger.TRIGGER_HIT_TARGET_TYPE_RIGHT_NOW, 1, 0, 0, true, false)]
    [InlineData(Trigger.TRIGGER_HIT_TARGET_TYPE_RIGHT_NOW, 1, 99, 0, false, false)]
    [InlineData(Trigger.TRIGGER_HIT_TARGET_TYPE_RIGHT_NOW, 4, 0, 0, false, false)]
    [InlineData(Trigger.TRIGGER_RESISTANCE_TARGET_TYPE_RIGHT_NOW, 1, 0, 0, false, true)]
    [InlineData(Trigger.TRIGGER_RESISTANCE_TARGET_TYPE_RIGHT_NOW, 3, 0, 0, false, false)]
    [InlineData(Trigger.HIT_EX4_RIGHT_NOW, 4, 3, 5, true, true)]
    [InlineData(Trigger.HIT_EX4_RIGHT_NOW, 4, 0, 4, false, false)]
    [InlineData(Trigger.TRIGGER_CALU_DMG, (int)BuffType.BUFF_REDUCE_DMG, Sign, 0, true, true)]
    [InlineData(Trigger.TRIGGER_CALU_DMG, (int)BuffType.DEBUFF_MISS, 0, 0, false, false)]
    [InlineData(Trigger.TRIGGER_PET_ON_STAGE, 3, 0, 0, false, false)]
    [InlineData(Trigger.TRIGGER_PET_ON_STAGE, 3, 5, 0, true, true)]
    [InlineData(Trigger.none, 0, 0, 0, false, false)]
    public void Each_strengthens_his_hits_and_weakens_those_on_him_when_it_is_time(Trigger trigger, int x, int y, int z, bool more, bool less)
    {
        Hero hero = Armed();
        hero.Hp = 400;
        hero.PlayerWeapons[0].MagazineRemain = 0;
        hero.selfBuffManager.nMeasureNow = 4;
        hero.selfBuffManager.AddBuff(Sign, 0, 0, 0);
        Foe foe = new SceneObject("foe").Add<Foe>();
        foe.EnemyData = new() { n_SP_FLAG = (int)VarnoTableHelper.MOB_SP_FLAG.MOB_SP_BOSS };
        foe.Transform.Position = new(4, 0, 0);
        foe.selfBuffManager.Init(foe);
        foe.selfBuffManager.AddBuff(Curse, 0, 0, 0);
        SKILL_TABLE hit = Data.SKILL_TABLE_DICT[Skill];

        Learns(hero, trigger, x, y, z, SkillEffect.ADDITIONAL_DMG_BUFF).f_EFFECT_X = 15;
        Assert.Equal(more ? 15 : 0, hero.tRefPassiveskill!.GetSkillDmgBuff(hit, 4, 1, hero.selfBuffManager, foe.selfBuffManager, false));
        hero.tRefPassiveskill.RemovePassiveSkill(Passive);
        Learns(hero, trigger, x, y, z, SkillEffect.ADDITIONAL_REDMG_BUFF).f_EFFECT_X = 20;
        Assert.Equal(less ? 20 : 0, hero.tRefPassiveskill.GetSkillResistanceSPBuff(hit, 1, hero.Hp, hero.MaxHp, foe.selfBuffManager, hero.selfBuffManager, false));
    }
}
