namespace Varno.Game;

/// <summary>A thing that gives experience, and how many of it are to be used. Holding it takes more, faster the longer it lasts.</summary>
public sealed class ExpItemSlot : Component
{
    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private Text textCount = null!, textExp = null!;
    [Bound] private ButtonHoldingHelper AddBtn = null!;
    [Bound] private SceneObject UnuseBtn = null!;

    private Func<int, bool>? _mayAdd;
    private Action? _changed;

    public ITEM_TABLE? Item { get; private set; }
    public int Used { get; private set; }
    public int Exp => Used * (int)(Item?.f_VALUE_X ?? 0);
    private int Held => Player.GetItemValue(Item!.n_ID);

    protected override void OnCreated() => AddBtn.Told += _ => Add();

    /// <param name="mayAdd">Asked before each one, with its worth; says why not, if it refuses.</param>
    public void Setup(ITEM_TABLE? item, Func<int, bool> mayAdd, Action changed)
    {
        (Item, Used, _mayAdd, _changed) = (item, 0, mayAdd, changed);
        SceneObject.IsOn = item is not null;
        if (item is null) return;
        icon.Setup(0, AssetBundleScriptableObject.Instance.GetIconItem(item.s_ICON), item.s_ICON, null, Held > 0);
        icon.SetRare(item.n_RARE);
        textExp.Value = $"+{((int)item.f_VALUE_X).Grouped()}";
        Show();
    }

    private void Add()
    {
        if (Item is null || Used > 0 && Used >= Held) return;
        if (Held > 0 && _mayAdd?.Invoke((int)Item.f_VALUE_X) != false)
        {
            Use(Used + 1, SystemSE.SELECT);
            return;
        }
        // A window tells why not; one of them is enough, however long the button is held.
        AddBtn.LetGo();
        if (Held == 0) ItemDetails.ShowNeeded(Item.n_ID, 1);
    }

    public void OnUnuse() => Use(0, SystemSE.BACK);

    /// <summary>Chooses an amount, as a button for the best mix does.</summary>
    public void Use(int amount, SystemSE sound = SystemSE.NONE)
    {
        Used = Math.Clamp(amount, 0, Held);
        if (sound != SystemSE.NONE) VarnoUIBase.PlayUISE(sound);
        Show();
        _changed?.Invoke();
    }

    private void Show()
    {
        textCount.Value = $"{Used.Grouped()}/{Held.Grouped()}";
        textCount.Color = Theme.Color(Held > 0 ? "ink" : "dust");
        UnuseBtn.IsOn = Used > 0;
    }
}
