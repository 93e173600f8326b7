using Varno.Game.Shop;

namespace Varno.Screens.Cards;

/// <summary>Washes cards: they go back to the first level, and their paint comes back.</summary>
public sealed class CardResetUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_CardReset");

    [Bound] private CardPicker picker = null!;
    [Bound] private CommonIconBase reward = null!;
    [Bound] private PriceTag cost = null!;
    [Bound] private Button ResetBtn = null!;

    private int Cost => picker.Chosen.Count * VarnoConst.CARD_RESET_COST;

    public override void Setup()
    {
        picker.Fill(CardOrder.Own.Where(card => Tables.GetCardRank(card.Exp) > 1), CardOrder.Wash, int.MaxValue, Show);
        Show();
    }

    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned() => Show();

    private void Show()
    {
        long exp = picker.Chosen.Sum(card => (long)card.Exp);
        reward.SceneObject.IsOn = exp > 0;
        if (exp > 0 && Tables.GetItem(VarnoConst.ITEMID_CARD_TAKEOUT, out ITEM_TABLE? item))
            reward.SetItemWithAmount(item.n_ID, (int)Math.Ceiling(exp / Math.Max(1, item.f_VALUE_X)), ItemDetails.Show);
        cost.Show(VarnoConst.ITEMID_FREE_JEWEL, Cost);
        ResetBtn.Interactable = picker.Chosen.Count > 0;
    }

    public void OnClickCardResetBtn()
    {
        if (IsLock) return;
        if (Cost > Player.GetTotalJewel()) ShopLink.ShowCrystals(Cost, closed: Show);
        else CardSellConfirmUI.Ask(picker.Chosen.FindAll(card => card.Protected != 0), "CARD_RESET_WARN2", Texts.GetStr("CARD_RESET_WARN3"), OnCardReset, SystemSE.ERROR);
    }

    private void OnCardReset() => Net.Send(new CardResetReq { CardSeqIDList = [.. picker.Chosen.Select(card => card.CardSeqID)] }, answer =>
    {
        if (Exists(this))
        {
            CloseSE = SystemSE.NONE;
            OnClickCloseBtn();
        }
        RewardScreens.Show(answer.RewardEntities?.RewardList);
    });
}
