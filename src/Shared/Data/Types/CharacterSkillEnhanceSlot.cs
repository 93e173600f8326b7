namespace Varno.Shared;

/// <summary>The enhancement chosen for an active skill.</summary>
public enum CharacterSkillEnhanceSlot : short
{
    None = 0, EX_SKILL1 = 1, EX_SKILL2 = 2, EX_SKILL3 = 3,
}
