namespace Varno.Shared;

/// <summary>What a service that runs for some days gives.</summary>
public enum ServiceType
{
    InstantReward = 0, DailyReward = 1, ResearchSpeedup = 2, ResearchAPIncrease = 3, StageBonus = 4, FriendApCountIncrease = 5,
    Leveling = 6,
}
