using Varno.Game.Events;
using Varno.Game.Shop;

namespace Varno.Screens.Recruiting;

/// <summary>Asks before an opening or a turn: what it costs, what stays, and what comes with it.</summary>
public sealed class GachaConfirmUI : VarnoUIBase
{
    public static readonly ScreenId<GachaConfirmUI> Id = new("UI_GachaConfirm");
    private const int PrizeDraw = 2, InScene = 1, OnWheel = 2;

    [Bound] private Text textTitle = null!, textMsg = null!, textTip = null!, textCostBefore = null!, textCostAfter = null!, textEx = null!;
    [Bound] private SceneObject groupCost = null!, groupEx = null!;
    [Bound] private Image imgCost = null!, imgEx = null!;
    [Bound] private Button gachaBtn = null!;

    private GACHALIST_TABLE gachalistTable = new();

    private bool IsFree => gachalistTable.n_COIN_MOUNT < 1;
    private int Held => gachalistTable.n_COIN_ID == VarnoConst.ITEMID_FREE_JEWEL ? Player.GetTotalJewel() : Player.GetItemValue(gachalistTable.n_COIN_ID);
    private bool CanGacha => IsFree || Held >= gachalistTable.n_COIN_MOUNT;

    public override bool IsSerious => true;

    protected override void OnEnabled() => this.Hear(EventManager.ID.CHARGE_STAMINA, RefreshUI);

    /// <summary>Asks, unless the player has too little of what it costs: then he hears at once how much is missing, and where it is found.</summary>
    public static void Ask(GACHALIST_TABLE row)
    {
        if (IsCrystal(row.n_COIN_ID) && row.n_COIN_MOUNT > Player.GetTotalJewel()) ShopLink.ShowCrystals(row.n_COIN_MOUNT);
        else if (!IsCrystal(row.n_COIN_ID) && row.n_COIN_MOUNT > Player.GetItemValue(row.n_COIN_ID) && Tables.GetItem(row.n_COIN_ID, out ITEM_TABLE? coin))
            UI.Open(ItemScreens.Sources, sources => sources.Setup(coin, row.n_COIN_MOUNT));
        else UI.Open(Id, ask => ask.Setup(row));
    }

    private static bool IsCrystal(int item) => item == VarnoConst.ITEMID_FREE_JEWEL || item == VarnoConst.ITEMID_JEWEL;

    public void Setup(GACHALIST_TABLE row)
    {
        gachalistTable = row;
        RefreshUI();
    }

    private void RefreshUI()
    {
        GACHALIST_TABLE row = gachalistTable;
        if (row.n_ID == 0) return;
        textTitle.Key = row.w_BUTTON_TEXT;
        textMsg.Value = IsFree ? Texts.GetStr("GACHA_MESSAGE_FREE")
            : Texts.GetStr(row.n_TYPE == PrizeDraw ? "ROULETTE_MESSAGE" : "GACHA_MESSAGE", row.n_COIN_MOUNT, ItemName(row.n_COIN_ID), row.n_GACHACOUNT_1 + row.n_GACHACOUNT_2);
        textTip.Value = row.w_CONFIRM_TIP.IsNullString() ? "" : Texts.GetStr(row.w_CONFIRM_TIP);
        groupCost.IsOn = !IsFree;
        imgCost.ShowItem(row.n_COIN_ID);
        (textCostBefore.Value, textCostAfter.Value) = (Held.Grouped(), (Held - row.n_COIN_MOUNT).Grouped());
        textCostAfter.Color = Theme.Color(CanGacha ? "ink" : "ember");
        groupEx.IsOn = row.n_BONUS != 0 && Tables.GetItem(row.n_BONUS, out _);
        if (groupEx.IsOn) textEx.Value = Texts.GetStr("KILN_BONUS", ItemName(row.n_BONUS), row.n_BONUS_COUNT);
        imgEx.ShowItem(row.n_BONUS);
        // A price in a thing that doesn't exist can't be paid.
        gachaBtn.Interactable = CanGacha || IsCrystal(row.n_COIN_ID);
    }

    private static string ItemName(int item) => new NetRewardInfo { RewardType = (sbyte)RewardType.Item, RewardID = item }.Name();

    public void OnClickGacha()
    {
        if (IsLock) return;
        if (!CanGacha)
        {
            OnClickCloseBtn();
            ShopLink.ShowCrystals(gachalistTable.n_COIN_MOUNT);
            return;
        }
        GACHALIST_TABLE row = gachalistTable;
        OnClickCloseBtn();
        if (!ExtendDataHelper.TellIfOver(row.s_BEGIN_TIME, row.s_END_TIME, ExtendDataHelper.Instance.IsOffered(row))) Net.Send(new GachaReq { GachaEventID = row.n_ID }, answer => Present(row.n_PERFORM, answer));
    }

    private static void Present(int how, GachaRes answer)
    {
        NetRewardsEntity rewards = answer.RewardEntities ?? new();
        if (how == InScene) GachaSceneController.Enter(rewards, isCeiling: false);
        else if (how == OnWheel) GenericEventManager.Instance.NotifyEvent(EventManager.ID.GACHA_PRIZE_START, answer);
        else
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SHOP);
            UI.Open(RewardScreens.Rewards, popup => popup.Setup(rewards, false));
        }
    }
}

internal static class ItemPictures
{
    /// <summary>An item's picture alone.</summary>
    public static void ShowItem(this Image image, int id)
    {
        if (Tables.GetItem(id, out ITEM_TABLE? item)) image.Load(AssetBundleScriptableObject.Instance.GetIconItem(item.s_ICON), item.s_ICON, Color.White);
        else image.Color = Color.Clear;
    }
}
