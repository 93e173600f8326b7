namespace Varno.Shared;

/// <summary>The rows of prices that rise with each purchase.</summary>
public enum BuyStepType
{
    BuyActionPoint = 1, BuyGold = 2, BuyBossChallenge = 3, BuyEventActionPoint = 4, BuyRaidBossChallenge = 5, BuyCrusadeChallenge = 6,
}
