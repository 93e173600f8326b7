namespace Varno.Screens.Shop;

/// <summary>Buys something: as many as are left and as the player can pay for. Tells what is inside and how many the player has.</summary>
public sealed class ShopBuyUI : VarnoUIBase
{
    public static readonly ScreenId<ShopBuyUI> Id = new("UI_ShopBuy");
    private const int Service = 6;

    [Bound] private CommonIconBase icon = null!;
    [Bound] private CommonIconBase[] contents = [];
    [Bound] private SceneObject[] places = [];
    [Bound] private Text textName = null!, textTip = null!, textOwned = null!, textCost = null!;
    [Bound] private Image coin = null!;
    [Bound] private AmountChooser amount = null!;
    [Bound] private Button buyBtn = null!;

    private SHOP_TABLE _row = null!;

    public void Setup(SHOP_TABLE row)
    {
        _row = row;
        ITEM_TABLE? item = row.n_PRODUCT_TYPE != Service && Tables.GetItem(row.n_PRODUCT_ID, out ITEM_TABLE? found) ? found : null;
        textName.Value = ShopItemUnit.Name(row);
        textTip.Value = !Tables.IsNullOrEmpty(row.w_PRODUCT_TIP) ? Texts.GetStr(row.w_PRODUCT_TIP) : item is null ? "" : VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.ITEMTEXT_TABLE_DICT, item.w_TIP);
        textOwned.Value = item is null || row.n_AUTO_OPEN != 0 ? "" : Texts.GetStr("SHOP_OWNED", Player.GetItemValue(item.n_ID).Grouped());
        if (item is null) icon.Clear();
        else CommonUIHelper.SetCommonIcon(icon, item.n_ID, Math.Max(1, row.n_PRODUCT_MOUNT), ItemDetails.Show);
        ShopItemUnit.ShowCoin(coin, row.n_COIN_ID);
        GACHA_TABLE[] inside = item is null || row.n_AUTO_OPEN == 0 ? [] : [.. Data.GACHA_TABLE_DICT.Values.Where(prize => prize.n_GROUP == (int)item.f_VALUE_X).Take(contents.Length)];
        for (int i = 0; i < places.Length; i++)
        {
            places[i].IsOn = i < inside.Length && inside[i].n_REWARD_TYPE == (int)RewardType.Item;
            if (places[i].IsOn) CommonUIHelper.SetCommonIcon(contents[i], inside[i].n_REWARD_ID, inside[i].n_AMOUNT_MIN, inside[i].n_AMOUNT_MAX, ItemDetails.Show);
        }
        int left = row.n_LIMIT == 0 ? VarnoConst.SHOP_MAX_BUY : Math.Min(VarnoConst.SHOP_MAX_BUY, row.n_LIMIT - ShopTopUI.Bought(row));
        int paid = (int)Math.Min(left, Player.GetSpendableValue(row.n_COIN_ID) / Math.Max(1, row.n_COIN_MOUNT));
        amount.Setup(1, Math.Max(1, paid), 1, Show);
    }

    private void Show(int count)
    {
        long price = (long)_row.n_COIN_MOUNT * count;
        bool pays = price <= Player.GetSpendableValue(_row.n_COIN_ID);
        (textCost.Value, textCost.Color) = (price.Grouped(), pays ? Theme.Color("porcelain") : CommonIconBase.Short);
        buyBtn.Interactable = pays;
    }

    public void OnClickBuy()
    {
        if (IsLock) return;
        Net.Send(new PurchaseItemReq { ShopItemID = _row.n_ID, Count = (short)amount.Amount }, answer =>
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SHOP);
            if (Exists(this)) OnClickCloseBtn();
            if (answer.RewardEntities?.RewardList is { Count: > 0 } rewards) UI.Open(RewardScreens.Rewards, popup => popup.Setup(rewards, 0));
        });
    }
}
