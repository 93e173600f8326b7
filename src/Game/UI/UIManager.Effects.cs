using Varno.Game.Guild;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>How screens come and go, what covers them while something loads, and the ways home.</summary>
public sealed partial class UIManager
{
    private const float Step = 32, Travel = 1280, Fall = 800, Small = 0.86f;
    private const string MatchPage = "UI_PvpLoading";

    private ConnectingUI _connecting = null!;
    private LoadingUI _loading = null!;
    private HurryCover _hurry = null!;
    private DownloadBarUI _downloadBar = null!;
    /// <summary>The way home after a new day has begun.</summary>
    private bool _isOnTheWay;
    private int _tilt = -1;
    private bool _trembles;

    public bool IsConnecting => _connecting.IsConnecting;
    public bool IsLoading => _loading.IsOpen();

    private void CreateOverlays()
    {
        _downloadBar = Layer("DownloadBar", 40).SceneObject.Add<DownloadBarUI>();
        _connecting = Layer("Connecting", 50).SceneObject.Add<ConnectingUI>();
        _loading = Layer("Loading", 60).SceneObject.Add<LoadingUI>();
        _hurry = Layer("Hurry", 72).SceneObject.Add<HurryCover>();
    }

    public void Connecting(bool on)
    {
        if (on) _connecting.ActiveUI(_hurry.Recent);
        else _connecting.DisableUI();
    }

    public void HearAgain() => _connecting.HearAgain();

    /// <summary>For a moment nothing answers where the player has just pressed, and nothing that costs something, or that lies below a way back, before he has rested.</summary>
    public void CoverPress(bool isWayBack = false) => _hurry.Cover(GameTime.RealNow, isWayBack || Costs(LastUI));

    /// <summary>A part of a page unfolds, or is put away again. The second half of a double click does neither the other, nor anything that lies there.</summary>
    public void Unfold(SceneObject part, bool on)
    {
        part.IsOn = on;
        CoverPress();
    }

    public void UpdateLoadingBlock(bool on) => _downloadBar.UpdateLoadingBlock(on);

    /// <summary>Covers everything; calls back once nothing behind it can be seen.</summary>
    public void OpenLoadingUI(Callback? callback, VarnoSceneManager.LoadingType type, float fadeInTime = 0.5f)
    {
        // Matches between players have a page of their own.
        if (!IsLoading && type == VarnoSceneManager.LoadingType.PVP && HasScreen(MatchPage)) Fetch(MatchPage, Cover);
        else Cover(null);

        void Cover(SceneObject? page)
        {
            if (IsLoading)
            {
                Log.Warn("a loading page is open already");
                callback.CheckTargetToInvoke();
            }
            else _loading.ActiveUI(callback, page?.Copy(_loading.Transform) ?? LoadingContents.Make(type, _loading.Transform), fadeInTime);
        }
    }

    public void CloseLoadingUI(Callback? callback, float fadeTime = 0.5f) => _loading.DisableUI(callback, fadeTime);

    /// <summary>Says that a feature isn't open yet.</summary>
    public void NotOpenMsgUI()
    {
        if (UI.Has(TipUI.Id)) UI.Open(TipUI.Id, tip => tip.Setup(Texts.GetStr("SYSTEM_NOT_OEPN")));
    }

    private void PlayEffect(VarnoUIBase screen, EffectType effect, bool opens, Action done)
    {
        CanvasGroup group = screen.Group;
        RectTransform rect = screen.SceneObject.Rect!;
        if (effect == EffectType.NONE)
        {
            group.Alpha = opens ? 1 : 0;
            done();
            return;
        }
        if (_loading.HidesAll && !screen.IsConfirmUI)
        {
            // Nobody sees it come or go, and everybody waits for what follows.
            group.Alpha = opens ? 1 : 0;
            StartRoutine(NextFrame());
            return;
        }
        Vector2 slide = effect switch
        {
            EffectType.SLIDE => new(Step, 0),
            EffectType.HORIZONTAL_LEFT_2_RIGHT => new(Travel, 0),
            EffectType.HORIZONTAL_RIGHT_2_LEFT => new(-Travel, 0),
            EffectType.VERTICAL_TOP_2_BOTTOM => new(0, -Fall),
            EffectType.VERTICAL_BOTTOM_2_TOP => new(0, Fall),
            _ => default,
        };
        Vector2 home = rect.AnchoredPosition;
        if (!opens)
            foreach (Arrival part in screen.SceneObject.GetAllBelow<Arrival>()) part.Leave();
        // The sky of a page comes with it, before the page that it will cover.
        CanvasGroup? sky = opens ? screen.BackgroundObject?.GetOrAdd<CanvasGroup>() : null;
        (float seconds, Ease ease) = Theme.Motion(opens ? "open" : "close");
        Show(opens ? 0 : 1);
        // Ours and not the screen's: whoever throws it away meanwhile would leave everybody waiting for its end.
        Tweens.Value(this, opens ? 0f : 1f, opens ? 1f : 0f, seconds, Show).With(ease).IgnoreTimeScale().OnComplete(done);

        void Show(float part)
        {
            if (!EngineObject.Exists(screen)) return;
            group.Alpha = part;
            // Before the page can be read nothing of the old one may shine through.
            if (sky is not null && Exists(sky)) sky.Alpha = Math.Min(1, part * 3);
            if (slide != default) rect.AnchoredPosition = home + slide * (opens ? part - 1 : 1 - part);
            if (effect == EffectType.EXPAND) rect.LocalScale = new(float.Lerp(Small, 1, part));
        }

        IEnumerator<Wait?> NextFrame()
        {
            yield return null;
            done();
        }
    }

    /// <summary>Tilts every open screen for a moment, to one side or the other, as a heavy step does.</summary>
    public void Eft_ShakeUI()
    {
        const float Seconds = 0.2f;
        float most = LooseRandom.Value < 0.5f ? -0.4f : 0.4f;
        Tweens.Cancel(_tilt);
        _tilt = Tweens.Value(this, 0f, 1f, Seconds, part =>
        {
            float degrees = most * (1 - part) * MathF.Sin(part * MathF.PI * 4);
            foreach (VarnoUIBase screen in ActiveUIList) screen.Transform.LocalEuler = new(0, 0, degrees);
        }).IgnoreTimeScale().Id;
    }

    /// <summary>Lets every open screen tremble along a way, by up to so many points, which change from the first to the last. Meanwhile no other trembling begins.</summary>
    public void Eft_Tremble(Vector2 way, float seconds, float from, float to)
    {
        if (seconds <= 0 || _trembles) return;
        _trembles = true;
        (RectTransform Screen, Vector2 Home)[] open = [.. ActiveUIList.Where(screen => screen.HasOpened).Select(screen => (screen.SceneObject.Rect!, screen.SceneObject.Rect!.AnchoredPosition))];
        Tweens.Value(this, from, to, seconds, width => Shift(way * width * LooseRandom.Value)).IgnoreTimeScale().OnComplete(() =>
        {
            _trembles = false;
            Shift(default);
        });

        void Shift(Vector2 by)
        {
            foreach ((RectTransform screen, Vector2 home) in open)
                if (Exists(screen)) screen.AnchoredPosition = home + by;
        }
    }

    private static void AddTopBar(VarnoUIBase screen)
    {
        Layouts.Create<Topbar>("UI_TopResident", screen.ResidentParent ?? screen.Transform)?.Init(screen);
    }

    /// <summary>Goes on once each open screen, from the top down, agrees to be closed.</summary>
    public void AskBeforeHome(Action go)
    {
        foreach (VarnoUIBase screen in ActiveUIList.ToArray())
        {
            Action next = go;
            go = () => screen.LeaveForHome(next);
        }
        go();
    }

    /// <summary>Home from wherever the player is, as the button of every page leads there. The guild's house closes as well.</summary>
    public void GoHome()
    {
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.BACK_TO_HOMETOP);
        BackToHometop(true, true);
    }

    /// <summary>Back to the home screen, with everything else closed. A new day builds it anew.</summary>
    public void BackToHometop(bool logoutBattleServer = false, bool logoutMatchServer = false, Callback? callback = null)
    {
        if (VarnoSceneManager.Instance.NowScene != VarnoSceneManager.SCENE_NAME_HOMETOP) return;
        StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.HOMETOP;
        if (logoutBattleServer) VarnoBattleServerManager.Instance.BattleServerLogout();
        if (logoutMatchServer) VarnoMatchManager.Instance.MatchServerLogout();
        if (GameServerService.Instance.DayChange)
        {
            // Several screens may wish for it at once.
            if (_isOnTheWay) return;
            _isOnTheWay = true;
            OpenLoadingUI(() =>
            {
                _isOnTheWay = false;
                CloseAllUI(() => GenericEventManager.Instance.NotifyEvent(EventManager.ID.SCENE_INIT));
            }, VarnoSceneManager.LoadingType.TIP);
            return;
        }
        if (ActiveUIList.Find(ui => ui is IHomeScreen) is not { } home) return;
        ActiveUIList.Remove(home);
        CloseAllUI();
        ActiveUIList.Add(home);
        home.SetCanvas(true);
        PlayMusic();
        ((IHomeScreen)home).OnUpdateHometopData();
        Prefs.Flush();
        callback.CheckTargetToInvoke();
        TutorialUI.CheckTutorialTriggerName(home.SceneObject.Name);
    }

    /// <summary>
    /// Clears the stack for a jump to another feature: home stays, and the screens down to the last full page. Right behind that one often lies the list that it belongs to:
    /// it stays as well, for whoever looks after one thing there after the other, unless the jump leads to it or away from the guild's square. So does a room behind whoever gets ready for it; from farther away it ends, and nobody gets ready for it any more.
    /// </summary>
    public void UILinkPrepare(Callback? callback, ScreenName? target = null)
    {
        int page = ActiveUIList.FindLastIndex(IsPage);
        if (page > 0 && ActiveUIList[page - 1] is var list && IsPage(list) && (!list.IsSerious || ActiveUIList[page].IsSerious)
            && list.SceneObject.Name != target?.Layout && !ActiveUIList.Exists(ui => ui is IGuildSquareScreen)) page--;
        // The guild's square ends, and with it what stands around it.
        List<VarnoUIBase> kept = [.. ActiveUIList.Where((ui, i) => ui is IHomeScreen || i >= page && ui is not IGuildSquareScreen)];
        ActiveUIList.RemoveAll(kept.Contains);
        OnUILinkPrepareEvent?.Invoke();
        ThrowAway();
        ActiveUIList.AddRange(kept);
        Arrange();
        PlayMusic();
        callback.CheckTargetToInvoke();

        static bool IsPage(VarnoUIBase ui) => ui.EnableTopResident && ui.EnableBackground;
    }
}

/// <summary>The home screen, to which every way leads back.</summary>
public interface IHomeScreen
{
    void OnUpdateHometopData();
}
