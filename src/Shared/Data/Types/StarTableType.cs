namespace Varno.Shared;

/// <summary>What can have stars.</summary>
public enum StarTableType : short
{
    Character = 1, Weapon = 2, FinalStrike = 3, BossWafer = 4, Pet = 5,
}
