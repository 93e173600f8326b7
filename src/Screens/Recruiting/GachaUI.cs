using Varno.Game.Events;
using Varno.Game.Shop;

namespace Varno.Screens.Recruiting;

/// <summary>The kilns that can be opened, one on each page: what may come out, and what an opening costs.</summary>
public sealed class GachaUI : VarnoUIBase, IKilnScreen
{
    private const int GACHA_TUTORIAL_ID = ExtendDataHelper.FirstKiln, GACHA_TYPE = ExtendDataHelper.Kilns, ListIsClosed = 1, ChoiceIsClosed = 2;
    internal const int Song = 35;
    private const string Music = "BGM01", Crews = "texture/2d/ui/kiln";
    private static readonly Vector2 BannerSize = new(1040, 520), FirstBannerSize = new(1120, 784);
    /// <summary>A pair of buttons may be as large as the one for missions at home.</summary>
    private static readonly Vector2 LargeButton = new(550, 220), SmallButton = new(550, 132);

    /// <summary>The page that was open last is the first one next time.</summary>
    private static int nowIdx, nowGroup;
    static GachaUI() => Statics.OnReset(() => nowIdx = nowGroup = 0);

    [Bound] private L10nRawImage Fg = null!, evening = null!;
    [Bound] private Countdown textDate = null!;
    [Bound] private SceneObject imgDateBg = null!, leftArrow = null!, rightArrow = null!, uiPageDot = null!, GachaCeilingObj = null!, shopButton = null!, closedList = null!, crew = null!;
    [Bound] private RectTransform banner = null!, uiPageDotParent = null!, unitParent = null!;
    [Bound] private GachaBtnUnit unit = null!, unitGo = null!;
    [Bound] private Text textGachaAmount = null!;
    /// <summary>A choice is earned.</summary>
    [Bound] private SceneObject GachaCeilingMaxObj = null!;
    [Bound] private Gauge gachaBar = null!;
    [Bound] private ChanceList chances = null!;

    private readonly List<Image> _dots = [];
    private readonly List<GachaBtnUnit> listGachaBtn = [];
    private GACHALIST_TABLE[][] _pages = [];
    private int gachaGroupId = -1;

    private static Dictionary<int, GACHALIST_TABLE> Rows => ExtendDataHelper.Instance.GACHALIST_TABLE_DICT;
    private GACHALIST_TABLE[] Page => _pages.Length == 0 ? [] : _pages[nowIdx];

    public override bool IsSerious => true;

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.UPDATE_SHOP, RefreshGacha);
        this.Hear(EventManager.ID.CHANGE_DAY, RefreshGacha);
    }

    public void SetupByGachaGroupId(int groupId)
    {
        gachaGroupId = groupId;
        Setup(null);
    }

    public void Setup(Callback? loaded)
    {
        PlayOwnMusic(Music, Song);
        // The page isn't empty until the answer comes: the login has told nearly all of it. Only the first opening waits, for its lesson.
        if (Net.dicGacha.ContainsKey(GACHA_TUTORIAL_ID)) Begin();
        // Whatever the answer, the loading page goes.
        Net.Send(new RetrieveGachaRecordReq(), _ => Begin(), completed: _ => UIManager.Instance.CloseLoadingUI(loaded));
    }

    private void Begin()
    {
        // Its companion waits for everybody, also for who has turned the wheel before.
        bool isFirst = !Net.dicGacha.ContainsKey(GACHA_TUTORIAL_ID);
        IEnumerable<GACHALIST_TABLE> open = isFirst ? Rows.Values.Where(row => row.n_ID == GACHA_TUTORIAL_ID)
            : ExtendDataHelper.Instance.GetGachaListTableByOpening(VarnoGameManager.Instance.ServerUnixTimeNowUTC, GACHA_TYPE).Where(row => row.n_ID != GACHA_TUTORIAL_ID);
        // Nobody turns to a page on which nothing is left to open.
        _pages = [.. open.GroupBy(row => row.n_GROUP).Where(page => page.Any(ExtendDataHelper.Instance.IsOffered)).OrderBy(page => page.Key)
            .Select(page => page.OrderBy(row => row.n_SORT).ThenBy(row => row.n_ID).ToArray())];
        // A kiln that opens again before the one that is shown doesn't take its place.
        int at = Array.FindIndex(_pages, page => page[0].n_GROUP == (gachaGroupId > 0 ? gachaGroupId : nowGroup));
        if (at >= 0 || gachaGroupId > 0) nowIdx = Math.Max(0, at);
        gachaGroupId = -1;
        leftArrow.IsOn = rightArrow.IsOn = _pages.Length > 1;
        foreach (Image dot in _dots) Remove(dot.Transform.Parent!.SceneObject);
        _dots.Clear();
        for (int i = 0; i < _pages.Length && _pages.Length > 1; i++) _dots.Add(uiPageDot.Copy(uiPageDotParent).GetBelow<Image>(includeOff: true)!);
        foreach (Image dot in _dots) dot.Transform.Parent!.SceneObject.IsOn = true;
        UpdatePage(nowIdx);
    }

    /// <summary>After an opening, on a new day, and once a kiln's time is over, there may be other kilns and other buttons.</summary>
    public void RefreshGacha() => Begin();

    private void UpdatePage(int wanted)
    {
        if (_pages.Length == 0) return;
        nowIdx = (wanted + _pages.Length) % _pages.Length;
        nowGroup = Page[0].n_GROUP;
        GACHALIST_TABLE[] shown = [.. Page.Where(ExtendDataHelper.Instance.IsOffered)];
        for (int i = 0; i < _dots.Count; i++) _dots[i].Color = Theme.Color(i == nowIdx ? "gold" : "glaze");
        int led = LedTo is null ? 0 : listGachaBtn.FindIndex(old => LedTo == old.SceneObject.GetBelow<Button>());
        foreach (GachaBtnUnit old in listGachaBtn) Remove(old.SceneObject);
        listGachaBtn.Clear();
        // There is one gold button: the last of those that the tables want to stand out, if possible one that the player can pay.
        GACHALIST_TABLE[] great = [.. shown.Where(row => row.n_BUTTON_IMG == 2)];
        GACHALIST_TABLE? best = great.LastOrDefault(row => Player.GetSpendableValue(row.n_COIN_ID) >= row.n_COIN_MOUNT) ?? great.LastOrDefault() ?? shown.LastOrDefault();
        foreach (GACHALIST_TABLE row in shown)
        {
            GachaBtnUnit button = (row == best ? unitGo : unit).SceneObject.Copy(unitParent).Get<GachaBtnUnit>()!;
            button.SceneObject.IsOn = true;
            button.Setup(row);
            listGachaBtn.Add(button);
        }
        // Arrows begin there, not in the list of chances, and whoever opens one kiln after the other finds himself on the same button. After his last key he is on the one above it, which opens as often.
        if (led >= listGachaBtn.Count) led %= 2;
        if (led >= 0 && listGachaBtn.Count > 0) LedTo = listGachaBtn[Math.Min(led, listGachaBtn.Count - 1)].SceneObject.GetBelow<Button>();
        GACHALIST_TABLE first = Page[0];
        // The first kiln has nothing to count and nothing to pay for, so its picture takes that room. Who is in it is a surprise.
        shopButton.IsOn = crew.IsOn = first.n_ID != GACHA_TUTORIAL_ID;
        unitParent.SceneObject.Get<GridLayout>()!.CellSize = shopButton.IsOn && shown.Length <= 2 ? LargeButton : SmallButton;
        banner.SizeDelta = shopButton.IsOn ? BannerSize : FirstBannerSize;
        if (Page.LastOrDefault(row => !row.s_IMG.IsNullString()) is { } picture && picture.s_IMG != Fg.TextureName)
        {
            Fg.Init(L10nRawImage.ImageType.Texture, picture.s_IMG, null, L10nRawImage.ImageEffect.Fade);
            evening.Init(L10nRawImage.ImageType.Texture, picture.s_IMG + "_BG", null, L10nRawImage.ImageEffect.Fade);
            if (crew.IsOn) crew.Get<Image>().Load(Crews, picture.s_IMG + "_crew", Color.White);
        }
        imgDateBg.IsOn = !Tables.IsNullOrEmpty(first.s_END_TIME);
        (chances.SceneObject.IsOn, closedList.IsOn) = (!IsClosed(ListIsClosed), IsClosed(ListIsClosed));
        // Later steps may draw from other pools: only what can be opened now counts.
        chances.Show([.. shown.Select(row => row.n_GACHAID_1).Concat(shown.Select(row => row.n_GACHAID_2)).Where(pool => pool != 0).Distinct()]);
        UpdateCeilingInfo();
        // Last, since a time that is over brings another page at once.
        if (imgDateBg.IsOn) textDate.Begin(Tables.ServerDateToUTC(first.s_END_TIME), RefreshGacha);
    }

    /// <summary>All buttons of the page count, also those that don't show at the moment.</summary>
    private List<GACHALIST_TABLE> Counted() => [.. Rows.Values.Where(row => row.n_GROUP == Page[0].n_GROUP).OrderBy(row => row.n_SORT).ThenBy(row => row.n_ID)];

    private void UpdateCeilingInfo()
    {
        int price = Page[0].n_GACHASELECT_NUM;
        GachaCeilingObj.IsOn = price > 0 && ExtendDataHelper.Instance.IsCeilingExist(Page[0].n_GACHAID_1);
        if (!GachaCeilingObj.IsOn) return;
        int points = ExtendDataHelper.Instance.GetGachaDrawCount(Counted());
        (textGachaAmount.Value, gachaBar.Amount, GachaCeilingMaxObj.IsOn) = ($"{points}/{price}", Math.Clamp((float)points / price, 0, 1), points >= price);
    }

    public void OnClickArrowBtn(int step)
    {
        if (_pages.Length < 2) return;
        PlayUISE(SystemSE.OTHER_TIP);
        UpdatePage(nowIdx + step);
    }

    /// <summary>Whether the server has closed a part of the page for a while.</summary>
    private bool IsClosed(int part) => Page.Length > 0 && Net.dicGachaSwitchInfo.GetValueOrDefault(Page[0].n_GROUP)?.netFunctionSwitch?.switchType.Contains(part) == true;

    public void OnClickOpenGachaCeilingUI()
    {
        if (IsClosed(ChoiceIsClosed)) VarnoGameManager.Instance.ShowConfirmMsg("GACHA_SELECT_MAINTENANCE");
        else if (Page.Length > 0 && ExtendDataHelper.Instance.IsCeilingExist(Page[0].n_GACHAID_1, out List<GACHA_TABLE> prizes))
            UI.Open(GachaCeilingUI.Id, window => window.Setup(Counted(), prizes), RefreshGacha);
    }

    public void OnShopClick() => UI.Open(ShopScreens.Shop, shop => shop.Setup(ShopTab.Goods, 1), RefreshGacha);
}

/// <summary>The picture of a kiln. Pulled aside, it makes room for the next one.</summary>
public sealed class KilnBanner : Component, IBeginDrag, IDrag, IEndDrag
{
    private const float Far = 250, GivesWay = 0.2f, Back = 0.3f;

    private float _rest, _pulled;
    private bool _turned;

    private RectTransform Place => SceneObject.Rect!;

    protected override void OnStarted() => _rest = Place.AnchoredPosition.X;

    public void OnBeginDrag(PointerEvent e)
    {
        Tweens.CancelOwner(this);
        _turned = false;
    }

    /// <summary>One pull turns one page, however far it goes.</summary>
    public void OnDrag(PointerEvent e)
    {
        if (_turned) return;
        float way = (e.Position.X - e.PressPosition.X) / UiSpace.PixelsPerPoint;
        Pull(way * GivesWay);
        if (MathF.Abs(way) <= Far) return;
        _turned = true;
        Return();
        SceneObject.GetAbove<GachaUI>()?.OnClickArrowBtn(way > 0 ? -1 : 1);
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (!_turned) Return();
    }

    private void Return() => Tweens.Value(this, _pulled, 0, Back, Pull).With(Ease.BackOut);

    private void Pull(float way)
    {
        _pulled = way;
        Place.AnchoredPosition = Place.AnchoredPosition with { X = _rest + way };
    }
}
