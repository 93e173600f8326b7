using Varno.Game.Events;
using Varno.Game.Tutorial;

namespace Varno.Screens.Home;

/// <summary>Shows banners one after the other. They go along with a hand that pulls them; a swipe turns them, a tap follows them.</summary>
public sealed class VarnoBannerComponent : Component, IBeginDrag, IDrag, IEndDrag, IPointerClick
{
    private const int AutoScrollTime = 5;
    private const float SlideTime = 0.3f, SwipePart = 0.25f, Tap = 24;

    private readonly List<RectTransform> _pages = [];
    private List<BANNER_TABLE> listBanner = [];
    private float _step, _pulled;
    private int _timer;
    private bool isBannerTweening, _swiped;

    /// <summary>Told which one shows.</summary>
    public CallbackIdx? BannerOffsetCB { get; set; }
    public int NowBannerIdx { get; private set; }
    /// <summary>Holds the turning while nobody sees it.</summary>
    public bool Pause { get; set; }

    /// <summary>The window would cut the ring off.</summary>
    protected override void OnCreated() => SceneObject.Add<Button>().Body = (RectTransform)Transform.Parent!;

    private BANNER_TABLE Shown => listBanner[NowBannerIdx];

    public void Setup(List<BANNER_TABLE> banners, Vector2 size, float spacing)
    {
        foreach (RectTransform old in _pages) EngineObject.Remove(old.SceneObject);
        _pages.Clear();
        StopAllRoutines();
        (listBanner, NowBannerIdx, _step, _pulled, isBannerTweening) = (banners, 0, size.X + spacing, 0, false);
        foreach (BANNER_TABLE banner in banners) _pages.Add(MakePage(banner));
        BannerOffsetCB.CheckTargetToInvoke(0);
        StartRoutine(TurnByItself());
    }

    /// <summary>Each banner is a layout of its own, so that its words are in the player's language.</summary>
    private RectTransform MakePage(BANNER_TABLE banner)
    {
        var page = new SceneObject(banner.s_IMG, new RectTransform());
        page.Transform.SetParent(Transform, false);
        page.Layer = SceneObject.Layer;
        page.Rect!.Stretch();
        page.IsOn = _pages.Count == 0;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(AssetBundleScriptableObject.Instance.m_uiPath + banner.s_IMG, banner.s_IMG, template =>
        {
            if (Exists(page)) template?.Copy(page.Transform);
        });
        return page.Rect;
    }

    private IEnumerator<Wait?> TurnByItself()
    {
        for (_timer = 0; ;)
        {
            yield return CoroutineDefine._1sec;
            if (Pause) _timer = 0;
            else if (++_timer >= AutoScrollTime) OnBannerOffset(1);
        }
    }

    public void OnBeginDrag(PointerEvent e)
    {
        if (!isBannerTweening) Tweens.CancelOwner(this);
        _swiped = false;
    }

    /// <summary>One swipe turns one banner, however far it goes.</summary>
    public void OnDrag(PointerEvent e)
    {
        if (_swiped || isBannerTweening || listBanner.Count < 2 || TutorialUI.IsTutorialing()) return;
        _timer = 0;
        Pull((e.Position.X - e.PressPosition.X) / UiSpace.PixelsPerPoint);
        if (MathF.Abs(_pulled) <= _step * SwipePart) return;
        _swiped = true;
        OnBannerOffset(_pulled > 0 ? -1 : 1);
    }

    /// <summary>Pulled too little, it comes back.</summary>
    public void OnEndDrag(PointerEvent e)
    {
        if (!isBannerTweening && _pulled != 0) Tweens.Value(this, _pulled, 0, SlideTime, Pull).With(Ease.CubicOut);
    }

    private int Beside(int add) => (NowBannerIdx + add + listBanner.Count) % listBanner.Count;

    private void Pull(float way)
    {
        _pulled = way;
        int add = way > 0 ? -1 : 1, beside = Beside(add);
        for (int i = 0; i < _pages.Count; i++) _pages[i].SceneObject.IsOn = i == NowBannerIdx || i == beside && way != 0;
        Place(_pages[NowBannerIdx], _pages[beside], add);
    }

    private void Place(RectTransform leaving, RectTransform coming, int add) => (leaving.AnchoredPosition, coming.AnchoredPosition) = (new(_pulled, 0), new(_pulled + add * _step, 0));

    /// <summary>Turns to the next one or the one before. When the present one has ended, the owner builds all anew.</summary>
    public void OnBannerOffset(int add)
    {
        _timer = 0;
        if (TutorialUI.IsTutorialing() || isBannerTweening || listBanner.Count == 0) return;
        if (!Tables.IsOpeningDate(Shown.s_BEGIN_TIME, Shown.s_END_TIME, VarnoGameManager.Instance.ServerUnixTimeNowUTC) || !ExtendDataHelper.Instance.ConfirmBannerVisible(Shown))
        {
            StopAllRoutines();
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_BANNER);
            return;
        }
        if (listBanner.Count < 2) return;
        Tweens.CancelOwner(this);
        isBannerTweening = true;
        RectTransform leaving = _pages[NowBannerIdx], coming = _pages[Beside(add)];
        NowBannerIdx = Beside(add);
        foreach (RectTransform page in _pages) page.SceneObject.IsOn = page == leaving || page == coming;
        Place(leaving, coming, add);
        // From where the hand has pulled it to.
        Tweens.Value(this, _pulled, -add * _step, SlideTime, way =>
        {
            _pulled = way;
            Place(leaving, coming, add);
        }).With(Ease.CubicOut).OnComplete(() =>
        {
            _pulled = 0;
            leaving.SceneObject.IsOn = isBannerTweening = false;
            BannerOffsetCB.CheckTargetToInvoke(NowBannerIdx);
        });
    }

    public void OnPointerClick(PointerEvent e)
    {
        // A swipe ends on the banner, too.
        if (isBannerTweening || listBanner.Count == 0 || Vector2.Distance(e.Position, e.PressPosition) > Tap * UiSpace.PixelsPerPoint) return;
        bool isPage = !Shown.s_URL.IsNullString();
        if (!isPage && Shown.n_UILINK <= 0) return;
        VarnoUIBase.PlayUISE(SystemSE.OK);
        if (isPage) Device.OpenUrl(Shown.s_URL.Replace("{0}", Texts.GetPlatformLan()).Replace(" ", "%20"));
        else UILinkHelper.LoadUI(Shown.n_UILINK, () => UI.Find(HometopUI.Id)?.OnUpdateHometopData());
    }
}
