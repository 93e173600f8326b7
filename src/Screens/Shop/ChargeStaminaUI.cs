using Varno.Game.Events;
using Varno.Game.Guild;
using Varno.Game.Shop;
using Varno.Game.Stages;

namespace Varno.Screens.Shop;

/// <summary>Sells refills and extra tries for crystals, dearer with each purchase of a day; and, for other screens, more room.</summary>
public class ChargeStaminaUI : VarnoUIBase, IRefillScreen
{
    private const int NoLimit = int.MaxValue;
    private const float TipTime = 1;

    [Bound] protected Text textTitle = null!;
    [Bound] protected Text textRemainCount = null!;
    [Bound] protected Text textOwnedCount = null!;
    [Bound] protected PricedIcon jewelItemIcon = null!;
    [Bound] protected PricedIcon staminaItemIcon = null!;
    [Bound] protected Button btnBuy = null!;

    private ChargeType selectedType;
    private Callback? callback;
    private int storedStageID, storedCostItemID, storedCost, storedRewardAmount;
    private bool popupGotoDialogWhenClickBuy, _isBuying, _hasBought;

    /// <summary>Enter buys once, and then closes: nobody pays again for striking it twice.</summary>
    public override bool HasDone => _hasBought;
    public override bool IsSerious => true;

    protected override void OnEnabled()
    {
        this.Hear(CrusadeSystem.Instance.OnAddChallengeCountEvent, ShowCrusade);
        // Each day begins with the first price.
        this.Hear(EventManager.ID.CHANGE_DAY, OnReturned);
    }

    private void ShowCrusade(NetChargeInfo? charge) => ShowNext();

    /// <summary>The next one costs more: whoever clicks on and on hasn't seen that.</summary>
    private void ShowNext()
    {
        _hasBought = true;
        UIManager.Instance.CoverPress();
        Setup(selectedType, 0);
    }

    /// <summary>In the shop above it crystals come and go.</summary>
    protected override void OnReturned()
    {
        if (callback is null) Setup(selectedType, storedStageID);
        else Weigh();
    }

    private void Reset()
    {
        _isBuying = popupGotoDialogWhenClickBuy = false;
        btnBuy.Interactable = true;
        storedStageID = storedCostItemID = storedCost = storedRewardAmount = 0;
    }

    /// <summary>Offers the next purchase at the price of the tables.</summary>
    public void Setup(ChargeType type, int stageID)
    {
        Reset();
        (selectedType, storedStageID, storedCostItemID) = (type, stageID, VarnoConst.ITEMID_FREE_JEWEL);
        int used = GetUsedCount(type, stageID), owned = Player.GetTotalJewel(), allowed = GetTotalValidCount(type);
        // After the day's last purchase that one stays on show: nothing for nothing would look like a gift.
        CalculateNextBuyStep(Math.Min(used, allowed - 1), type, out storedCost, out storedRewardAmount);
        popupGotoDialogWhenClickBuy = owned < storedCost;
        (int item, int held, int limit, string title) = type switch
        {
            ChargeType.ActionPoint => (VarnoConst.ITEMID_AP, Player.GetStamina(), NoLimit, "CHARGE_STAMINA_TITLE"),
            ChargeType.Gold => (VarnoConst.ITEMID_MONEY, Player.GetCoppers(), Tables.GetItemMax(VarnoConst.ITEMID_MONEY), "CHARGE_MONEY_TITLE"),
            ChargeType.EventActionPoint => (VarnoConst.ITEMID_EVENTAP, Player.GetEventStamina(), NoLimit, "CHARGE_EVENTAP_TITLE"),
            ChargeType.BossChallenge or ChargeType.RaidBossChallenge or ChargeType.CrusadeChallenge => (VarnoConst.ITEMID_CHALLENGE_COUNT, 0, NoLimit, "CHARGE_CHALLENGE_TITLE"),
            _ => (0, 0, 0, ""),
        };
        textTitle.Value = Texts.GetStr(title);
        jewelItemIcon.Show(storedCostItemID, storedCost);
        staminaItemIcon.Show(item, storedRewardAmount);
        textRemainCount.Value = Texts.GetStr("CHARGE_STAMINA_DESC", allowed - used, allowed);
        textOwnedCount.Value = Texts.GetStr("CHARGE_ITEM_DESC", Tables.GetItemName(storedCostItemID), owned.Grouped());
        if (allowed - used < 1 || (long)held + storedRewardAmount > limit) btnBuy.Interactable = false;
    }

    /// <summary>Offers what the caller says, and calls back once it is bought.</summary>
    public void CustomSetup(ChargeType type, int costAmount, int rewardAmount, int costItemID, int rewardItemID, string title, string desc, string desc1, Callback? cb)
    {
        Reset();
        (selectedType, storedCostItemID, storedCost, callback) = (type, costItemID, costAmount, cb);
        (textTitle.Value, textRemainCount.Value, textOwnedCount.Value) = (title, desc, desc1);
        jewelItemIcon.Show(costItemID, costAmount);
        staminaItemIcon.Show(rewardItemID, rewardAmount);
        Weigh();
    }

    /// <summary>Whether the player can pay what a caller asks for. Who lacks crystals is led to where they come from.</summary>
    private void Weigh()
    {
        bool isShort = (storedCostItemID == VarnoConst.ITEMID_FREE_JEWEL ? Player.GetTotalJewel() : Player.GetItemValue(storedCostItemID)) < storedCost;
        popupGotoDialogWhenClickBuy = isShort && IsCrystal(storedCostItemID);
        btnBuy.Interactable = !isShort || popupGotoDialogWhenClickBuy;
    }

    private static bool IsCrystal(int item) => item == VarnoConst.ITEMID_FREE_JEWEL || item == VarnoConst.ITEMID_JEWEL;

    /// <summary>How often the player has bought this today.</summary>
    public int GetUsedCount(ChargeType type, int stageID)
    {
        if (type == ChargeType.BossChallenge) return StageHelper.Instance.GetExtraResetCount(stageID);
        return Net.dicCharge.GetValueOrDefault((int)type)?.netChargeInfo is { } bought && !VarnoGameManager.Instance.IsPassedResetDate(bought.LastChargeTime, ResetRule.DailyReset) ? bought.Count : 0;
    }

    public static int GetTotalValidCount(ChargeType type) => Refills.Allowed(Data.BUYSTEP_TABLE_DICT.GetValueOrDefault((int)type));

    public static void CalculateNextBuyStep(int currentCount, ChargeType type, out int cost, out int reward) =>
        (cost, reward) = Refills.Next(Data.BUYSTEP_TABLE_DICT.GetValueOrDefault((int)ChargeTypeToBuyStepType(type)), currentCount);

    /// <summary>What has no prices of its own goes by those of energy.</summary>
    public static BuyStepType ChargeTypeToBuyStepType(ChargeType type) =>
        type is > ChargeType.ActionPoint and <= ChargeType.CrusadeChallenge ? (BuyStepType)type : BuyStepType.BuyActionPoint;

    public void OnClickBuy()
    {
        if (IsLock || _isBuying) return;
        if (popupGotoDialogWhenClickBuy)
        {
            OnClickCloseBtn();
            ShopLink.ShowCrystals(storedCost);
            return;
        }
        switch (selectedType)
        {
            case ChargeType.ActionPoint when Player.GetStamina() + storedRewardAmount > VarnoConst.MAX_AP: VarnoGameManager.ShowTipDialogByKey("APMAX_MESSAGE", TipTime); break;
            case ChargeType.EventActionPoint when Player.GetEventStamina() + storedRewardAmount > VarnoConst.EP_MAX: VarnoGameManager.ShowTipDialogByKey("EPMAX_MESSAGE", TipTime); break;
            case ChargeType.ActionPoint or ChargeType.Gold or ChargeType.EventActionPoint:
                _isBuying = true;
                Net.Send(new ChargeEnergyReq { ChargeType = (sbyte)selectedType }, _ => Charged(), completed: _ => _isBuying = false);
                break;
            case ChargeType.BossChallenge:
                Net.Send(new StageLimitResetReq { StageID = storedStageID }, _ =>
                {
                    GenericEventManager.Instance.NotifyEvent(EventManager.ID.CHARGE_STAMINA);
                    CloseSE = SystemSE.STORE;
                    OnClickCloseBtn();
                });
                break;
            // Nobody pays for a try to which he couldn't send anybody.
            case ChargeType.RaidBossChallenge when UI.Find(EventScreens.WalkingHill) is { CanUseMoreTries: false }:
            case ChargeType.CrusadeChallenge when CrusadeSystem.Instance is { CanUseMoreTries: false } siege && siege.CheckInEventTime():
                VarnoGameManager.ShowTipDialogByKey("RAID_ALL_TIRED");
                break;
            case ChargeType.RaidBossChallenge:
                PlayUISE(SystemSE.OK);
                Net.Send(new RaidBossLimitResetReq(), res =>
                {
                    UI.Find(EventScreens.WalkingHill)?.UpdateRBPlayerInfo(res.RBPlayerInfo);
                    PlayUISE(SystemSE.STORE);
                    ShowNext();
                });
                break;
            case ChargeType.CrusadeChallenge:
                if (!CrusadeSystem.Instance.CheckInEventTime()) CommonUIHelper.ShowCommonTipUI("CANNOT_BUY_CHALLENGE_COUNT");
                else
                {
                    PlayUISE(SystemSE.STORE);
                    CrusadeSystem.Instance.AddChallengeCount();
                }
                break;
            case ChargeType.ResearchSlot: Net.Send(new UnlockResearchSlotReq { Slot = Net.researchInfo.dicResearch.Count + 1 }, Widened); break;
            case ChargeType.CardStorageSlot: Net.Send(new ExpandCardStorageReq { Amount = 1 }, Widened); break;
            case ChargeType.CardDeploySlot: Net.Send(new ExpandCardDeploySlotReq { Amount = 1 }, Widened); break;
        }
    }

    private void Charged()
    {
        if (!Exists(this)) return;
        ShowNext();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CHARGE_STAMINA);
        PlayUISE(SystemSE.STORE);
    }

    private void Widened(VarnoGameResponse _)
    {
        callback.CheckTargetToInvoke();
        OnClickCloseBtn();
    }
}

/// <summary>An item and how many of it. What the top bar shows has the same sign here.</summary>
public sealed class PricedIcon : Component
{
    [Bound] private Image imgIcon = null!;
    [Bound] private Text textAmount = null!;

    public void Show(int itemId, int amount)
    {
        textAmount.Value = amount.Grouped();
        if (!Tables.GetItem(itemId, out ITEM_TABLE? item)) return;
        (string icon, string color) = itemId switch
        {
            _ when itemId == VarnoConst.ITEMID_AP || itemId == VarnoConst.ITEMID_EVENTAP => ("energy", "celadon"),
            _ when itemId == VarnoConst.ITEMID_MONEY => ("credits", "copper"),
            _ when itemId == VarnoConst.ITEMID_FREE_JEWEL || itemId == VarnoConst.ITEMID_JEWEL => ("crystal", "glaze"),
            _ => ("time", "dust"),
        };
        (imgIcon.Sprite, imgIcon.Color) = (Theme.Picture("icons/" + icon), Theme.Color(color));
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(AssetBundleScriptableObject.Instance.GetIconItem(item.s_ICON), item.s_ICON, own =>
        {
            if (own is not null && Exists(this)) (imgIcon.Sprite, imgIcon.Color) = (own, Color.White);
        });
    }
}
