namespace Varno.Screens.Weapons;

/// <summary>Gives back what went into a thing for crystals. The player ticks the kinds of growth that are to go, and sees what returns.</summary>
public abstract class TakeOutUI : VarnoUIBase
{
    [Bound] private Toggle[] parts = [];
    [Bound] private CommonIconBase[] takeoutitems = [];
    [Bound] private SceneObject[] places = [];
    [Bound] private PriceTag fee = null!;
    [Bound] private Button TakeOutBtn = null!;

    private bool _isSetUp;

    /// <summary>The kinds that are ticked, a bit each.</summary>
    private int Chosen => parts.Select((part, i) => part.IsOn ? 1 << i : 0).Sum();

    /// <summary>What comes back for some of the kinds, and its price.</summary>
    protected abstract (Dictionary<int, int> Items, int Crystals) Reckon(int chosen);
    /// <summary>Asks the server for it, and passes on what came back.</summary>
    protected abstract void Send(int chosen, Action<NetRewardsEntity?> back);

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (Toggle part in parts) part.Changed.Add(_ => Show());
    }

    protected void Begin()
    {
        _isSetUp = true;
        Show();
    }

    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned() => Show();

    private void Show()
    {
        if (!_isSetUp) return;
        (Dictionary<int, int> items, int price) = Reckon(Chosen);
        int shown = 0;
        foreach ((int item, int amount) in items.Take(places.Length))
        {
            places[shown].IsOn = true;
            takeoutitems[shown++].SetItemWithAmount(item, amount, ItemDetails.Show);
        }
        while (shown < places.Length) places[shown++].IsOn = false;
        TakeOutBtn.Interactable = fee.Show(VarnoConst.ITEMID_FREE_JEWEL, price) && items.Count > 0;
    }

    public void OnTakeOut()
    {
        if (IsLock) return;
        Send(Chosen, back =>
        {
            if (Exists(this)) OnClickCloseBtn();
            RewardScreens.Show(back?.RewardList);
        });
    }
}
