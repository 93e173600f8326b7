using Varno.Game.Controls;
using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>Owns every open screen: opens them one after the other, layers them, closes them, and shows what is loading.</summary>
public sealed partial class UIManager : SceneSingleton<UIManager>
{
    public enum EffectType { NONE = -1, FADE, SLIDE, HORIZONTAL_LEFT_2_RIGHT, HORIZONTAL_RIGHT_2_LEFT, VERTICAL_TOP_2_BOTTOM, VERTICAL_BOTTOM_2_TOP, EXPAND }

    /// <summary>Whoever has pressed nothing for so many seconds has seen what is there, and means what he presses next.</summary>
    internal const float Sees = 0.5f;
    private const float ReleaseAfterLoad = 0.15f, ReleaseAfterClose = 0.05f, Darkness = 0.43f;

    private readonly List<VarnoUIBase> ActiveUIList = [];
    private readonly Queue<Action> queueUiWaitLoading = new();
    private bool isUiLoading, isClosingUI;
    private int blockUid = -1;
    private RectTransform _screens = null!, _confirms = null!;
    private SceneObject _black = null!, _block = null!, _shield = null!;

    /// <summary>Raised before a jump to another feature clears the stack.</summary>
    public event Action? OnUILinkPrepareEvent;

    /// <summary>The top screen.</summary>
    public VarnoUIBase? LastUI => ActiveUIList.Count > 0 ? ActiveUIList[^1] : null;
    /// <summary>A window lies over a page or a fight.</summary>
    public bool HasWindow => _black.IsOn;
    public RectTransform UI_Parent => _screens;
    public RectTransform JoystickPanelParent { get; private set; } = null!;
    /// <summary>Tutorials wait while a screen opens or closes.</summary>
    public bool bLockTutorial => isUiLoading || isClosingUI;
    /// <summary>Until then the player looks at what has just been improved, and a lesson's next step leaves it in the light.</summary>
    public double ShinesUntil { get; set; }
    public bool ForcePowerUPSE { get; set; }

    protected override void OnCreated()
    {
        JoystickPanelParent = Layer(nameof(JoystickPanelParent), 0);
        _screens = Layer("UiParent", 10);
        // Above whatever covers the screen: a question about a failed download has to be seen and answered while the game waits for it.
        _confirms = Layer("ConfirmUIParent", 70);
        _black = Sheet("Dark", _screens, Color.Hex("170F2B").Fade(Darkness));
        _black.IsOn = false;
        _block = Sheet("Block", Layer("Blocker", 30), Color.Clear);
        _shield = Sheet("Shield", Layer("Shield", 75), Color.Clear);
        _shield.IsOn = false;
        CreateOverlays();
        Selectable.Sounding = UISounds.Use;
        LoopScroll.Passing = UISounds.Pass;
        Layer("Sparks", 80).SceneObject.Add<TapSparks>();
        SceneObject.Add<EventSystemController>();
        Screen.Resized += Refresh;
        UpdateBlockState(ReleaseAfterLoad);
    }

    private RectTransform Layer(string name, int order)
    {
        var o = new SceneObject(name, new RectTransform());
        o.Transform.SetParent(Transform, false);
        o.Layer = Layers.Number("UI");
        o.Add<Canvas>().Order = order;
        o.Rect!.Stretch();
        return o.Rect;
    }

    private static SceneObject Sheet(string name, RectTransform parent, Color color)
    {
        var o = new SceneObject(name, new RectTransform());
        o.Transform.SetParent(parent, false);
        o.Layer = Layers.Number("UI");
        o.Rect!.Stretch();
        var image = o.Add<Image>();
        (image.Color, image.RaycastTarget) = (color, true);
        return o;
    }

    /// <summary>Opens a screen. One that comes with the program waits for no other; all others take their turn, also those that are asked for twice.</summary>
    internal void Open(ScreenName screen, Action<VarnoUIBase> setup, Callback? closed)
    {
        string name = screen.Layout;
        SceneObject? own = AppFiles.LoadBuiltIn<SceneObject>(name.ToLowerInvariant());
        if (own is null && !HasScreen(name))
        {
            NotOpenMsgUI();
            closed.CheckTargetToInvoke();
            return;
        }
        if (own is null && isUiLoading)
        {
            queueUiWaitLoading.Enqueue(() => Open(screen, setup, closed));
            return;
        }
        isUiLoading = true;
        if (!screen.IsNote) UpdateBlockState(ReleaseAfterLoad);
        if (!screen.AboveAll) TutorialUI.CheckTutorialTriggerName(name);
        if (own is null) Fetch(name, Arrived);
        else StartRoutine(NextFrame());

        IEnumerator<Wait?> NextFrame()
        {
            yield return null;
            Arrived(own);
        }

        void Arrived(SceneObject? template)
        {
            if (template is null)
            {
                // Without its layout a screen can't open; whatever waits behind it still can.
                Log.Error($"the screen {name} didn't come");
                LoadNext();
                NotOpenMsgUI();
                closed.CheckTargetToInvoke();
                return;
            }
            VarnoUIBase opened = Create<VarnoUIBase>(screen, template);
            // Whoever asked for it may be thrown away before it closes.
            opened.closeCB += closed?.Target is EngineObject asked ? () => { if (Exists(asked)) closed(); } : closed;
            try { setup(opened); }
            catch (Exception e) { Log.Error($"setting up {name}", e); }
            Sound(opened);
            if (opened.EnableTopResident) AddTopBar(opened);
            if (screen.AboveAll) opened.Group.BlocksRaycasts = false;   // the blocker lies below it: until it stands, presses end there
            double came = GameTime.RealNow;
            PlayEffect(opened, opened.effectTypeOpen, true, () => Opened(opened, came));
        }
    }

    /// <summary>Opens a screen that comes with the program; it is there when the call returns.</summary>
    internal T OpenNow<T>(ScreenId<T> screen, Action<T>? setup) where T : VarnoUIBase
    {
        T opened = Create<T>(screen, AppFiles.LoadBuiltIn<SceneObject>(screen.Layout.ToLowerInvariant()));
        setup?.Invoke(opened);
        Sound(opened);
        opened.Group.Alpha = 1;
        (opened.IsLock, opened.HasOpened) = (false, true);
        Arrange();
        return opened;
    }

    private static void Sound(VarnoUIBase opened)
    {
        SystemSE cue = opened.OpenSE == SystemSE.NONE && opened.EnableBackground && UISounds.IsSilentSoFar ? SystemSE.PAGE : opened.OpenSE;
        if (cue != SystemSE.NONE && AudioManager.Instance.IsInitSystemSE) VarnoUIBase.PlayUISE(cue);
    }

    internal static string BundleOf(string layout) => AssetBundleScriptableObject.Instance.m_uiPath + layout;

    /// <summary>A layout from its bundle; some come with the program.</summary>
    private static void Fetch(string name, Action<SceneObject?> found) => AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(
        BundleOf(name), name, template => found(template ?? Layouts.Find(name)), AssetsBundleManager.AssetKeepMode.KEEP_IN_SCENE);

    /// <summary>Whether there is a screen of that name to open.</summary>
    public static bool HasScreen(string name) => Layouts.Has(name) || AssetsBundleManager.Instance.IsBundleExistInList(BundleOf(name));

    /// <summary>The first screen that was opened by this name.</summary>
    internal VarnoUIBase? Find(ScreenName screen)
    {
        // Fights ask in each tick.
        foreach (VarnoUIBase ui in ActiveUIList)
            if (ui.SceneObject.Name == screen.Layout) return ui;
        return null;
    }

    internal bool IsBelow(VarnoUIBase above, ScreenName screen) => ActiveUIList.TakeWhile(ui => ui != above).Any(ui => ui.SceneObject.Name == screen.Layout);

    /// <summary>Hands the open screen over, or opens it. Whoever asks while it is on its way gets the same one.</summary>
    internal void FindOrOpen(ScreenName screen, Action<VarnoUIBase> found)
    {
        if (Find(screen) is { } open) found(open);
        else if (!isUiLoading) Open(screen, found, null);
        else queueUiWaitLoading.Enqueue(() =>
        {
            FindOrOpen(screen, found);
            if (!isUiLoading) LoadNext();
        });
    }

    private T Create<T>(ScreenName screen, SceneObject? template) where T : VarnoUIBase
    {
        RectTransform parent = screen.AboveAll ? _confirms : _screens;
        SceneObject copy = template?.Copy(parent) ?? new SceneObject(screen.Layout, new RectTransform());
        if (template is null)
        {
            Log.Error($"there is no screen {screen.Layout}");
            copy.Transform.SetParent(parent, false);
        }
        copy.Name = screen.Layout;
        if (copy.Get<Canvas>() is null) copy.Add<Canvas>();
        T created = copy.Get<T>() ?? (T)copy.Add(typeof(T));
        if (created.IsNote = screen.IsNote) created.Group.BlocksRaycasts = false;
        Push(created, screen.AboveAll);
        return created;
    }

    private void Push(VarnoUIBase screen, bool isConfirmParent)
    {
        ActiveUIList.Add(screen);
        screen.IsConfirmUI = isConfirmParent;
        if (screen.EnableBackground && Layouts.Find(screen.Background) is { } background)
        {
            screen.BackgroundObject = background.Copy(_screens);
            screen.BackgroundObject.Transform.SiblingIndex = screen.Transform.SiblingIndex;
        }
        PlaceDark();
        KeepInSafeArea(screen);
    }

    private void Opened(VarnoUIBase screen, double came)
    {
        Callback? loaded = null;
        if (EngineObject.Exists(screen))
        {
            if (screen.EnableTopResident) screen._EscapeEvent = VarnoUIBase.EscapeEvent.CLOSE_UI;
            (screen.IsLock, screen.HasOpened, screen.OpenSince) = (false, true, GameTime.RealNow);
            if (screen.IsConfirmUI) screen.Group.BlocksRaycasts = true;
            if (Costs(screen)) _hurry.Cover(came, !screen.EnableTopResident);
            // What was left above a price brings something: he taps his way on through it, and comes back to the price afterwards.
            else if (!screen.IsNote && TapKeys.GoesOnAnywhere(screen)) _hurry.Lift();
            if (screen.EnableTopResident) _hurry.PageCame = came;
            // Enter answers it, and sends nothing that was being written below.
            if (!screen.IsNote && UiInput.Selected?.Transform.IsBelow(screen.Transform) == false) InputField.EndTyping();
            (loaded, screen.loadedCB) = (screen.loadedCB, null);
            OfferLine(screen);
        }
        Arrange();
        // Whoever fails here must not keep the player from touching anything ever after.
        try { loaded.CheckTargetToInvoke(); }
        finally { LoadNext(); }
    }

    /// <summary>Whether a click that wasn't meant would cost something there.</summary>
    private static bool Costs(VarnoUIBase? screen) => screen is { IsSerious: true } or { HasPrice: true };

    /// <summary>Whoever is asked for a text writes it at once, also after he has been told what is wrong with it.</summary>
    public static void OfferLine(VarnoUIBase screen) => Array.Find(screen.SceneObject.GetAllBelow<InputField>(), field => field.First)?.Offer();

    private void LoadNext()
    {
        isUiLoading = false;
        if (queueUiWaitLoading.TryDequeue(out Action? next)) next();
        else if (_block.IsOn) UpdateBlockState(ReleaseAfterLoad);
    }

    /// <summary>Screens whose layouts will never come no longer hold up the others.</summary>
    public void ForgetLoads()
    {
        queueUiWaitLoading.Clear();
        isUiLoading = false;
        UpdateBlockState(ReleaseAfterLoad);
    }

    /// <summary>Called by the screen itself once it has told its owner.</summary>
    public void CloseUI<T>(T screen) where T : VarnoUIBase
    {
        // A note goes by itself, and a block was never seen: whoever presses on meanwhile is heard.
        bool isSeen = !screen.IsNote && screen is not EmptyBlockUI;
        if (isSeen)
        {
            isClosingUI = true;
            UpdateBlockState(ReleaseAfterLoad);
        }
        ActiveUIList.Remove(screen);
        if (screen.IsConfirmUI) screen.Group.BlocksRaycasts = false;
        // Whoever closes a window with a double click presses nothing below it, and doesn't buy again what it has brought. What a tap anywhere closes may uncover the next thing to claim, and below a page's arrow lies only the next one.
        if (isSeen && !screen.EnableTopResident && (Costs(LastUI) || screen.hasBlackBg && !TapKeys.GoesOnAnywhere(screen))) CoverPress();
        Arrange();
        if (screen.Music is not null) PlayMusic();
        PlayEffect(screen, screen.effectTypeClose, false, () =>
        {
            TutorialUI.CheckTutorialLastUI();
            EngineObject.Remove(screen.SceneObject);
            // A page keeps what was being written there, and would lose it to the next letter.
            if (screen.IsConfirmUI && LastUI is { hasBlackBg: true } asks) OfferLine(asks);
            if (!isSeen) return;
            isClosingUI = false;
            UpdateBlockState(ReleaseAfterClose);
        });
    }

    /// <summary>Throws all screens away at once, and those that wait for their turn to open.</summary>
    public void CloseAllUI(Callback? callback = null)
    {
        queueUiWaitLoading.Clear();
        ThrowAway(callback);
    }

    private void ThrowAway(Callback? callback = null)
    {
        isClosingUI = true;
        foreach (VarnoUIBase screen in ActiveUIList.ToArray()) screen.ForceDestroy();
        ActiveUIList.Clear();
        Arrange();
        isClosingUI = false;
        UpdateBlockState(ReleaseAfterClose);
        callback.CheckTargetToInvoke();
    }

    /// <summary>The music of the topmost screen that has its own, or that of home.</summary>
    private void PlayMusic()
    {
        if (ActiveUIList.FindLast(ui => ui.Music is not null)?.Music is { } own) own();
        else if (ActiveUIList.Exists(ui => ui is IHomeScreen)) GenericEventManager.Instance.NotifyEvent(EventManager.ID.SD_HOME_BGM);
    }

    /// <summary>Hides what a full background covers, and darkens what lies under a window.</summary>
    private void Arrange()
    {
        bool covered = false;
        for (int i = ActiveUIList.Count - 1; i >= 0; i--)
        {
            VarnoUIBase screen = ActiveUIList[i];
            screen.SetCanvas(!covered);
            covered |= screen.EnableBackground && screen.HasOpened && screen.BackgroundObject?.Get<VarnoBgBase>() is not { AllowUnderEnable: true };
        }
        PlaceDark();
    }

    private void PlaceDark()
    {
        VarnoUIBase? window = ActiveUIList.FindLast(ui => ui.hasBlackBg);
        _black.IsOn = window is not null;
        _black.Transform.SetParent(window?.Transform.Parent ?? _screens, false);
        if (window is null)
        {
            _black.Transform.SiblingIndex = 0;      // the last one is always the top screen
            return;
        }
        _black.Rect!.Stretch();
        int at = window.Transform.SiblingIndex, own = _black.Transform.SiblingIndex;
        _black.Transform.SiblingIndex = own < at ? at - 1 : at;
    }

    /// <summary>Nothing answers while a screen opens or closes, and a moment longer.</summary>
    private void UpdateBlockState(float delay)
    {
        Tweens.Cancel(blockUid);
        blockUid = -1;
        Block(true);
        if (isUiLoading || isClosingUI) return;
        blockUid = Tweens.Call(this, delay, EndBlock).IgnoreTimeScale().Id;
    }

    private void EndBlock()
    {
        Tweens.Cancel(blockUid);
        blockUid = -1;
        Block(false);
    }

    public void Block(bool on) => _block.IsOn = on;

    /// <summary>Nothing answers to what is pressed right now, no question either.</summary>
    public void BlockForNow()
    {
        _shield.IsOn = true;
        Tweens.Call(this, ReleaseAfterLoad, () => _shield.IsOn = false).IgnoreTimeScale();
    }

    protected override void OnFrame()
    {
        if (VarnoGameManager.SwitchesFullScreen()) return;
        ArrowKeys.Count();
        // The moment longer is for those who strike on.
        if (blockUid != -1 && ArrowKeys.IsMeant) EndBlock();
        // What lies above everything hears the keys, also when an invitation has come below it. A note hears none: it goes by itself.
        if (isUiLoading || (ActiveUIList.FindLast(ui => ui.IsConfirmUI) ?? ActiveUIList.FindLast(ui => !ui.IsNote)) is not { } last) return;
        // The first press only ends typing; whatever was written stays. On a gamepad nobody writes: each of its buttons does it.
        if ((InputManager.IsBackPressed() || InputManager.IsGamepadPressed) && InputField.EndTyping()) return;
        if (InputManager.IsBackPressed()) TapKeys.GoBack(last);
        else if (!ArrowKeys.Use(last)) last.DoJoystickEvent();
    }
}
