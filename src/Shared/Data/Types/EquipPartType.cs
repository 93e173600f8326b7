namespace Varno.Shared;

/// <summary>Where a piece of gear is worn.</summary>
public enum EquipPartType
{
    None = 0, UpperBody = 1, LowerBody = 2, Shoes = 3, Head = 4, Hand = 5, Part = 6,
}
