namespace Varno.Shared;

/// <summary>What can be refilled or extended for crystals.</summary>
public enum ChargeType
{
    ActionPoint = 1, Gold = 2, BossChallenge = 3, EventActionPoint = 4, RaidBossChallenge = 5, CrusadeChallenge = 6,
    ResearchSlot = 101, CardStorageSlot = 102, CardDeploySlot = 103,
}
