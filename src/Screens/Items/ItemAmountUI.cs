using Varno.Game.Events;

namespace Varno.Screens.Items;

/// <summary>Asks how many of an item the player wants to part with.</summary>
public abstract class ItemAmountUI : ItemInfoBase
{
    [Bound] private AmountChooser chooser = null!;
    [Bound] private Button btnConfirm = null!;

    protected int Amount => chooser.Amount;

    public override void Setup(ITEM_TABLE item, NetItemInfo? netItem, int requestCount)
    {
        base.Setup(item, netItem, requestCount);
        Begin();
    }

    /// <summary>The most at a time.</summary>
    protected abstract int Most(int held);
    /// <summary>What is chosen at first.</summary>
    protected abstract int First(int most);

    protected virtual void ShowAmount() => btnConfirm.Interactable = Amount > 0;

    private void Begin()
    {
        int held = Player.GetItemValue(item!.n_ID), most = Most(held);
        itemIcon.SetAmount(held);
        chooser.Setup(0, most, First(most), _ => ShowAmount());
    }

    /// <summary>Shows what came of it. The window stays as long as there is something left.</summary>
    protected void Finish(NetRewardsEntity? rewards)
    {
        if (Exists(this))
        {
            if (Player.GetItemValue(item!.n_ID) > 0) Begin();
            else OnClickCloseBtn();
        }
        RewardScreens.Show(rewards?.RewardList);
    }
}

/// <summary>Sells some of an item.</summary>
public sealed class ItemSellUI : ItemAmountUI
{
    public static readonly ScreenId<ItemSellUI> Id = new("UI_ItemSell");

    [Bound] private ItemIconWithAmount iconBase = null!;
    [Bound] private Text textSellValue = null!;

    protected override int Most(int held) => held;
    protected override int First(int most) => 0;

    public override void Setup(ITEM_TABLE item, NetItemInfo? netItem, int requestCount)
    {
        base.Setup(item, netItem, requestCount);
        if (Tables.GetItem(item.n_SELL_ID, out ITEM_TABLE? price))
            iconBase.ShowItem(price, _ => UI.Open(ItemScreens.Info, info => info.Setup(price, null, 0)));
    }

    protected override void ShowAmount()
    {
        base.ShowAmount();
        textSellValue.Value = "×" + ((long)Amount * item!.n_SELL_COUNT).Grouped();
    }

    public void OnClickSold()
    {
        if (Amount < 1) return;
        PlayUISE(SystemSE.STORE_COINS);
        Net.Send(new ItemSellReq { ItemID = item!.n_ID, Amount = Amount }, answer => Finish(answer.RewardEntities));
    }
}

/// <summary>Opens some parcels.</summary>
public sealed class ItemUseUI : ItemAmountUI
{
    public static readonly ScreenId<ItemUseUI> Id = new("UI_ItemUse");

    /// <summary>As many as there is room for the energy in them. Where not even one fits, its opening is refused.</summary>
    protected override int Most(int held)
    {
        int most = Math.Min(held, VarnoConst.ITEM_USE_LIMIT);
        while (most > 1 && Refusal(most) is not null) most--;
        return most;
    }

    protected override int First(int most) => most;

    public void OnClickUse()
    {
        if (Amount < 1) return;
        PlayUISE(SystemSE.AGREE);
        if (Refusal(Amount) is { } why) VarnoGameManager.ShowTipDialogByKey(why);
        else Net.Send(new ItemUseReq { ItemID = item!.n_ID, Amount = Amount, ChosenGachaID = (int)item.f_VALUE_X }, answer =>
        {
            // What was in the last one is heard instead.
            if (Player.GetItemValue(item!.n_ID) == 0) CloseSE = SystemSE.NONE;
            Finish(answer.RewardEntities);
        });
    }

    /// <summary>The text that tells why so many stay closed; null if they open.</summary>
    private string? Refusal(int amount)
    {
        return IsTooMuch(VarnoConst.ITEMID_AP, Player.GetStamina(), VarnoConst.MAX_AP) ? "APMAX_MESSAGE"
            : IsTooMuch(VarnoConst.ITEMID_EVENTAP, Player.GetEventStamina(), VarnoConst.EP_MAX) ? "EPMAX_MESSAGE" : null;

        bool IsTooMuch(int energy, int held, int limit) => Parcels.Overflow(ExtendDataHelper.Instance.GACHA_TABLE_DICT.Values, item!, energy, amount, held, limit);
    }
}
