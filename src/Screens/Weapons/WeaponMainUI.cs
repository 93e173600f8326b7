using Varno.Game.Tutorial;
using Varno.Game.Weapons;

namespace Varno.Screens.Weapons;

/// <summary>All weapons.</summary>
public sealed class WeaponMainUI : CollectionUI
{
    private static readonly ScreenId<ListSortUI> SortId = new("UI_WeaponSort");
    private static readonly string[] Orders = ["SORT_RARITY", "SORT_STAR", "SORT_LEVEL", "SORT_PRACTICE", "SORT_FAVORITE"];

    private ListChoice? _beforeLesson;
    private int[] _order = [];
    private CallbackIdx? _choose;

    private static EquipHelper Gear => EquipHelper.Instance;
    private static ListChoice Choice
    {
        get => new(Gear.nWeaponSortType, Gear.nWeaponSortKey, Gear.nWeaponGetKey);
        set => (Gear.nWeaponSortType, Gear.nWeaponSortKey, Gear.nWeaponGetKey) = (value.Kinds, value.Key, value.Owned);
    }

    protected override (int Shown, int Owned) Counts => (_order.Length, _order.Count(Net.dicWeapon.ContainsKey));
    protected override bool Descend { get => Gear.WeaponSortDescend; set => Gear.WeaponSortDescend = value; }
    protected override string OrderName => Orders[int.TrailingZeroCount(Gear.nWeaponSortKey) % Orders.Length];

    public override void Setup()
    {
        // A lesson needs its weapon in sight; afterwards the player's own choice comes back.
        if (TurtorialUI.IsTutorialing())
        {
            _beforeLesson = Choice;
            Choice = new((int)WeaponType.All, (int)EquipHelper.WEAPON_SORT_KEY.WEAPON_SORT_RARITY, (int)EquipHelper.WEAPON_GET_TYPE.WEAPON_GETED);
        }
        base.Setup();
    }

    protected override void OnRemoved()
    {
        if (_beforeLesson is { } before) Choice = before;
        VarnoPlayerLocalData.Instance.Save();
    }

    protected override void Sort()
    {
        Gear.SortWeaponList();
        _order = Order();
    }

    /// <summary>The sorted weapons, owned ones first or last.</summary>
    internal static int[] Order() => Gear.WeaponSortDescend
        ? [.. Gear.GetUnlockedWeaponList(), .. Gear.GetFragmentWeaponList()] : [.. Gear.GetFragmentWeaponList(), .. Gear.GetUnlockedWeaponList()];

    protected override void Show(CommonIconBase icon, int index) => WeaponIcons.Show(icon, _order[index], _choose ??= Choose, IsPinning);

    public override void OnClickSortBtn() => UI.Open(SortId, window => window.Setup(Choice, chosen => Choice = chosen,
        [VarnoConst.WEAPON_FILTER_1, VarnoConst.WEAPON_FILTER_2, VarnoConst.WEAPON_FILTER_3, VarnoConst.WEAPON_FILTER_4, VarnoConst.WEAPON_FILTER_5]), closed: RefreshMenu);

    private void Choose(int id)
    {
        if (IsPinning) Pin(Net.dicWeapon.ContainsKey(id), done => Net.Send(new FavoriteWeaponReq { WeaponID = id }, _ => done()));
        else UI.Open(WeaponScreens.Weapon, page => page.Setup(id, WeaponPage.About), closed: Renew);
    }
}

/// <summary>Weapons on the shared icon, with the hand that holds them.</summary>
internal static class WeaponIcons
{
    /// <summary>Stands for whichever weapon the player lacks.</summary>
    private static readonly NetWeaponInfo Lacking = new();

    public static void Show(CommonIconBase icon, int id, CallbackIdx? clicked, bool pins = false)
    {
        NetPlayerInfo? player = Net.playerInfo.netPlayerInfo;
        NetWeaponInfo? own = Net.dicWeapon.GetValueOrDefault(id)?.netInfo;
        Lacking.WeaponID = id;
        icon.Setup(id, AssetBundleScriptableObject.Instance.m_iconWeapon, Data.WEAPON_TABLE_DICT[id].s_ICON, clicked, own is not null);
        icon.SetOtherInfo(own ?? Lacking, id == player?.MainWeaponID ? CommonIconBase.WeaponEquipType.Main
            : id == player?.SubWeaponID ? CommonIconBase.WeaponEquipType.Sub : CommonIconBase.WeaponEquipType.UnEquip, bShowRedDot: true, bFavoriteSet: pins);
    }
}
