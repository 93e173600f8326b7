namespace Varno.Screens.Items;

/// <summary>A window about one thing: its icon, its name and a word about it.</summary>
public abstract class ItemInfoBase : VarnoUIBase
{
    [Bound] protected ItemIconWithAmount itemIcon = null!;
    [Bound] protected Text textItemName = null!, textItemTip = null!;

    protected ITEM_TABLE? item;
    /// <summary>The player's own record; null when the window only describes the item.</summary>
    protected NetItemInfo? netItem;

    protected bool CanSell => item is not null && item.n_SELL_ID != -1 && netItem is { Stack: > 0 };

    public virtual void Setup(ITEM_TABLE item, NetItemInfo? netItem, int requestCount)
    {
        (this.item, this.netItem) = (item, netItem);
        Describe(item);
        ShowIcon(item);
        if (netItem is { Stack: > 0 } held) itemIcon.SetAmount(held.Stack);
    }

    protected void Describe(ITEM_TABLE item) =>
        (textItemName.Value, textItemTip.Value) = (Tables.GetItemName(item.n_ID), VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.ITEMTEXT_TABLE_DICT, item.w_TIP));

    protected void Describe(Dictionary<string, LOCALIZATION_TABLE> texts, string name, string tip) =>
        (textItemName.Value, textItemTip.Value) = (VarnoGameUtility.GetL10nValue(texts, name), VarnoGameUtility.GetL10nValue(texts, tip));

    protected void ShowIcon(ITEM_TABLE shown) => itemIcon.ShowItem(shown);
}

internal static class ItemIcons
{
    public static void ShowItem(this ItemIconWithAmount icon, ITEM_TABLE item, CallbackIdx? clicked = null)
    {
        icon.Clear();
        icon.Setup(item.n_ID, AssetBundleScriptableObject.Instance.GetIconItem(item.s_ICON), item.s_ICON, clicked);
        icon.SetRare(item.n_RARE);
        icon.SetPiece(item.n_TYPE == (int)ItemType.Shard);
    }

    /// <summary>A card looks like itself; a click tells more of it, but for after a battle, where no page has its place.</summary>
    public static void ShowCard(this ItemIconWithAmount icon, CARD_TABLE card)
    {
        AssetBundleScriptableObject paths = AssetBundleScriptableObject.Instance;
        icon.Clear();
        icon.Setup(card.n_ID, paths.GetIconCard(paths.m_icon_card_s_format, card.n_PATCH), card.s_ICON,
            VarnoSceneManager.Instance.IsBattleScene ? null : id => UI.Open(Cards.CardInfoUI.Id, page => page.SetupRow(id)));
        icon.SetRare(card.n_RARITY);
        icon.SetCardType(card);
    }
}
