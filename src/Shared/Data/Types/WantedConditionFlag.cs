namespace Varno.Shared;

/// <summary>The conditions of an errand that a crew meets.</summary>
[Flags]
public enum WantedConditionFlag
{
    None = 0, BasicCondition = 1, BonusCondition1 = 2, BonusCondition2 = 4, BonusCondition3 = 8,
}
