namespace Varno.Shared;

/// <summary>What a reward consists of.</summary>
public enum RewardType
{
    Item = 1, Weapon = 2, Character = 3, Equipment = 4, Chip = 5, Service = 6, Operation = 7, MonthlyActive = 8, Card = 9,
}
