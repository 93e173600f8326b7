namespace Varno.Shared;

/// <summary>The skill slots of a hero.</summary>
public enum CharacterSkillSlot : short
{
    None = 0, ActiveSkill1 = 1, ActiveSkill2 = 2, PassiveSkill1 = 3, PassiveSkill2 = 4, PassiveSkill3 = 5, PassiveSkill4 = 6,
    PassiveSkill5 = 7, PassiveSkill6 = 8, PassiveSkill7 = 9,
}
