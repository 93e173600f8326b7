namespace Varno.Shared;

/// <summary>What a weapon's expert levels raise.</summary>
public enum WeaponExpertType
{
    Attack = 1, HealthPoint = 2, Critical = 3, Hitrate = 4, Luck = 5,
}
