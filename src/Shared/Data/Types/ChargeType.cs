namespace Varno.Shared;

/// <summary>What a purchase refills or widens.</summary>
public enum ChargeType
{
    ActionPoint = 1, Gold = 2, BossChallenge = 3, EventActionPoint = 4, RaidBossChallenge = 5, CrusadeChallenge = 6,
    ResearchSlot = 101, CardStorageSlot = 102, CardDeploySlot = 103,
}

/// <summary>The rows of the prices that rise with each purchase.</summary>
public enum BuyStepType
{
    BuyActionPoint = 1, BuyGold = 2, BuyBossChallenge = 3, BuyEventActionPoint = 4, BuyRaidBossChallenge = 5, BuyCrusadeChallenge = 6,
}
