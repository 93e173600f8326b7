namespace Varno.Game;

/// <summary>Items, materials and cards, with how many there are.</summary>
public sealed partial class CommonIconBase
{
    public void SetupItem(int itemID, int callbackNum = 0, CallbackIdx? clickCB = null, bool isUnlock = true)
    {
        if (Tables.GetItem(itemID, out ITEM_TABLE? item))
        {
            Setup(callbackNum, Paths.GetIconItem(item.s_ICON), item.s_ICON, clickCB, isUnlock);
            imgFragmentPiece.Show(item.n_TYPE == (int)ItemType.Shard);
            Dress(item.n_RARE, isUnlock, SmallVer);
        }
        else Clear();
        HideItemMarks();
    }

    private void ShowCardColor(CARD_TABLE card)
    {
        imgCardType.Sprite = AssetsBundleManager.Instance.GetAssetSync<Sprite>(Paths.m_texture_ui_common, Tables.GetCardTypeAssetName(card.n_TYPE));
        imgCardType.Show(imgCardType.Sprite is not null);
    }

    /// <summary>A card as an item: its picture, and the colour that it has.</summary>
    public void SetupItemForCard(int itemID, int idx = 0, CallbackIdx? clickCB = null, bool isUnlock = true)
    {
        if (Tables.GetItem(itemID, out ITEM_TABLE? item) && Data.CARD_TABLE_DICT.TryGetValue((int)item.f_VALUE_Y, out CARD_TABLE? card))
        {
            Setup(idx, Paths.GetIconCard(Paths.m_icon_card_s_format, card.n_PATCH), card.s_ICON, clickCB, isUnlock);
            ShowCardColor(card);
            imgFragmentPiece.Show(item.n_TYPE == (int)ItemType.Shard);
            if (SmallVer) Dress(card.n_RARITY, isUnlock, small: true);
        }
        else Clear();
        HideItemMarks();
    }

    public void SetItemWithAmount(int itemID, int amount, CallbackIdx? clickCB = null) => SetItemWithAmount(itemID, amount, amount, clickCB);

    /// <summary>An item and how many of it there are, or how few and how many there may be. A click tells its id.</summary>
    public void SetItemWithAmount(int itemID, int amountMin, int amountMax, CallbackIdx? clickCB = null)
    {
        SetupItem(itemID, itemID, clickCB);
        SetAmountRange(amountMin, amountMax);
    }

    public void SetItemWithAmountForCard(int itemID, int amountMin, int amountMax, CallbackIdx? clickCB = null)
    {
        SetupItemForCard(itemID, itemID, clickCB);
        SetAmountRange(amountMin, amountMax);
    }

    private void HideItemMarks() => ShowHeroMarks(false, 0, false);
}
