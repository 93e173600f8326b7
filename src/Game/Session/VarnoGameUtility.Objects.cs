namespace Varno.Game;

/// <summary>Copies of skills.</summary>
public static partial class VarnoGameUtility
{
    /// <summary>A copy that may be changed; the table's row stays as it is.</summary>
    public static SKILL_TABLE GetSkillTableByValue(SKILL_TABLE row) => row.Clone();
}
