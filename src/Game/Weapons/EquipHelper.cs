using Varno.Game.Tutorial;

namespace Varno.Game.Weapons;

/// <summary>Sorts and filters what heroes carry, and tells what of it can be upgraded. This part: the lists of weapons and chips.</summary>
public sealed partial class EquipHelper : ManagedSingleton<EquipHelper>
{
    [Flags]
    public enum WEAPON_SORT_KEY
    {
        NONE = 0, WEAPON_SORT_RARITY = 1, WEAPON_SORT_STAR = 2, WEAPON_SORT_LV = 4, WEAPON_SORT_UPGRADE = 8, WEAPON_SORT_FAVORITE = 16, WEAPON_SORT_MAX = 255,
    }

    [Flags]
    public enum WEAPON_GET_TYPE { NONE = 0, WEAPON_GETED = 1, WEAPON_FRAGS = 2, WEAPON_ALL = 4, WEAPON_MAX = 255 }

    /// <summary>Ids that the next sorted list of their kind begins with; a tutorial asks for them.</summary>
    public readonly List<int> listCharacterCompelled = [], listWeaponCompelled = [], listChipCompelled = [];
    private readonly List<int> listHasWeapons = [], listFragWeapons = [], listHasChips = [], listFragChips = [];

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>What one player's tutorial asked for is nothing to the next. The other lists are built anew before each use.</summary>
    public override void Reset()
    {
        listCharacterCompelled.Clear();
        listWeaponCompelled.Clear();
        listChipCompelled.Clear();
    }

    /// <summary>The owned weapons; those that can be unlocked now stand before them, or before the others in ascending order.</summary>
    public List<int> GetUnlockedWeaponList() => listHasWeapons;
    /// <summary>The weapons for which shards are still missing.</summary>
    public List<int> GetFragmentWeaponList() => listFragWeapons;
    public List<int> GetUnlockedChipList() => listHasChips;
    public List<int> GetFragmentChipList() => listFragChips;

    /// <summary>Builds the two weapon lists by the saved settings. The answer is the whole display.</summary>
    public int[] SortWeaponList()
    {
        (int types, int key) = (nWeaponSortType, nWeaponSortKey);
        var sorted = new OwnedAndCollected(nWeaponGetKey, WeaponSortDescend);
        foreach (WEAPON_TABLE row in Data.WEAPON_TABLE_DICT.Values)
        {
            if (row.n_ENABLE_FLAG == 0 || (row.n_TYPE & types) == 0) continue;
            WeaponInfo? owned = Net.dicWeapon.GetValueOrDefault(row.n_ID);
            sorted.Add(row.n_ID, WeaponRank(row, owned, key), owned is not null, row.n_UNLOCK_ID, row.n_UNLOCK_COUNT);
        }
        NetPlayerInfo? player = Net.playerInfo.netPlayerInfo;
        // Lessons are about the weapons in hand, wherever the player keeps them.
        if (TutorialUI.IsTutorialing() && listWeaponCompelled.Count == 0) listWeaponCompelled.AddRange(new[] { player?.MainWeaponID ?? 0, player?.SubWeaponID ?? 0 }.Where(Net.dicWeapon.ContainsKey));
        bool isLed = listWeaponCompelled.Count > 0;
        sorted.Fill(listHasWeapons, listFragWeapons, listWeaponCompelled, player?.MainWeaponID ?? 0, player?.SubWeaponID ?? 0);
        return Display(listHasWeapons, listFragWeapons, isLed || WeaponSortDescend);
    }

    /// <summary>All owned weapons, for the choice before a battle; the saved settings stay.</summary>
    public int[] SortWeaponListForGoCheck()
    {
        (int types, int get) = (nWeaponSortType, nWeaponGetKey);
        (nWeaponSortType, nWeaponGetKey) = ((int)WeaponType.All, (int)WEAPON_GET_TYPE.WEAPON_GETED);
        int[] sorted = SortWeaponList();
        (nWeaponSortType, nWeaponGetKey) = (types, get);
        return sorted;
    }

    /// <summary>Builds the two chip lists by the saved settings. The answer is the whole display.</summary>
    public int[] SortChipList()
    {
        (int types, int key) = (nChipSortType, nChipSortKey);
        var sorted = new OwnedAndCollected(nChipGetKey, bChipSortDescend);
        foreach (DISC_TABLE row in Data.DISC_TABLE_DICT.Values)
        {
            if (row.n_ENABLE_FLAG == 0 || (row.n_WEAPON_TYPE & types) == 0) continue;
            ChipInfo? owned = Net.dicChip.GetValueOrDefault(row.n_ID);
            sorted.Add(row.n_ID, ChipRank(row, owned?.netChipInfo, key), owned is not null, row.n_UNLOCK_ID, row.n_UNLOCK_COUNT);
        }
        bool isLed = listChipCompelled.Count > 0;
        sorted.Fill(listHasChips, listFragChips, listChipCompelled);
        return Display(listHasChips, listFragChips, isLed || bChipSortDescend);
    }

    /// <summary>The owned ones first, or last in ascending order.</summary>
    private static int[] Display(List<int> owned, List<int> collected, bool descend) => descend ? [.. owned, .. collected] : [.. collected, .. owned];

    private static WEAPON_SORT_KEY First(int keys) => (WEAPON_SORT_KEY)(keys & -keys);

    private static int WeaponRank(WEAPON_TABLE row, WeaponInfo? owned, int keys) => First(keys) switch
    {
        WEAPON_SORT_KEY.WEAPON_SORT_RARITY => row.n_RARITY,
        WEAPON_SORT_KEY.WEAPON_SORT_STAR => owned?.netInfo?.Star ?? 0,
        WEAPON_SORT_KEY.WEAPON_SORT_LV => owned?.netInfo?.Exp ?? 0,
        WEAPON_SORT_KEY.WEAPON_SORT_UPGRADE => owned?.netExpertInfos?.Sum(e => e.ExpertLevel) ?? 0,
        WEAPON_SORT_KEY.WEAPON_SORT_FAVORITE => owned?.netInfo?.Favorite ?? 0,
        _ => 0,
    };

    private static int ChipRank(DISC_TABLE row, NetChipInfo? owned, int keys) => First(keys) switch
    {
        WEAPON_SORT_KEY.WEAPON_SORT_RARITY => row.n_RARITY,
        WEAPON_SORT_KEY.WEAPON_SORT_STAR => owned?.Star ?? 0,
        WEAPON_SORT_KEY.WEAPON_SORT_LV => owned?.Exp ?? 0,
        WEAPON_SORT_KEY.WEAPON_SORT_UPGRADE => owned?.Analyse ?? 0,
        _ => 0,
    };
}
