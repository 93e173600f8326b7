using Varno.Game.Weapons;
using Varno.Screens.Weapons;

namespace Varno.Screens.Chips;

/// <summary>All chips.</summary>
public sealed class ChipMainUI : CollectionUI
{
    private static readonly ScreenId<ListSortUI> Window = new("UI_ChipSort");
    private static readonly ListOrder Saved = new(Window, ["SORT_RARITY", "SORT_STAR", "SORT_LEVEL", "SORT_ANALYSIS"],
        () => new(Gear.nChipSortType, Gear.nChipSortKey, Gear.nChipGetKey, Gear.bChipSortDescend),
        now => (Gear.nChipSortType, Gear.nChipSortKey, Gear.nChipGetKey, Gear.bChipSortDescend) = now, () => EquipHelper.WeaponKinds);

    private static EquipHelper Gear => EquipHelper.Instance;

    protected override IListOrder Order => Saved;
    protected override IReadOnlyList<int> Sort() => Gear.SortChipList();
    protected override bool IsOwned(int id) => Net.dicChip.ContainsKey(id);
    protected override void Show(CommonIconBase icon, int id, CallbackIdx choose) => ChipIcons.Show(icon, id, choose, marks: true);
    protected override void Open(int id) => UI.Open(WeaponScreens.Chip, page => page.Setup(id));
}
