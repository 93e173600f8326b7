using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>The page of a collection: a grid of icons with its order, a direction, and a way to pin. Heroes, weapons, chips and cards only tell what differs.</summary>
public abstract class CollectionUI : VarnoUIBase
{
    private const int Visible = 24;

    [Bound] protected LoopScroll scrollRect = null!;
    [Bound] private CollectionCell cell = null!;
    [Bound] private CollectionTools tools = null!;
    [Bound(Optional = true)] private SceneObject? emptyNote;

    /// <summary>How many are shown, and how many of them the player has.</summary>
    protected abstract (int Shown, int Owned) Counts { get; }
    protected abstract bool Descend { get; set; }
    protected virtual string CountText => $"{Counts.Owned}/{Counts.Shown}";
    /// <summary>The key of the text that names the order.</summary>
    protected abstract string OrderName { get; }
    protected abstract void Sort();
    /// <summary>Draws one of them.</summary>
    protected internal abstract void Show(CommonIconBase icon, int index);
    public abstract void OnClickSortBtn();

    /// <summary>While this is on, a click pins instead of opening.</summary>
    protected bool IsPinning => tools.IsPinning;

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        RefreshMenu();
    }

    /// <summary>Sorts by the saved choice and begins at the top.</summary>
    public void RefreshMenu()
    {
        if (!Exists(this)) return;
        Sort();
        int shown = Counts.Shown;
        tools.Show(CountText, OrderName, Descend);
        emptyNote.Show(shown == 0);
        scrollRect.Vertical = !TurtorialUI.IsTutorialing();
        scrollRect.Fill(cell.SceneObject, Visible, shown);
    }

    /// <summary>Shows what has become of them after a look at one, where the player left the list.</summary>
    protected void Renew()
    {
        if (!Exists(this)) return;
        Vector2 place = scrollRect.Normalized;
        RefreshMenu();
        scrollRect.Normalized = place;
    }

    /// <summary>Draws what is shown again, where the player left it.</summary>
    public void RefreshCells()
    {
        if (Exists(this)) scrollRect.Refresh();
    }

    internal void Turn()
    {
        PlayUISE(SystemSE.TURN);
        Descend = !Descend;
        RefreshMenu();
    }

    protected internal virtual void SwitchPinning()
    {
        PlayUISE(tools.IsPinning ? SystemSE.BACK : SystemSE.SELECT);
        tools.IsPinning = !tools.IsPinning;
        RefreshCells();
    }

    /// <summary>Pins what the player has; of the rest it says so.</summary>
    protected void Pin(bool owned, Action<Callback> change)
    {
        PlayUISE(SystemSE.SELECT);
        if (owned) change(RefreshCells);
        else VarnoGameManager.ShowTipDialogByKey("NOT_HAVE");
    }
}

/// <summary>One place in the grid.</summary>
public sealed class CollectionCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<CollectionUI>()?.Show(icon, idx);
}
