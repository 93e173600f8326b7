namespace Varno.Game.Weapons;

/// <summary>What heroes carry: weapons, chips and cards.</summary>
public static class WeaponScreens
{
    public static readonly ScreenId Weapons = new("UI_WEAPONMAIN");
    public static readonly ScreenId<IWeaponScreen> Weapon = new("UI_WEAPONINFO");
    public static readonly ScreenId Rack = new("UI_BackupSystem");
    public static readonly ScreenId Chips = new("UI_CHIPMAIN");
    public static readonly ScreenId Cards = new("UI_CardMain");
}

/// <summary>The pages on which a weapon improves.</summary>
public enum WeaponPage { Level = 1, Expert = 2 }

/// <summary>Tells about a weapon and improves it.</summary>
public interface IWeaponScreen { void Setup(int weaponId, WeaponPage page); }
