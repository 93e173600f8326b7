using Varno.Game.Weapons;
using Varno.Screens.Weapons;

namespace Varno.Screens.Chips;

/// <summary>All chips.</summary>
public sealed class ChipMainUI : CollectionUI
{
    private static readonly ScreenId<ListSortUI> SortId = new("UI_ChipSort");
    private static readonly string[] Orders = ["SORT_RARITY", "SORT_STAR", "SORT_LEVEL", "SORT_ANALYSIS"];

    private int[] _order = [];
    private CallbackIdx? _choose;

    private static EquipHelper Gear => EquipHelper.Instance;
    private static ListChoice Choice
    {
        get => new(Gear.nChipSortType, Gear.nChipSortKey, Gear.nChipGetKey);
        set => (Gear.nChipSortType, Gear.nChipSortKey, Gear.nChipGetKey) = (value.Kinds, value.Key, value.Owned);
    }

    protected override (int Shown, int Owned) Counts => (_order.Length, _order.Count(Net.dicChip.ContainsKey));
    protected override bool Descend { get => Gear.bChipSortDescend; set => Gear.bChipSortDescend = value; }
    protected override string OrderName => Orders[int.TrailingZeroCount(Gear.nChipSortKey) % Orders.Length];

    protected override void OnRemoved() => VarnoPlayerLocalData.Instance.Save();

    protected override void Sort()
    {
        Gear.SortChipList();
        _order = Gear.bChipSortDescend ? [.. Gear.GetUnlockedChipList(), .. Gear.GetFragmentChipList()] : [.. Gear.GetFragmentChipList(), .. Gear.GetUnlockedChipList()];
    }

    protected override void Show(CommonIconBase icon, int index) => ChipIcons.Show(icon, _order[index], _choose ??= id => UI.Open(WeaponScreens.Chip, page => page.Setup(id), closed: RefreshMenu));

    public override void OnClickSortBtn() => UI.Open(SortId, window => window.Setup(Choice, chosen => Choice = chosen,
        [VarnoConst.WEAPON_FILTER_1, VarnoConst.WEAPON_FILTER_2, VarnoConst.WEAPON_FILTER_3, VarnoConst.WEAPON_FILTER_4, VarnoConst.WEAPON_FILTER_5]), closed: RefreshMenu);
}
