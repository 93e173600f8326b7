/*
 * Lists the titles of the customize table by the player's saved filter and order, and lets one be
 * tried on or worn. Open reads the choice through Order and rebuilds Shown, which the cells then
 * read by index, so Shown must be set before the list is renewed. OnClickSortBtn and Turn lead
 * back to Open through Reorder. Describe and Wear work on the selected id, and when the page is
 * removed the owned titles are saved as seen.
 */
using Varno.Game.Weapons;

namespace Varno.Screens.Profile;

/// <summary>All titles, in the order and of the kind that the player wants; those that the player lacks are blank.</summary>
public sealed class SignPage : LooksPage, ISortedPage
{
    private const int Title = 1, ByRarity = 1, ById = 4, Owned = 1, Missing = 2;

    private static readonly ScreenId<ListSortUI> Window = new("UI_SignSort");
    /// <summary>The window knows two orders side by side; the save leaves a gap between them.</summary>
    private static readonly ListOrder Order = new(Window, ["SORT_RARITY", "SORT_SIGNS_NEWEST"],
        () => new(0, Gear.nSignSortKey == ByRarity ? 1 : 2, Gear.nSignGetKey, Gear.SignSortDescend),
        now => (Gear.nSignSortKey, Gear.nSignGetKey, Gear.SignSortDescend) = (now.Key == 1 ? ByRarity : ById, now.Owned, now.Descend));

    [Bound] private LoopScroll m_ScrollRect = null!;
    [Bound] private SignCell signCell = null!;
    [Bound] private CollectionTools tools = null!;
    [Bound] private SceneObject emptyNote = null!;

    public CUSTOMIZE_TABLE[] Shown { get; private set; } = [];

    private static EquipHelper Gear => EquipHelper.Instance;
    private static IEnumerable<CUSTOMIZE_TABLE> All => Data.CUSTOMIZE_TABLE_DICT.Values.Where(row => row.n_TYPE == Title);

    public override int Worn => Net.playerInfo.netPlayerInfo?.TitleID ?? 0;
    /// <summary>
    /// A title counts as owned when the item in its n_GET_VALUE1 is among the player's items; the
    /// row's own id is not looked up there. An id without a row is not owned.
    /// </summary>
    public override bool IsOwned(int id) => Data.CUSTOMIZE_TABLE_DICT.TryGetValue(id, out CUSTOMIZE_TABLE? row) && Net.dicItem.ContainsKey(row.n_GET_VALUE1);

    internal override void Open()
    {
        ListChoice now = Order.Choice;
        IEnumerable<CUSTOMIZE_TABLE> wanted = All.Where(row => now.Owned switch { Owned => IsOwned(row.n_ID), Missing => !IsOwned(row.n_ID), _ => true });
        // Key is 1 for rarity and 2 otherwise; in the second case each row gets the same 0, so the
        // id alone decides. Reversing afterwards turns ties too: ids 1, 2, 3 with rarities 3, 5, 5
        // stand as 1, 2, 3 and then as 3, 2, 1.
        Shown = [.. wanted.OrderBy(row => now.Key == ByRarity ? row.n_RARITY : 0).ThenBy(row => row.n_ID)];
        if (now.Descend) Array.Reverse(Shown);
        tools.Show($"{All.Count(row => IsOwned(row.n_ID))}/{All.Count()}", Order.Name, now.Descend);
        emptyNote.IsOn = Shown.Length == 0;
        m_ScrollRect.Renew(signCell.SceneObject, Shown.Length);
    }

    public void OnClickSortBtn() => Order.Ask(Reorder);

    public void Turn()
    {
        VarnoUIBase.PlayUISE(SystemSE.TURN);
        Order.Descend = !Order.Descend;
        Reorder();
    }

    private void Reorder()
    {
        Open();
        m_ScrollRect.Refill();
    }

    protected override void TryOn(int id) => Screen.sign.Setup(id, false, false);

    internal override (string Name, string How) Describe()
    {
        if (!Data.CUSTOMIZE_TABLE_DICT.TryGetValue(Selected, out CUSTOMIZE_TABLE? row) || !Tables.GetItem(row.n_GET_VALUE1, out ITEM_TABLE? item)) return ("", "");
        return (IsOwned(Selected) ? Tables.GetItemName(item.n_ID) : "", VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.ITEMTEXT_TABLE_DICT, item.w_TIP));
    }

    internal override void Wear(Action done) => Net.Send(new SetTitleReq { TitleItemID = Selected }, _ => done());

    /// <summary>What was seen here is no longer new.</summary>
    protected override void OnRemoved()
    {
        if (Shown.Length == 0) return;
        // Taken from All and not from Shown, so owned titles that the filter hides are recorded as
        // well.
        Save.HashSignShowNewHint = [.. All.Select(row => row.n_ID).Where(IsOwned)];
        VarnoPlayerLocalData.Instance.Save();
    }
}

/// <summary>One title.</summary>
public sealed class SignCell : ScrollIndexCallback
{
    [Bound] private CommonSignBase sign = null!;
    [Bound] private SceneObject locked = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<SignPage>() is not { } page || page.Shown.ElementAtOrDefault(idx) is not { } row) return;
        sign.Setup(row.n_ID, true, true);
        locked.IsOn = !page.IsOwned(row.n_ID);
    }

    public void OnClick() => sign.OnClick();
}
