using Varno.Screens.Gallery;
using Varno.Screens.Rewards;

namespace Varno.Screens.Heroes;

/// <summary>The screen of one thing out of a collection: it stands at the left, and a page for each way to make it better lies at the right. A strip below it leads to its neighbours in the list.</summary>
public abstract class ShowcaseUI : VarnoUIBase
{
    /// <summary>How long a page takes to appear, and a new star to be lit.</summary>
    private const float Fade = 0.2f, Dawn = 0.4f;

    [Bound] protected ShowcaseStand stand = null!;
    [Bound] private Toggle[] tabs = [];
    [Bound] private ShowcasePage[] pages = [];
    [Bound(Optional = true)] private ShelfBook? book;

    private TabMark[] _marks = [];
    private int _page;

    /// <summary>The thing on show.</summary>
    public int Shown { get; private set; }

    /// <summary>What the strip leads through, in order.</summary>
    public int[] Neighbours { get; private set; } = [];
    /// <summary>Works that order out.</summary>
    protected abstract int[] Sort();
    /// <summary>Draws one of them.</summary>
    protected internal abstract void ShowNeighbour(CommonIconBase icon, int id);
    /// <summary>Puts the thing, its name and its values on the stand.</summary>
    protected abstract void Present(ShowcaseStand stand);
    /// <summary>Why a page is still closed for the thing on show, or null.</summary>
    protected virtual string? WhyClosed(int page) => null;
    /// <summary>Whether something could be made better there right now.</summary>
    protected virtual bool IsWorthALook(int page) => false;

    /// <summary>For pages that open with the player's level.</summary>
    protected static string? OpensAt(int level) => Player.GetLV() < level ? Texts.GetStr("RESTRICT_PLAYER_RANK", level) : null;

    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned() => Refresh();

    /// <param name="page">Whoever asks for a page gets it, open or not.</param>
    protected void Begin(int id, int page = 0)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        if (_marks.Length == 0) _marks = stand.Mark(tabs);
        Shown = id;
        Turn(Math.Clamp(page, 0, pages.Length - 1));
        Refresh();
        // Whoever was led to the page on which it grows begins there.
        LedTo ??= pages[_page].SceneObject.GetBelow<FeedingPanel>()?.Begins;
        FillStrip();
    }

    protected void FillStrip()
    {
        Neighbours = Sort();
        // What the list leaves out stands before all that it holds.
        if (!Neighbours.Contains(Shown)) Neighbours = Shown > 0 ? [Shown, .. Neighbours] : [];
        Selectable? chosen = stand.FillStrip(Neighbours, Shown);
        // Arrows begin with the thing on show: from the first one, Enter would turn to that.
        LedTo ??= chosen;
    }

    /// <summary>Arrows go on from the thing on show, where one more stroke changes nothing.</summary>
    internal void LeadToShown() => LedTo = stand.IconAt(Array.IndexOf(Neighbours, Shown));

    /// <summary>The same for a part of it that has grown, unless more can be chosen: where nothing pays for the next step only its price lies beside the button, and one more stroke would lead to buying coppers.</summary>
    internal void LeadOnFrom(Component part)
    {
        if (pages[_page].SceneObject.GetBelow<AmountChooser>()?.More is null) LedTo = part.SceneObject.GetBelow<Selectable>();
    }

    /// <summary>The thing has just become the player's own, and stands among those.</summary>
    internal void Joined()
    {
        if (!Exists(this)) return;
        FillStrip();
        Improved(Improvement.Own);
    }

    private void Turn(int page)
    {
        _page = page;
        for (int i = 0; i < tabs.Length; i++) tabs[i].SetQuietly(i == page);
        for (int i = 0; i < pages.Length; i++) pages[i].SceneObject.IsOn = i == page;
    }

    /// <summary>Shows what the thing is now, after anything has changed it.</summary>
    public void Refresh()
    {
        if (!Exists(this) || Shown == 0) return;
        Present(stand);
        stand.RefreshStrip();
        RefreshTabs();
        pages[_page].Refresh();
        book?.Refresh();
    }

    private void RefreshTabs()
    {
        for (int i = 0; i < _marks.Length; i++)
        {
            string? closed = WhyClosed(i);
            _marks[i].Show(closed, closed is null && IsWorthALook(i));
        }
    }

    /// <summary>The thing got better: the page shows what it is now, and light falls on it. Where only a part of it did, the light falls there. A new star is lit when the thing has shone, and the page tells only then.</summary>
    protected internal virtual void Improved(Improvement kind = Improvement.Model, Component? part = null)
    {
        if (!Exists(this)) return;
        bool isStar = kind == Improvement.Star;
        if (!isStar) Refresh();
        if (part is not null) LeadOnFrom(part);
        // Where it was put together stands now what takes it along.
        else if (kind == Improvement.Own) LeadToShown();
        this.Celebrate((part ?? stand.Figure).Transform.Position, part is not null ? Improvement.Icon : isStar ? Improvement.Model : kind);
        if (!isStar) return;
        Rest(true);
        Tweens.Call(this, Dawn, () =>
        {
            Rest(false);
            Refresh();
            LeadToShown();
            ShineOnStar();
        }).IgnoreTimeScale();
    }

    /// <summary>Nothing answers until the star is lit: the next one would be paid for unseen.</summary>
    private void Rest(bool on)
    {
        IsLock = on;
        SetInteractable(!on);
    }

    /// <summary>A star came along with whatever else was won.</summary>
    internal void ShineOnStar()
    {
        if (Exists(this)) this.Celebrate(stand.LastStar, Improvement.Star);
    }

    public void OnTab(int page)
    {
        if (Shown == 0 || page == _page || page >= pages.Length) return;
        pages[_page].SceneObject.IsOn = false;
        _page = page;
        pages[page].SceneObject.IsOn = true;
        // Whatever the last page tried on comes off.
        Present(stand);
        pages[page].Refresh();
        pages[page].SceneObject.GetOrAdd<CanvasGroup>().FadeIn(Fade);
    }

    /// <summary>Turns to a neighbour; the page stays the same if the neighbour has it.</summary>
    protected internal virtual void Choose(int id)
    {
        if (id == Shown) return;
        PlayUISE(SystemSE.TURN);
        this.StopCelebrating();
        Shown = id;
        foreach (ShowcasePage page in pages) page.Forget();
        if (WhyClosed(_page) is not null) Turn(0);
        Refresh();
    }

    public override void SetCanvas(bool enable)
    {
        base.SetCanvas(enable);
        stand.Figure.SetActive(enable);
    }
}

/// <summary>A page about the thing on show.</summary>
public abstract class ShowcasePage : Component
{
    /// <summary>Shows the thing as it is now.</summary>
    public abstract void Refresh();
    /// <summary>Another thing comes: what was chosen for the last one goes.</summary>
    public virtual void Forget() { }
}

/// <summary>A page that knows its screen.</summary>
public abstract class ShowcasePage<T> : ShowcasePage where T : ShowcaseUI
{
    protected T Screen => field ??= SceneObject.GetAbove<T>()!;
}

/// <summary>The left side: the model before the evening, with name, rank, stars and power, and the neighbours below it.</summary>
public sealed class ShowcaseStand : Component
{
    private const int Visible = 8;

    [Bound] public ModelFigure Figure = null!;
    [Bound] private ModelRotateDrag objDrag = null!;
    [Bound] private RankNameStars Badge = null!;
    [Bound] private CountingText textPower = null!;
    [Bound] private SceneObject power = null!, bar = null!;
    [Bound] private LoopScroll strip = null!;
    [Bound] private ShowcaseCell cell = null!;
    [Bound(Optional = true)] private TabMark? tabMark;

    private int _star;

    protected override void OnCreated() => Figure.Turner = objDrag;

    /// <summary>Puts a mark on each tab, if there are any for this kind of thing.</summary>
    internal TabMark[] Mark(Toggle[] tabs) => tabMark is null ? [] : [.. tabs.Select(tab =>
    {
        SceneObject mark = tabMark.SceneObject.Copy(tab.Transform);
        mark.IsOn = true;
        return mark.Get<TabMark>()!;
    })];

    /// <param name="battlePower">Null for what has none of its own.</param>
    public void Show(string name, int rarity, int star, int? battlePower = null)
    {
        _star = star;
        Badge.Setup(rarity, name, star);
        power.IsOn = battlePower is not null;
        if (battlePower is { } value) textPower.Set(value);
    }

    /// <summary>Where the last star that is lit stands.</summary>
    internal Vector3 LastStar => Badge.GetStarPosition(_star - 1);

    /// <summary>Gives the icon of what is shown.</summary>
    internal Selectable? FillStrip(int[] all, int shown)
    {
        int at = Array.IndexOf(all, shown);
        bar.IsOn = all.Length > 0;
        strip.Fill(cell.SceneObject, all.Length);
        if (at >= Visible / 2) strip.Refill(at - Visible / 4);
        return IconAt(at);
    }

    internal Selectable? IconAt(int place) => strip.Bring(place)?.SceneObject.GetBelow<Selectable>();

    internal void RefreshStrip() => strip.Refresh();
}

/// <summary>A neighbour in the strip.</summary>
public sealed class ShowcaseCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private SceneObject chosen = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<ShowcaseUI>() is not { } screen || idx >= screen.Neighbours.Length) return;
        screen.ShowNeighbour(icon, screen.Neighbours[idx]);
        chosen.IsOn = screen.Neighbours[idx] == screen.Shown;
    }
}

/// <summary>What lies on a tab: a lock that tells when it opens, or the red mark.</summary>
public sealed class TabMark : Component
{
    [Bound] private SceneObject closed = null!, news = null!;

    private string _why = "";

    internal void Show(string? why, bool isNews) => (_why, closed.IsOn, news.IsOn) = (why ?? "", why is not null, isNews);

    public void OnClosed() => VarnoGameManager.ShowTipDialog(_why);
}
