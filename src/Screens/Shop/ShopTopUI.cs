using Varno.Game.Events;
using Varno.Game.Heroes;
using Varno.Game.Home;
using Varno.Game.Missions;
using Varno.Game.Shop;
using Varno.Screens.Heroes;

namespace Varno.Screens.Shop;

/// <summary>The shop: pages at the left, sheets above, goods on shelves, and Tiri who knows all prices.</summary>
public sealed class ShopTopUI : VarnoUIBase, IShopScreen
{
    private const int Services = 4, EveryDay = 1, Exchange = 2, OwnShards = 2, OwnParts = 3;
    private const int Song = 36, Hello = 46;
    private static readonly int[] Pages = [1, 2, 3, 5, 6, 7, 8, 9, Services];

    [Bound] private Toggle[] pages = [], sheets = [];
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private ShopItemUnit cell = null!;
    [Bound] private SceneObject emptyNote = null!, purse = null!, purseBtn = null!;
    [Bound] private Image purseCoin = null!;
    [Bound] private Text textPurse = null!;
    [Bound] private StandTalk tiri = null!;

    private List<SHOP_TABLE> _all = [];
    private int _page = 1, _sheet = 1;
    private bool _isReady;

    /// <summary>The page of goods that opens first.</summary>
    public int DefaultSubIdx { get; set; }
    internal SHOP_TABLE[] Shown { get; private set; } = [];

    protected override string Speaker => AudioManager.NAVI_MENU;

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < pages.Length; i++) Listen(pages[i], Pages[i], value => Turn(value, 1));
        for (int i = 0; i < sheets.Length; i++) Listen(sheets[i], i + 1, value => Turn(_page, value));

        void Listen(Toggle toggle, int value, Action<int> chosen) => toggle.Changed.Add(on => { if (on && _isReady) chosen(value); });
    }

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.UPDATE_SHOP, Refresh);
        this.Hear(EventManager.ID.CHANGE_DAY, Refresh);
        this.Hear(EventManager.ID.UPDATE_TOPBAR_DATA, ShowPurse);
    }

    public override void Setup() => Setup(ShopTab.Goods, 1);

    public void Setup(ShopTab tab, int subType)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        PlayOwnMusic(AudioManager.BGM01, Song);
        PlayLine(Hello);
        Net.Send(new RetrieveShopRecordReq(), _ =>
        {
            if (!Exists(this)) return;
            Unpack();
            Turn(tab == ShopTab.Crystals ? Services : DefaultSubIdx > 0 ? DefaultSubIdx : 1, subType);
            _isReady = true;
        });
    }

    /// <summary>What is on sale today.</summary>
    private void Unpack()
    {
        _all = ExtendDataHelper.Instance.GetShopTableByOpening(VarnoGameManager.Instance.ServerUnixTimeNowUTC);
        _all.RemoveAll(row => row.n_COIN_ID == 0);
        for (int i = 0; i < pages.Length; i++) pages[i].SceneObject.IsOn = _all.Exists(row => row.n_MAIN_TYPE == Pages[i]);
    }

    private void Turn(int page, int sheet)
    {
        // What was asked for may have nothing on sale at the moment; and a page may lack the sheet that was open on another one.
        if (!_all.Exists(row => row.n_MAIN_TYPE == page)) page = Array.Find(Pages, other => _all.Exists(row => row.n_MAIN_TYPE == other));
        SHOP_TABLE[] all = [.. _all.Where(row => row.n_MAIN_TYPE == page)];
        if (all.Length > 0 && !all.Any(row => row.n_SUB_TYPE == sheet)) sheet = all.Min(row => row.n_SUB_TYPE);
        // After a purchase the player goes on where he was.
        bool stays = (page, sheet) == (_page, _sheet);
        (_page, _sheet) = (page, sheet);
        if (!_isReady) tiri.Say(Texts.GetStr("SHOP_TALK_DEFAULT"));
        for (int i = 0; i < pages.Length; i++) pages[i].SetQuietly(Pages[i] == page);
        for (int i = 0; i < sheets.Length; i++)
        {
            SHOP_TABLE? first = Array.Find(all, row => row.n_SUB_TYPE == i + 1);
            sheets[i].SceneObject.IsOn = first is not null;
            sheets[i].SetQuietly(i + 1 == sheet);
            if (first is not null) sheets[i].SceneObject.Get<TabLabel>()!.Label!.Key = first.w_SHEET_NAME;
        }
        // What somebody was led here for stands before all others: there may be a hundred.
        Shown = [.. all.Where(row => row.n_SUB_TYPE == sheet && IsOpen(row) && IsWanted(row))
            .OrderByDescending(row => ShopBuyUI.Sought(row) is not null).ThenByDescending(row => page == Exchange && IsForOwn(row)).ThenBy(row => row.n_SORT)];
        emptyNote.IsOn = Shown.Length == 0;
        if (stays) scrollRect.Renew(cell.SceneObject, Shown.Length);
        else scrollRect.Fill(cell.SceneObject, Shown.Length);
        // Whoever is led to what is sold out, and strikes on, doesn't mean the goods beside it.
        if (!_isReady && Array.FindAll(Shown, row => ShopBuyUI.Sought(row) is not null) is { Length: > 0 } sought && Array.TrueForAll(sought, IsSoldOut)) LedTo = sheets[sheet - 1];
        ShowPurse();
    }

    /// <summary>What the player has of the page's coin. The top bar tells of coppers.</summary>
    private void ShowPurse()
    {
        int coin = Shown.Length == 0 ? 0 : Shown[0].n_COIN_ID;
        purse.IsOn = coin != 0 && coin != VarnoConst.ITEMID_MONEY;
        purseBtn.IsOn = coin == VarnoConst.ITEMID_JEWEL || coin == VarnoConst.ITEMID_FREE_JEWEL;
        if (!purse.IsOn) return;
        ShopItemUnit.ShowCoin(purseCoin, coin);
        textPurse.Value = (purseBtn.IsOn ? Player.GetTotalJewel() : Player.GetItemValue(coin)).Grouped();
    }

    /// <summary>Tells how many crystals were paid for.</summary>
    public void OnClickShowCost() => VarnoGameManager.ShowTipDialog(
        $"{Texts.GetStr("DIAMOND_OWNED")}\n{Texts.GetStr("CHARGE_ITEM_DESC", Texts.GetStr("DIAMOND_PAY"), Player.GetPaidJewel().Grouped())}   {Texts.GetStr("CHARGE_ITEM_DESC", Texts.GetStr("DIAMOND_FREE"), Player.GetFreeJewel().Grouped())}", delay: 2);

    /// <summary>A hero may have been mended there, whose shards are sold from now on.</summary>
    protected override void OnReturned() => Refresh();

    /// <summary>After a purchase other goods may come out, and the time of some may be over.</summary>
    internal void Refresh()
    {
        if (!_isReady || !Exists(this)) return;
        Unpack();
        Turn(_page, _sheet);
    }

    /// <summary>The everyday shelf has shards and parts only for one's own heroes and weapons; a service that was sold once for good is gone, and what ends with the month isn't sold to whom its presents aren't open yet.</summary>
    private bool IsWanted(SHOP_TABLE row) => _page switch
    {
        EveryDay when _sheet is OwnShards or OwnParts => IsForOwn(row),
        Services when MissionHelper.Instance.IsMonthlyActivityRow(row) => UIOpenChk.GetOpenState(UIOpenChk.ChkUIEnum.OPENRANK_MONTHLY_ACTIVE, out _) == UIOpenChk.OpenStateEnum.OPEN,
        Services => row.n_LIMIT == 0 || row.n_RESET_RULE != 0 || Bought(row) < row.n_LIMIT,
        _ => true,
    };

    /// <summary>Shards and parts of heroes and weapons that the player has. The exchange, which has everybody's, begins with them.</summary>
    private static bool IsForOwn(SHOP_TABLE row) => Tables.GetItem(row.n_PRODUCT_ID, out ITEM_TABLE? item) && StarHelper.Instance.IsForOwn(item);

    /// <summary>Some goods come out only when others are sold out, or, where those have no limit, once they were bought.</summary>
    private static bool IsOpen(SHOP_TABLE row) =>
        row.n_PRE == 0 || ExtendDataHelper.Instance.SHOP_TABLE_DICT.TryGetValue(row.n_PRE, out SHOP_TABLE? before) && Net.dicShop.ContainsKey(row.n_PRE) && Bought(before) >= before.n_LIMIT;

    private static bool IsSoldOut(SHOP_TABLE row) => row.n_LIMIT > 0 && Bought(row) >= row.n_LIMIT;

    /// <summary>How often the player has bought something since its limit last began anew.</summary>
    internal static int Bought(SHOP_TABLE row) =>
        Net.dicShop.GetValueOrDefault(row.n_ID)?.netShopRecord is { } record && !VarnoGameManager.Instance.IsPassedResetDate(record.LastShopTime, (ResetRule)row.n_RESET_RULE) ? record.Count : 0;
}
