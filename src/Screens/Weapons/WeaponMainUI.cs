/*
 * Lists the weapons in the player's saved order and opens, pins or draws each one. The order and
 * filters live in EquipHelper, and Saved only reads and writes them there, so they outlast the
 * screen. During a tutorial Setup replaces the choice before the base builds the list, and
 * OnRemoved puts it back. WeaponIcons draws the icons here and for the neighbours on the weapon's
 * own screen.
 */
using Varno.Game.Tutorial;
using Varno.Game.Weapons;

namespace Varno.Screens.Weapons;

/// <summary>All weapons.</summary>
public sealed class WeaponMainUI : CollectionUI
{
    private static readonly ScreenId<ListSortUI> Window = new("UI_WeaponSort");
    /// <summary>
    /// The two lambdas must name the same four settings in the same order, since the choice is read
    /// and written back as one tuple.
    /// </summary>
    private static readonly ListOrder Saved = new(Window, ["SORT_RARITY", "SORT_STAR", "SORT_LEVEL", "SORT_PRACTICE", "SORT_FAVORITE"],
        () => new(Gear.nWeaponSortType, Gear.nWeaponSortKey, Gear.nWeaponGetKey, Gear.WeaponSortDescend),
        now => (Gear.nWeaponSortType, Gear.nWeaponSortKey, Gear.nWeaponGetKey, Gear.WeaponSortDescend) = now, () => EquipHelper.WeaponKinds);

    /// <summary>
    /// Null unless this screen was set up during a tutorial, which tells OnRemoved whether there is
    /// anything to restore.
    /// </summary>
    private ListChoice? _beforeLesson;

    private static EquipHelper Gear => EquipHelper.Instance;

    protected override IListOrder Order => Saved;

    public override void Setup()
    {
        // A lesson needs its weapon in sight; afterwards the player's own choice comes back.
        if (TutorialUI.IsTutorialing())
        {
            _beforeLesson = Saved.Choice;
            Saved.Choice = Saved.Choice with
            {
                Kinds = (int)WeaponType.All, Key = (int)EquipHelper.WEAPON_SORT_KEY.WEAPON_SORT_RARITY, Owned = (int)EquipHelper.WEAPON_GET_TYPE.WEAPON_GETED,
            };
        }
        base.Setup();
    }

    protected override void OnRemoved()
    {
        // The direction is taken from the present state, so a change of it made during the lesson
        // stays while kinds, key and filter go back.
        if (_beforeLesson is { } before) Saved.Choice = before with { Descend = Saved.Descend };
        base.OnRemoved();
    }

    protected override IReadOnlyList<int> Sort() => Gear.SortWeaponList();
    protected override bool IsOwned(int id) => Net.dicWeapon.ContainsKey(id);
    protected override void Show(CommonIconBase icon, int id, CallbackIdx choose) => WeaponIcons.Show(icon, id, choose, IsPinning);
    protected override void Open(int id) => UI.Open(WeaponScreens.Weapon, page => page.Setup(id, WeaponPage.About));
    protected override void Pin(int id, Callback done) => Net.Send(new FavoriteWeaponReq { WeaponID = id }, _ => done());
}

/// <summary>Weapons on the shared icon, with the hand that holds them.</summary>
internal static class WeaponIcons
{
    /// <summary>Stands for whichever weapon the player lacks.</summary>
    private static readonly NetWeaponInfo Lacking = new();

    /// <param name="marks">Whether it tells that the weapon could be made better.</param>
    public static void Show(CommonIconBase icon, int id, CallbackIdx? clicked, bool pins = false, bool marks = true)
    {
        NetPlayerInfo? player = Net.playerInfo.netPlayerInfo;
        NetWeaponInfo? own = Net.dicWeapon.GetValueOrDefault(id)?.netInfo;
        // One record serves all missing weapons, so its id is that of the latest call and must be
        // set before the icon gets it.
        Lacking.WeaponID = id;
        icon.Setup(id, AssetBundleScriptableObject.Instance.m_iconWeapon, Data.WEAPON_TABLE_DICT[id].s_ICON, clicked, own is not null);
        // The main hand is checked before the second. Without a player record neither comparison
        // holds, and the weapon shows as not equipped.
        icon.SetOtherInfo(own ?? Lacking, id == player?.MainWeaponID ? CommonIconBase.WeaponEquipType.Main
            : id == player?.SubWeaponID ? CommonIconBase.WeaponEquipType.Sub : CommonIconBase.WeaponEquipType.UnEquip, bShowRedDot: marks, bFavoriteSet: pins);
    }
}
