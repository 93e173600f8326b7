using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>The screen of one thing out of a collection: it stands at the left, and a page for each way to make it better lies at the right. Arrows lead to its neighbours in the list.</summary>
public abstract class ShowcaseUI : VarnoUIBase
{
    [Bound] protected ShowcaseStand stand = null!;
    [Bound] private Toggle[] tabs = [];
    [Bound] private ShowcasePage[] pages = [];

    private int _page;

    /// <summary>The thing on show.</summary>
    public int Shown { get; private set; }

    /// <summary>What the arrows lead through, in order.</summary>
    protected abstract IReadOnlyList<int> Neighbours { get; }
    /// <summary>Puts the thing, its name and its values on the stand.</summary>
    protected abstract void Present(ShowcaseStand stand);

    protected void Begin(int id, int page = 0)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        (Shown, _page) = (id, Math.Clamp(page, 0, pages.Length - 1));
        for (int i = 0; i < tabs.Length; i++) tabs[i].SetQuietly(i == _page);
        for (int i = 0; i < pages.Length; i++) pages[i].SceneObject.IsOn = i == _page;
        Refresh();
    }

    /// <summary>Shows what the thing is now, after anything has changed it.</summary>
    public void Refresh()
    {
        if (!Exists(this) || Shown == 0) return;
        Present(stand);
        stand.ShowArrows(Neighbours.Count > 1);
        pages[_page].Refresh();
    }

    public void OnTab(int page)
    {
        if (Shown == 0 || page == _page || page >= pages.Length) return;
        pages[_page].SceneObject.IsOn = false;
        _page = page;
        pages[page].SceneObject.IsOn = true;
        pages[page].Refresh();
    }

    /// <summary>The neighbour before or after it; behind the last comes the first.</summary>
    internal void Step(int by)
    {
        IReadOnlyList<int> all = Neighbours;
        if (all.Count < 2) return;
        int at = 0;
        while (at < all.Count && all[at] != Shown) at++;
        PlayUISE(SystemSE.TURN);
        Shown = all[(at % all.Count + by + all.Count) % all.Count];
        foreach (ShowcasePage page in pages) page.Forget();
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

/// <summary>The left side: the model before the evening, with name, rank, stars and power.</summary>
public sealed class ShowcaseStand : Component
{
    [Bound] public ModelFigure Figure = null!;
    [Bound] private ModelRotateDrag objDrag = null!;
    [Bound] private Text textName = null!, textPower = null!;
    [Bound] private Image imgRare = null!;
    [Bound] private StarClearComponent stars = null!;
    [Bound] private SceneObject[] arrows = [];

    private static readonly string[] Ranks = ["Dummy", "D", "C", "B", "A", "S", "SS"];

    protected override void OnCreated() => Figure.Turner = objDrag;

    public void Show(string name, int rarity, int star, int power)
    {
        (textName.Value, textPower.Value) = (name, power.Grouped());
        imgRare.LoadCommon("UI_Common_word_" + Ranks[rarity], Color.White);
        stars.SetActiveStar(star);
    }

    internal void ShowArrows(bool on)
    {
        foreach (SceneObject arrow in arrows) arrow.IsOn = on;
    }

    public void OnStep(int by) => SceneObject.GetAbove<ShowcaseUI>()!.Step(by);
}
