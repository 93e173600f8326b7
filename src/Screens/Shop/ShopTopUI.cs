using Varno.Game.Events;
using Varno.Game.Shop;

namespace Varno.Screens.Shop;

/// <summary>The shop: pages at the left, sheets above, goods on shelves, and Tiri who knows all prices.</summary>
public sealed class ShopTopUI : VarnoUIBase, IShopScreen
{
    private const int Services = 4, Visible = 12;
    private static readonly int[] Pages = [1, 2, 3, 5, 6, 7, 8, 9, Services];

    [Bound] private Toggle[] pages = [], sheets = [];
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private ShopItemUnit cell = null!;
    [Bound] private SceneObject emptyNote = null!;

    private List<SHOP_TABLE> _all = [];
    private int _page = 1, _sheet = 1;
    private bool _isReady;

    /// <summary>The page of goods that opens first.</summary>
    public int DefaultSubIdx { get; set; }
    internal SHOP_TABLE[] Shown { get; private set; } = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < pages.Length; i++) Listen(pages[i], Pages[i], value => Turn(value, 1));
        for (int i = 0; i < sheets.Length; i++) Listen(sheets[i], i + 1, value => Turn(_page, value));

        void Listen(Toggle toggle, int value, Action<int> chosen) => toggle.Changed.Add(on => { if (on && _isReady) chosen(value); });
    }

    protected override void OnEnabled() => this.Hear(EventManager.ID.UPDATE_SHOP, Refresh);

    public override void Setup() => Setup(ShopTab.Goods, 1);

    public void Setup(ShopTab tab, int subType)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        Net.Send(new RetrieveShopRecordReq(), _ =>
        {
            if (!Exists(this)) return;
            _all = ExtendDataHelper.Instance.GetShopTableByOpening(VarnoGameManager.Instance.ServerUnixTimeNowUTC);
            _all.RemoveAll(row => row.n_COIN_ID == 0);
            for (int i = 0; i < pages.Length; i++) pages[i].SceneObject.IsOn = _all.Exists(row => row.n_MAIN_TYPE == Pages[i]);
            Turn(tab == ShopTab.Crystals ? Services : DefaultSubIdx > 0 ? DefaultSubIdx : 1, subType);
            _isReady = true;
        });
    }

    public void GoShop(ShopTab tab) => Turn(tab == ShopTab.Crystals ? Services : 1, 1);

    private void Turn(int page, int sheet)
    {
        (_page, _sheet) = (page, sheet);
        for (int i = 0; i < pages.Length; i++) pages[i].SetQuietly(Pages[i] == page);
        for (int i = 0; i < sheets.Length; i++)
        {
            SHOP_TABLE? first = _all.Find(row => row.n_MAIN_TYPE == page && row.n_SUB_TYPE == i + 1);
            sheets[i].SceneObject.IsOn = first is not null;
            sheets[i].SetQuietly(i + 1 == sheet);
            if (first is not null) sheets[i].SceneObject.Get<TabLabel>()!.Label!.Key = first.w_SHEET_NAME;
        }
        Shown = [.. _all.Where(row => row.n_MAIN_TYPE == page && row.n_SUB_TYPE == sheet && IsOpen(row)).OrderBy(row => row.n_SORT)];
        emptyNote.IsOn = Shown.Length == 0;
        scrollRect.Fill(cell.SceneObject, Visible, Shown.Length);
    }

    private void Refresh()
    {
        if (Exists(this)) scrollRect.Refresh();
    }

    /// <summary>Some goods come out only when others are sold out.</summary>
    private static bool IsOpen(SHOP_TABLE row) => row.n_PRE == 0 || Data.SHOP_TABLE_DICT.TryGetValue(row.n_PRE, out SHOP_TABLE? before) && Bought(before) >= before.n_LIMIT;

    /// <summary>How often the player has bought something since its limit last began anew.</summary>
    internal static int Bought(SHOP_TABLE row) =>
        Net.dicShop.GetValueOrDefault(row.n_ID)?.netShopRecord is { } record && !VarnoGameManager.Instance.IsPassedResetDate(record.LastShopTime, (ResetRule)row.n_RESET_RULE) ? record.Count : 0;
}
