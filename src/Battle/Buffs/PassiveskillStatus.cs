namespace Varno.Battle;

/// <summary>One passive skill of a fighter.</summary>
public sealed class PassiveskillStatus
{
    public SKILL_TABLE? tSKILL_TABLE;
    public int nSkillLV = 1;
}
