namespace Varno.Shared;

/// <summary>The kinds of weapon, one bit each.</summary>
[Flags]
public enum WeaponType
{
    Dummy = 0, Buster = 1, Spray = 2, SprayHeavy = 4, Melee = 8, DualGun = 16, MGun = 32, Gatling = 64, Launcher = 128, All = 255,
}
