namespace Varno.Game.Weapons;

/// <summary>What weapons and chips can be upgraded with what the player holds. Money is asked for later, by the screen.</summary>
public sealed partial class EquipHelper
{
    public bool IsCanWeaponUpgradeStart(NetWeaponInfo weapon) =>
        Net.dicWeapon.ContainsKey(weapon.WeaponID) && IsCanStarUp(StarTableType.Weapon, weapon.WeaponID, weapon.Star);

    public bool IsCanChipUpgradeStart(NetChipInfo chip) =>
        Net.dicChip.ContainsKey(chip.ChipID) && IsCanStarUp(StarTableType.BossWafer, chip.ChipID, chip.Star);

    public bool IsCanChipAnalyse(NetChipInfo chip) =>
        Net.dicChip.ContainsKey(chip.ChipID) && Data.DISC_TABLE_DICT.TryGetValue(chip.ChipID, out DISC_TABLE? row) && chip.Analyse switch
        {
            0 => Holds(row.n_ANALYSE_1), 1 => Holds(row.n_ANALYSE_2), 2 => Holds(row.n_ANALYSE_3), 3 => Holds(row.n_ANALYSE_4), 4 => Holds(row.n_ANALYSE_5),
            _ => false,
        };

    public bool IsAnyWeaponCanUpgradeStar() => Net.dicWeapon.Values.Any(w => w.netInfo is { } weapon && IsCanWeaponUpgradeStart(weapon));
    public bool IsAnyChipCanUp() => Net.dicChip.Values.Any(c => c.netChipInfo is { } chip && (IsCanChipUpgradeStart(chip) || IsCanChipAnalyse(chip)));

    private static bool IsCanStarUp(StarTableType type, int id, int star) =>
        star < ItemStats.TopStar && Tables.GetStarTable(type, id, star) is { } row && Holds(row.n_MATERIAL);

    private static bool Holds(int recipeID) =>
        Data.MATERIAL_TABLE_DICT.TryGetValue(recipeID, out MATERIAL_TABLE? recipe) && Recipes.FirstMissing(recipe, item => PlayerHelper.Instance.GetItemValue(item)) == 0;
}
