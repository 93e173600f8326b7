namespace Varno.Shared;

/// <summary>What a bonus event raises.</summary>
public enum BonusType
{
    BONUS_NONE = 0, BONUS_EXP = 1, BONUS_GOLD = 2, BONUS_PROF = 3, BONUS_APREDUCE = 4, BONUS_DROPRATE = 5, BONUS_DROPAMOUNT = 6,
    BONUS_SPFORCES = 7,
}
