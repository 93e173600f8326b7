using Varno.Game.Events;
using Varno.Game.Heroes;
using Varno.Game.Missions;
using Varno.Screens.Cards;
using Varno.Screens.Recruiting;
using Varno.Screens.Rewards;

namespace Varno.Screens.Shop;

/// <summary>Buys something: as many as are left and as the player can pay for. Tells what is inside and how many the player has.</summary>
public sealed class ShopBuyUI : VarnoUIBase
{
    public static readonly ScreenId<ShopBuyUI> Id = new("UI_ShopBuy");
    private const int Service = 6;
    /// <summary>So long the coins are heard before the goods come.</summary>
    private const float Counted = 0.3f;

    /// <summary>What the window measures when it also tells of a star or shows what is inside, and when it doesn't. Where only one is left there is nothing to choose.</summary>
    private const float FullHeight = 760, SmallHeight = 660, ChooserHeight = 124;

    [Bound] private RectTransform container = null!;
    [Bound] private CommonIconBase icon = null!;
    [Bound] private ItemIconWithAmount[] contents = [];
    [Bound] private SceneObject[] places = [];
    [Bound] private SceneObject nextStar = null!, starMark = null!, lockMark = null!;
    [Bound] private Gauge barStar = null!;
    [Bound] private Text textName = null!, textTip = null!, textOwned = null!, textStar = null!, textAllStars = null!;
    [Bound] private Image coin = null!, service = null!;
    [Bound] private PriceTag cost = null!;
    [Bound] private AmountChooser amount = null!;
    [Bound] private Button buyBtn = null!;

    /// <summary>Tells what comes every day.</summary>
    [Bound] private Text[] tags = [];

    private SHOP_TABLE _row = null!;
    private int _left;
    private bool _hasBought;

    /// <summary>Enter buys once, and then closes: nobody pays again for striking it twice.</summary>
    public override bool HasDone => _hasBought;
    /// <summary>Coppers come back sooner than crystals or Gold Leaf.</summary>
    public override bool IsSerious => _row is not null && _row.n_COIN_ID != VarnoConst.ITEMID_MONEY;

    public void Setup(SHOP_TABLE row)
    {
        _row = row;
        ITEM_TABLE? item = row.n_PRODUCT_TYPE != Service && Tables.GetItem(row.n_PRODUCT_ID, out ITEM_TABLE? found) ? found : null;
        textName.Value = ShopItemUnit.Name(row);
        textTip.Value = !Tables.IsNullOrEmpty(row.w_PRODUCT_TIP) ? Texts.GetStr(row.w_PRODUCT_TIP) : item is null ? "" : VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.ITEMTEXT_TABLE_DICT, item.w_TIP);
        int card = item is null ? 0 : Tables.GetCard(item)?.n_ID ?? 0;
        textOwned.Value = item is null ? Lasts(row) : card != 0 ? Owned(Net.dicCard.Values.Count(own => own.netCardInfo?.CardID == card))
            : row.n_AUTO_OPEN != 0 ? "" : Owned(Player.GetItemValue(item.n_ID));
        ShopItemUnit.ShowService(service, row);
        if (item is null) icon.Clear();
        else CommonUIHelper.SetCommonIcon(icon, item.n_ID, Math.Max(1, row.n_PRODUCT_MOUNT), card == 0 ? ItemDetails.Show : _ => UI.Open(CardInfoUI.Id, page => page.SetupRow(card)));
        ShopItemUnit.ShowCoin(coin, row.n_COIN_ID);
        (NetRewardInfo Reward, bool IsDaily)[] inside = item is null ? Paid(row.n_PRODUCT_ID)
            : row.n_AUTO_OPEN == 0 || card != 0 ? [] : [.. ExtendDataHelper.Instance.GetListGachaByGroup((int)item.f_VALUE_X).Select(prize => (prize.Reward(), false))];
        for (int i = 0; i < places.Length; i++)
        {
            places[i].IsOn = i < inside.Length;
            if (!places[i].IsOn) continue;
            contents[i].ShowReward(inside[i].Reward);
            tags[i].Value = inside[i].IsDaily ? Texts.GetStr("REWARD_TAG_1") : "";
        }
        ShowNextStar(item);
        _left = row.n_LIMIT == 0 ? VarnoConst.SHOP_MAX_BUY : Math.Min(VarnoConst.SHOP_MAX_BUY, row.n_LIMIT - ShopTopUI.Bought(row));
        int paid = (int)Math.Min(_left, Player.GetSpendableValue(row.n_COIN_ID) / Math.Max(1, row.n_COIN_MOUNT));
        amount.SceneObject.IsOn = _left > 1;
        container.SizeDelta = container.SizeDelta with { Y = (inside.Length > 0 || nextStar.IsOn ? FullHeight : SmallHeight) - (_left > 1 ? 0 : ChooserHeight) };
        amount.Setup(1, Math.Max(1, paid), Math.Clamp(Missing(), 1, Math.Max(1, paid)), Show);
    }

    /// <summary>What ends with the month may have a few hours left, also when the calendar has begun another one. Nobody pays without knowing that.</summary>
    private static string Lasts(SHOP_TABLE row) => ShopItemUnit.Running(row) is { Length: > 0 } runs ? runs
        : MissionHelper.Instance.IsMonthlyActivityRow(row) ? VarnoGameUtility.GetRemainTimeText(VarnoGameManager.Instance.GetNextMonth()) : "";

    private static string Owned(int count) => Texts.GetStr("SHOP_OWNED", count.Grouped());

    /// <summary>How often it must be bought until the player has what he came for.</summary>
    private int Missing() => Sought(_row) is { } target ? (target.Missing + _row.n_PRODUCT_MOUNT - 1) / Math.Max(1, _row.n_PRODUCT_MOUNT) : 0;

    /// <summary>What the player lacked when he was led to the shop, if this is it.</summary>
    internal static WantedItem? Sought(SHOP_TABLE row) =>
        UI.Find(ItemScreens.Sources)?.Target is { } target && target.ItemId == row.n_PRODUCT_ID && row.n_PRODUCT_TYPE != Service ? target : null;

    protected override void OnEnabled()
    {
        RefreshWhenItemsChange();
        this.Hear(EventManager.ID.CHANGE_DAY, OnReturned);
    }

    protected override void OnReturned() => Setup(_row);

    /// <summary>What a service pays, at once or every day. Those of its group are sold together.</summary>
    private static (NetRewardInfo Reward, bool IsDaily)[] Paid(int service) => Data.SERVICE_TABLE_DICT.TryGetValue(service, out SERVICE_TABLE? bought)
        ? [.. Tables.GetServiceListByGroup(bought.n_GROUP).Where(s => s.n_TYPE is (int)ServiceType.InstantReward or (int)ServiceType.DailyReward && s.n_TYPE_1 == (int)RewardType.Item)
            .Select(s => (new NetRewardInfo { RewardType = (sbyte)RewardType.Item, RewardID = s.n_TYPE_2, Amount = s.n_TYPE_3 }, s.n_TYPE == (int)ServiceType.DailyReward))]
        : [];

    /// <summary>What belongs to a hero or a weapon tells how far its next star is, and its last one; before that, how many it takes to have the hero or weapon at all.</summary>
    private void ShowNextStar(ITEM_TABLE? item)
    {
        StarHelper stars = StarHelper.Instance;
        StarHelper.UnlockData belongs = default;
        nextStar.IsOn = item is not null && stars.GetUnlockDataByItem(item, out belongs);
        if (!nextStar.IsOn) return;
        int held = Player.GetItemValue(item!.n_ID), needed = belongs.Count;
        bool isOwn = stars.IsForOwn(item), grows = !isOwn || stars.GetUpgradeCostMaterialAmount(belongs.Id, belongs.StarType, StarHelper.CostSearchType.NextLevel, out needed);
        (starMark.IsOn, lockMark.IsOn) = (isOwn, !isOwn);
        barStar.Amount = grows ? Math.Min(1, (float)held / needed) : 1;
        textStar.Value = grows ? $"{held.Grouped()}/{needed.Grouped()}" : held.Grouped();
        textAllStars.Value = !grows ? "★★★★★" : stars.GetUpgradeCostMaterialAmount(belongs.Id, belongs.StarType, StarHelper.CostSearchType.MaxLevel, out int all) ? $"★★★★★ {held.Grouped()}/{all.Grouped()}" : "";
    }

    private void Show(int count) => buyBtn.Interactable = cost.Show(_row.n_COIN_ID, (long)_row.n_COIN_MOUNT * count) && _left > 0;

    public void OnClickBuy()
    {
        if (IsLock) return;
        if (ExtendDataHelper.TellIfOver(_row.s_BEGIN_TIME, _row.s_END_TIME))
        {
            OnClickCloseBtn();
            return;
        }
        Net.Send(new PurchaseItemReq { ShopItemID = _row.n_ID, Count = (short)amount.Amount }, answer =>
        {
            _hasBought = true;
            PlayUISE(_row.n_COIN_ID == VarnoConst.ITEMID_FREE_JEWEL || _row.n_COIN_ID == VarnoConst.ITEMID_JEWEL ? SystemSE.STORE : SystemSE.STORE_COINS);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SHOP);
            // As long as there are more, and coins for another one, the player may want them.
            if (Exists(this) && (_row.n_LIMIT == 0 || ShopTopUI.Bought(_row) < _row.n_LIMIT) && Player.GetSpendableValue(_row.n_COIN_ID) >= _row.n_COIN_MOUNT) Setup(_row);
            else if (Exists(this)) OnClickCloseBtn();
            RewardScreens.Show(answer.RewardEntities?.RewardList, Counted);
        });
    }
}
