namespace Varno.Game.Weapons;

/// <summary>What heroes carry: weapons, chips and cards.</summary>
public static class WeaponScreens
{
    public static readonly ScreenId Weapons = new("UI_WEAPONMAIN");
    public static readonly ScreenId<IWeaponScreen> Weapon = new("UI_WEAPONINFO");
    public static readonly ScreenId Rack = new("UI_BackupSystem");
    public static readonly ScreenId Chips = new("UI_CHIPMAIN");
    public static readonly ScreenId<IChipScreen> Chip = new("UI_CHIPINFO");
    public static readonly ScreenId Cards = new("UI_CardMain");
}

/// <summary>The pages about a weapon.</summary>
public enum WeaponPage { About = 0, Level = 1, Expert = 2, Stars = 3, Skills = 4, Chip = 5 }

/// <summary>Tells about a weapon and improves it.</summary>
public interface IWeaponScreen { void Setup(int weaponId, WeaponPage page); }

/// <summary>Tells about a chip and improves it.</summary>
public interface IChipScreen { void Setup(int chipId); }
