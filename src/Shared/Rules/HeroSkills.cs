namespace Varno.Shared;

/// <summary>What a hero can learn, by slot: two active skills with three changes each, and six passive ones.</summary>
public static class HeroSkills
{
    public const int Changes = 3;
    public const int FirstPassive = (int)CharacterSkillSlot.PassiveSkill1, LastPassive = (int)CharacterSkillSlot.PassiveSkill6;

    public static bool IsActive(int slot) => slot is (int)CharacterSkillSlot.ActiveSkill1 or (int)CharacterSkillSlot.ActiveSkill2;

    public static int Active(CHARACTER_TABLE hero, int slot) => slot == (int)CharacterSkillSlot.ActiveSkill2 ? hero.n_SKILL2 : hero.n_SKILL1;

    /// <summary>A change of an active skill, 1 to 3, and the star that opens it.</summary>
    public static (int Skill, int Star) Change(CHARACTER_TABLE hero, int slot, int change) => (slot, change) switch
    {
        (1, 1) => (hero.n_SKILL1_EX1, hero.n_SKILL1_UNLOCK1),
        (1, 2) => (hero.n_SKILL1_EX2, hero.n_SKILL1_UNLOCK2),
        (1, 3) => (hero.n_SKILL1_EX3, hero.n_SKILL1_UNLOCK3),
        (2, 1) => (hero.n_SKILL2_EX1, hero.n_SKILL2_UNLOCK1),
        (2, 2) => (hero.n_SKILL2_EX2, hero.n_SKILL2_UNLOCK2),
        (2, 3) => (hero.n_SKILL2_EX3, hero.n_SKILL2_UNLOCK3),
        _ => default,
    };

    /// <summary>A passive skill, the star that opens it, and the recipe that pays for it.</summary>
    public static (int Skill, int Star, int Price) Passive(CHARACTER_TABLE hero, int slot) => (CharacterSkillSlot)slot switch
    {
        CharacterSkillSlot.PassiveSkill1 => (hero.n_PASSIVE_1, hero.n_PASSIVE_UNLOCK1, hero.n_PASSIVE_MATERIAL1),
        CharacterSkillSlot.PassiveSkill2 => (hero.n_PASSIVE_2, hero.n_PASSIVE_UNLOCK2, hero.n_PASSIVE_MATERIAL2),
        CharacterSkillSlot.PassiveSkill3 => (hero.n_PASSIVE_3, hero.n_PASSIVE_UNLOCK3, hero.n_PASSIVE_MATERIAL3),
        CharacterSkillSlot.PassiveSkill4 => (hero.n_PASSIVE_4, hero.n_PASSIVE_UNLOCK4, hero.n_PASSIVE_MATERIAL4),
        CharacterSkillSlot.PassiveSkill5 => (hero.n_PASSIVE_5, hero.n_PASSIVE_UNLOCK5, hero.n_PASSIVE_MATERIAL5),
        CharacterSkillSlot.PassiveSkill6 => (hero.n_PASSIVE_6, hero.n_PASSIVE_UNLOCK6, hero.n_PASSIVE_MATERIAL6),
        _ => default,
    };

    /// <summary>How far an active skill may grow at a level of its owner.</summary>
    public static int Cap(EXP_TABLE? owner, int slot, SKILL_TABLE? skill) =>
        Math.Min(skill?.n_LVMAX ?? 0, slot == (int)CharacterSkillSlot.ActiveSkill2 ? owner?.n_SKILL2_LV ?? 0 : owner?.n_SKILL1_LV ?? 0);
}
