namespace Varno.Game.Weapons;

/// <summary>How the player last sorted each list. The choices reach the disk with the next write of the local save.</summary>
public sealed partial class EquipHelper
{
    [Flags]
    public enum CARD_SORT_KEY
    {
        NONE = 0, CARD_SORT_RARITY = 1, CARD_SORT_STAR = 2, CARD_SORT_LV = 4, CARD_SORT_GET_TIME = 8, CARD_SORT_FAVORITE = 16, CARD_SORT_EXCLUSIVE = 32,
        CARDN_SORT_MAX = 255,
    }

    /// <summary>The bits of each kind of weapon that a list can be narrowed to.</summary>
    public static int[] WeaponKinds => [VarnoConst.WEAPON_FILTER_1, VarnoConst.WEAPON_FILTER_2, VarnoConst.WEAPON_FILTER_3, VarnoConst.WEAPON_FILTER_4, VarnoConst.WEAPON_FILTER_5];

    /// <summary>The kinds of weapon, each by its own name: a button of the lists may stand for two of them. All together are named as the lists do.</summary>
    public static IEnumerable<string> KindNames(int types) => (WeaponType)types == WeaponType.All
        ? WeaponKinds.Select((_, i) => Texts.GetStr($"WEAPON_KIND_{i + 1}"))
        : from type in Enum.GetValues<WeaponType>() where int.IsPow2((int)type) && (types & (int)type) != 0 select Texts.GetStr($"WEAPON_TYPE_{(int)type}");

    public int nWeaponSortType { get => Save.LastWeaponSortType; set => Save.LastWeaponSortType = value; }
    public int nWeaponSortKey { get => Save.LastWeaponSortKey; set => Save.LastWeaponSortKey = value; }
    public int nWeaponGetKey { get => Save.LastWeaponSortStatus; set => Save.LastWeaponSortStatus = value; }
    public bool WeaponSortDescend { get => Save.LastWeaponSortDescend; set => Save.LastWeaponSortDescend = value; }

    public int nChipSortType { get => Save.LastChipSortType; set => Save.LastChipSortType = value; }
    public int nChipSortKey { get => Save.LastChipSortKey; set => Save.LastChipSortKey = value; }
    public int nChipGetKey { get => Save.LastChipGetKey; set => Save.LastChipGetKey = value; }
    public bool bChipSortDescend { get => Save.LastChipSortDescend; set => Save.LastChipSortDescend = value; }

    /// <summary>The cards that a hero can be given; their direction also serves the list of cards to reset.</summary>
    public int nCardSortType { get => Save.LastCardSortType; set => Save.LastCardSortType = value; }
    public int nCardSortKey { get => Save.LastCardSortKey; set => Save.LastCardSortKey = value; }
    public bool CardSortDescend { get => Save.LastCardSortDescend; set => Save.LastCardSortDescend = value; }
    public int nCardDeploySortKey { get => Save.LastCardDeploySortKey; set => Save.LastCardDeploySortKey = value; }
    public bool CardDeploySortDescend { get => Save.LastCardDeploySortDescend; set => Save.LastCardDeploySortDescend = value; }

    /// <summary>The main list of cards, and the one to sell from.</summary>
    public int nCardMainSortType { get => Save.LastCardMainSortType; set => Save.LastCardMainSortType = value; }
    public int nCardMainSortKey { get => Save.LastCardMainSortKey; set => Save.LastCardMainSortKey = value; }
    public bool CardMainSortDescend { get => Save.LastCardMainSortDescend; set => Save.LastCardMainSortDescend = value; }
    public int nCardInfoSortType { get => Save.LastCardInfoSortType; set => Save.LastCardInfoSortType = value; }
    public int nCardInfoSortKey { get => Save.LastCardInfoSortKey; set => Save.LastCardInfoSortKey = value; }
    public bool CardInfoSortDescend { get => Save.LastCardInfoSortDescend; set => Save.LastCardInfoSortDescend = value; }
    public int nCardResetSortType { get => Save.LastCardResetSortType; set => Save.LastCardResetSortType = value; }
    public int nCardResetSortKey { get => Save.LastCardResetSortKey; set => Save.LastCardResetSortKey = value; }

    public int nSignSortKey { get => Save.LastSignSortKey; set => Save.LastSignSortKey = value; }
    public int nSignGetKey { get => Save.LastSignSortStatus; set => Save.LastSignSortStatus = value; }
    public bool SignSortDescend { get => Save.LastSignSortDescend; set => Save.LastSignSortDescend = value; }
}
