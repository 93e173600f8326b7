using Varno.Game.Guild;
using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>The base of every screen: it opens locked and unseen, unlocks when its effect has ended, and closes once.</summary>
public class VarnoUIBase : Component
{
    public enum EscapeEvent { NONE, RETURN_TILE, CLOSE_UI, CLOSE_GAME, CUSTOM }

    private const float SeeTime = 1;

    [TemplateField] public bool hasBlackBg;
    [TemplateField] public UIManager.EffectType effectTypeOpen = UIManager.EffectType.SLIDE, effectTypeClose = UIManager.EffectType.SLIDE;
    [TemplateField] public bool EnableTopResident, EnableBackground;
    /// <summary>Where the top bar stands; the screen itself if nothing else is named.</summary>
    [TemplateField] public RectTransform? ResidentParent;
    /// <summary>The top bar's title: a key.</summary>
    [TemplateField] public string UIName = "";
    /// <summary>The layout that fills the whole screen behind this one.</summary>
    [TemplateField] public string Background = "";
    [TemplateField] public SystemSE m_clickTopBarBackSE = SystemSE.BACK;

    /// <summary>Runs once when the screen begins to close.</summary>
    public Callback? closeCB;
    /// <summary>Runs once when the screen stands open.</summary>
    public Callback? loadedCB;
    /// <summary>Runs when the screen is thrown away with all others.</summary>
    public Callback? backToHometopCB;

    private bool isClosing;
    /// <summary>Since when all of it stands there.</summary>
    private double _whole = double.MaxValue;
    private CanvasGroup? _group;

    /// <summary>Windows bring their sounds with them; a screen that wants others says so in its Setup.</summary>
    public SystemSE OpenSE { get; set; }
    public SystemSE CloseSE { get; set; }
    public bool IsConfirmUI { get; set; }
    internal bool IsNote { get; set; }
    public bool IsVisible { get; private set; }
    /// <summary>Whether it answers nothing now: while it opens or closes, and while something on it has to end first.</summary>
    public bool IsLock { get; set; } = true;
    /// <summary>Whether its opening motion has ended. Only then does it hide what lies below it.</summary>
    internal bool HasOpened { get; set; }
    /// <summary>When it began to answer.</summary>
    internal double OpenSince { get; set; }
    public bool EnableBackToHometop { get; set; } = true;
    public EscapeEvent _EscapeEvent { get; set; }
    /// <summary>What was made from <see cref="Background"/>.</summary>
    public SceneObject? BackgroundObject { get; set; }
    public CanvasGroup Group => _group ??= SceneObject.Get<CanvasGroup>() ?? SceneObject.Add<CanvasGroup>();

    protected override void OnCreated()
    {
        Group.Alpha = 0;
        if (hasBlackBg) (OpenSE, CloseSE, _EscapeEvent) = (SystemSE.WINDOW_OPEN, SystemSE.WINDOW_CLOSE, EscapeEvent.CLOSE_UI);
    }

    /// <summary>Readies a screen that knows by itself what to show.</summary>
    public virtual void Setup() { }

    /// <summary>All of it has come only now: for a second a jump that was meant for the fight doesn't pass over it.</summary>
    protected void LetSee() => (_whole, OpenSince) = (GameTime.RealNow, GameTime.RealNow + SeeTime);

    /// <summary>All of it has stood there for a moment. The second half of a double click has seen nothing yet of what the first one has brought.</summary>
    protected bool HasBeenSeen => GameTime.RealNow - _whole >= UIManager.Sees;

    /// <summary>The close button and the escape key end here.</summary>
    public virtual void OnClickCloseBtn()
    {
        if (IsLock || isClosing) return;
        if (CloseSE > 0) PlayUISE(CloseSE);
        CloseUIBase();
    }

    /// <summary>Closes it, with the sound of the arrow in its top bar if it has one, whichever button or key asks for that. A menu that is open on it closes first.</summary>
    public void GoBack()
    {
        if (IsLock) return;
        if (SceneObject.GetBelow<CommonSubMenu>() is { } menu)
        {
            menu.OnClickBG();
            return;
        }
        OnClickCloseBtn();
        if (EnableTopResident) PlayUISE(m_clickTopBarBackSE);
    }

    public void CloseUIBase()
    {
        if (IsLock || isClosing) return;
        IsLock = true;
        Group.Interactable = false;
        Hush();
        DestroyBg();
        Callback? closed = closeCB;
        closeCB = backToHometopCB = null;
        try { closed.CheckTargetToInvoke(); }
        finally { UIManager.Instance.CloseUI(this); }
    }

    /// <summary>Closes it now, or as soon as it stands: a screen that still opens can't be closed.</summary>
    public void CloseWhenOpen()
    {
        if (!Exists(this)) return;
        if (HasOpened) CloseUIBase();
        else loadedCB += CloseUIBase;
    }

    /// <summary>The same by its close button, for a screen that has something to tidy up.</summary>
    public virtual void LeaveWhenOpen()
    {
        if (HasOpened) OnClickCloseBtn();
        else loadedCB += OnClickCloseBtn;
    }

    /// <summary>Ends the screen at once, without an effect.</summary>
    public void ForceDestroy()
    {
        if (isClosing) return;
        isClosing = true;
        Hush();
        Callback? leaving = backToHometopCB;
        backToHometopCB = null;
        leaving.CheckTargetToInvoke();
        DestroyBg();
        EngineObject.Remove(SceneObject);
    }

    public void DestroyBg()
    {
        if (BackgroundObject is { } back) EngineObject.Remove(back);
        BackgroundObject = null;
    }

    /// <summary>What the page tells of lies somewhere: that place fades in behind it. Without one its evening comes back.</summary>
    public void StandBefore(string? place) => BackgroundObject?.Get<VarnoBgExt>()?.ChangeBackground(place);

    /// <summary>Whether it is drawn and answers; confirmations always are.</summary>
    public virtual void SetCanvas(bool enable)
    {
        bool returns = enable && HasOpened && !IsVisible;
        IsVisible = enable || IsConfirmUI;
        SceneObject.GetOrAdd<Canvas>().ComponentEnabled = IsVisible;
        // Light that falls on what was improved keeps an open page locked, whatever happens around it.
        Group.Interactable = IsVisible && !(HasOpened && IsLock);
        if (BackgroundObject is { } back) back.IsOn = IsVisible;
        if (!IsVisible) Hush();
        if (returns) OnReturned();
    }

    /// <summary>The page that covered it has gone: much may have changed there.</summary>
    protected virtual void OnReturned() { }

    /// <summary>For whoever shows what the player has, or what he can pay: what he gets, uses or spends in a window above counts as a return, too. Called in OnEnabled.</summary>
    protected void RefreshWhenItemsChange() => this.Hear(EventManager.ID.UPDATE_PLAYER_BOX, () =>
    {
        // While it plays out what has just been improved it knows already.
        if (IsVisible && !IsLock) OnReturned();
    });

    /// <summary>Starts this screen's own music again; null for those that leave the music alone.</summary>
    internal Action? Music { get; private set; }

    /// <summary>Plays music that belongs to this screen: when it goes, by whatever way, that of the screen below goes on, or that of home.</summary>
    public void PlayOwnMusic(string sheet, string cue) => (Music = () => AudioManager.Instance.PlayBGM(sheet, cue))();
    public void PlayOwnMusic(string sheet, int cue) => (Music = () => AudioManager.Instance.PlayBGM(sheet, cue))();

    /// <summary>The sheet of who talks on this screen. The talk ends with the screen, and when a page covers it.</summary>
    protected virtual string? Speaker => null;
    private int _line;

    protected void PlayLine(int cue) => AudioManager.Instance.Play(Speaker!, cue);

    /// <summary>For one who looks at what there is before he says something.</summary>
    protected void PlayLineSoon(int cue)
    {
        const float look = 0.5f;
        Tweens.Cancel(_line);
        _line = Tweens.Call(this, look, () =>
        {
            if (IsVisible) PlayLine(cue);
        }).IgnoreTimeScale().Id;
    }

    private void Hush()
    {
        if (Speaker is { } sheet) AudioManager.Instance.Stop(sheet);
    }

    public void DoEscapeEvent()
    {
        if (!IsEscapeVisible()) return;
        VarnoGameManager game = VarnoGameManager.Instance;
        switch (_EscapeEvent)
        {
            case EscapeEvent.RETURN_TILE:
                game.ShowCommonMsg("RETURN_LOGIN_CONFIRM", VarnoGameManager.LeaveToTitle, null, SystemSE.WINDOW_CLOSE);
                break;
            case EscapeEvent.CLOSE_UI: GoBack(); break;
            case EscapeEvent.CLOSE_GAME: game.ShowCommonMsg("CLOSE_APP_CONFIRM", VarnoGameManager.Quit, null, SystemSE.WINDOW_CLOSE); break;
            case EscapeEvent.CUSTOM: DoCustomEscapeEvent(); break;
        }
    }

    /// <summary>What a device covers at the left and below, in points of the canvas; for screens with something that may reach under it.</summary>
    public virtual void SafeAreaChange(float x, float y) { }
    /// <summary>In the guild's house the way home takes two steps.</summary>
    public virtual bool CanBackToHometop() => GuildSystem.Instance.MainSceneController is null || GuildUIHelper.BackToHometop(this);
    /// <summary>The way home closes it, perhaps from below another page: whoever has unsaved changes asks before he lets go on.</summary>
    public virtual void LeaveForHome(Action go) => go();
    /// <summary>Whether the top bar's shortcuts to buying may act now.</summary>
    public virtual bool CanBuy() => true;
    /// <summary>While it still plays out what the player gets, the top bar stays as it was.</summary>
    public virtual bool KeepsSecret => false;
    public virtual void DoCustomEscapeEvent() { }
    public virtual bool IsEscapeVisible() => !IsWaiting && !TutorialUI.IsTutorialing();
    protected static bool IsWaiting => UIManager.Instance.IsConnecting || UIManager.Instance.IsLoading || AssetsBundleManager.Instance.IsDownloading();
    /// <summary>Whether Enter presses the golden button. On pages the player chooses, and does that with the pointer.</summary>
    public virtual bool TakesEnter => !EnableTopResident && !HasDone;
    /// <summary>Whether it may come up while somebody writes: keys that he strikes on are not meant for it.</summary>
    public virtual bool ComesUnasked => false;
    /// <summary>It has done what it was opened for: Enter closes it, and nobody pays again for striking it twice.</summary>
    public virtual bool HasDone => false;
    /// <summary>What is pressed there pays with energy, crystals or Gold Leaf, answers a question or binds others: whoever strikes on and on presses nothing there before he has rested for a moment, nor what has opened it once he comes back, but may go on with what he has begun. A window that names a price or asks for an amount is so by itself.</summary>
    public virtual bool IsSerious => ComesUnasked || HasPrice;
    /// <summary>A window that names a price, also one in coppers, or asks for an amount.</summary>
    internal bool HasPrice => hasBlackBg && SceneObject.GetBelow<IPrice>() is not null;
    /// <summary>Whether arrows lead from one control to the next. While somebody fights they move the hero.</summary>
    public virtual bool TakesArrows => true;
    /// <summary>Whether the player is asked something there: his first arrow leads away from the answer that Enter would give.</summary>
    public virtual bool IsQuestion => hasBlackBg && TakesEnter;
    /// <summary>Whether a press would only choose what is chosen already, in a row that is no list: Enter leads from there to the golden button.</summary>
    public virtual bool IsChosen(Selectable control) => false;
    /// <summary>Where they have led to, for whoever comes back to this screen. A screen may say where they begin.</summary>
    public Selectable? LedTo { get; set; }
    /// <summary>What was pressed there last, and its <see cref="ArrowWays.KindOf">kind</see>, until they lead elsewhere.</summary>
    internal (Selectable? Control, string? Kind)? Struck { get; set; }
    /// <summary>The same in a list, with how many stood beside each other there.</summary>
    internal (LoopScroll List, int Index, int InRow)? LedToCell { get; set; }
    /// <summary>What Enter presses where it finds no golden button, because there is only this way on.</summary>
    public virtual Button? GoesOn => null;
    /// <summary>Runs in every frame while this is the top screen.</summary>
    public virtual void DoJoystickEvent() => TapKeys.Use(this);
    public virtual void TopbarInitComplete(Topbar topbar) { }
    /// <summary>For screens that listen to the way home. Those in the guild's house close.</summary>
    public virtual void OnBackToHometop()
    {
        if (GuildSystem.Instance.MainSceneController is not null) OnClickCloseBtn();
    }

    public void SetInteractable(bool on) => Group.Interactable = on;

    /// <summary>Downloads have the device to themselves; the interface is silent meanwhile.</summary>
    public static void PlayUISE(SystemSE cue)
    {
        if (!AssetsBundleManager.Instance.IsDownloadingFromAfar) AudioManager.Instance.PlaySystemSE(cue);
    }
}
