using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>The page of a collection: a grid of icons with its order, a direction, and a way to pin. Heroes, weapons, chips and cards only tell what differs.</summary>
public abstract class CollectionUI : VarnoUIBase, ISortedPage
{
    [Bound] protected LoopScroll scrollRect = null!;
    [Bound] private CollectionCell cell = null!;
    [Bound] private CollectionTools tools = null!;
    [Bound(Optional = true)] private SceneObject? emptyNote;

    private IReadOnlyList<int> _shown = [];
    private CallbackIdx? _choose;

    protected abstract IListOrder Order { get; }
    /// <summary>The ids of all that is shown, by the saved order.</summary>
    protected abstract IReadOnlyList<int> Sort();
    protected abstract bool IsOwned(int id);
    protected abstract void Show(CommonIconBase icon, int id, CallbackIdx choose);
    protected abstract void Open(int id);
    /// <summary>Pins one that the player owns, or takes its pin away.</summary>
    protected virtual void Pin(int id, Callback done) { }
    /// <summary>What is said while nothing is shown; null for what the layout says.</summary>
    protected virtual string? NoneKey => null;
    protected virtual string CountText => $"{_shown.Count(IsOwned)}/{_shown.Count}";
    protected virtual bool IsTooMuch => false;

    /// <summary>While this is on, a click pins instead of opening.</summary>
    protected bool IsPinning => tools.IsPinning;

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        RefreshMenu();
    }

    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned()
    {
        // What a lesson points at stays where it is.
        if (TutorialUI.IsTutorialing()) RefreshCells();
        else Renew();
    }

    protected override void OnRemoved() => VarnoPlayerLocalData.Instance.Save();

    /// <summary>Sorts by the saved choice and begins at the top.</summary>
    public void RefreshMenu()
    {
        if (!Exists(this)) return;
        ShowOrder();
        scrollRect.Fill(cell.SceneObject, _shown.Count);
    }

    private void ShowOrder()
    {
        _shown = Sort();
        tools.Show(CountText, Order.Name, Order.Descend, IsTooMuch);
        emptyNote.Show(_shown.Count == 0);
        if (NoneKey is { } words && emptyNote?.GetBelow<Text>() is { } note) note.Key = words;
        scrollRect.Vertical = !TutorialUI.IsTutorialing();
    }

    /// <summary>Shows what has become of them, where the player left the list.</summary>
    private void Renew()
    {
        if (!Exists(this)) return;
        ShowOrder();
        scrollRect.Renew(cell.SceneObject, _shown.Count);
    }

    /// <summary>Draws what is shown again, where the player left it.</summary>
    public void RefreshCells()
    {
        if (Exists(this)) scrollRect.Refresh();
    }

    internal void ShowAt(CommonIconBase icon, int index) => Show(icon, _shown[index], _choose ??= Choose);

    private void Choose(int id)
    {
        if (!IsPinning)
        {
            Open(id);
            return;
        }
        PlayUISE(SystemSE.SELECT);
        if (IsOwned(id)) Pin(id, RefreshCells);
        else VarnoGameManager.ShowTipDialogByKey("NOT_HAVE");
    }

    public void OnClickSortBtn() => Order.Ask(RefreshMenu);

    public void Turn()
    {
        PlayUISE(SystemSE.TURN);
        Order.Descend = !Order.Descend;
        RefreshMenu();
    }

    public virtual void SwitchPinning()
    {
        PlayUISE(tools.IsPinning ? SystemSE.BACK : SystemSE.SELECT);
        tools.IsPinning = !tools.IsPinning;
        RefreshCells();
    }
}

/// <summary>One place in the grid.</summary>
public sealed class CollectionCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<CollectionUI>()?.ShowAt(icon, idx);
}
