using Varno.Game.Weapons;

namespace Varno.Screens.Gear;

/// <summary>Takes gear apart that nobody wears: piece by piece, or a whole level at once.</summary>
public sealed class EquipmentDismantleUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_EquipmentDismantle");
    private const float CountTime = 0.3f;

    [Bound] private LoopScroll m_scrollRect = null!;
    [Bound] private EquipmentDismantleIcon m_equipmentIcon = null!;
    [Bound] private LevelList levels = null!;
    [Bound] private SceneObject emptyNote = null!;
    [Bound] private SceneObject[] places = [];
    [Bound] private CommonIconBase[] yields = [];
    [Bound] private Text chosenText = null!;
    [Bound] private Button m_confirmBtn = null!;

    private readonly HashSet<int> _chosen = [], _levelsOn = [];
    private (NetEquipmentInfo Piece, EQUIP_TABLE Row)[] _pieces = [];
    /// <summary>What the pieces chosen before would have brought, by item.</summary>
    private Dictionary<int, int> _last = [];

    private (NetEquipmentInfo Piece, EQUIP_TABLE Row)[] Chosen => [.. _pieces.Where(p => _chosen.Contains(p.Piece.EquipmentID))];

    /// <summary>Nothing is chosen at first, nor after pieces have gone.</summary>
    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        _chosen.Clear();
        _levelsOn.Clear();
        _pieces = [.. EquipHelper.Instance.GetListNetEquipmentExceptEquipped().AsEnumerable().Reverse()
            .Select(piece => (piece, Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row) ? row : null!)).Where(p => p.Item2 is not null)];
        emptyNote.IsOn = _pieces.Length == 0;
        m_scrollRect.Fill(m_equipmentIcon.SceneObject, _pieces.Length);
        levels.Show([.. _pieces.Select(p => p.Row.n_LV).Distinct().OrderDescending()], _levelsOn.Contains, ChooseLevel);
        ShowYield();
    }

    internal void Show(EquipIcon icon, SceneObject tick, int index)
    {
        NetEquipmentInfo piece = _pieces[index].Piece;
        GearIcons.Show(icon, piece, index, Choose);
        tick.IsOn = _chosen.Contains(piece.EquipmentID);
    }

    /// <summary>A level goes off with its last chosen piece.</summary>
    private void Choose(int index)
    {
        (NetEquipmentInfo piece, EQUIP_TABLE row) = _pieces[index];
        if (!_chosen.Remove(piece.EquipmentID)) _chosen.Add(piece.EquipmentID);
        if (!Chosen.Any(p => p.Row.n_LV == row.n_LV) && _levelsOn.Remove(row.n_LV)) levels.Refresh();
        ShowYield();
    }

    private void ChooseLevel(int level)
    {
        bool isOn = _levelsOn.Add(level);
        if (!isOn) _levelsOn.Remove(level);
        IEnumerable<int> all = _pieces.Where(p => p.Row.n_LV == level).Select(p => p.Piece.EquipmentID);
        if (isOn) _chosen.UnionWith(all);
        else _chosen.ExceptWith(all);
        ShowYield();
    }

    private void ShowYield()
    {
        m_scrollRect.Refresh();
        Dictionary<int, int> back = GearGrowth.TakeApart(Chosen, VarnoConst.Of);
        for (int i = 0; i < places.Length; i++)
        {
            places[i].IsOn = i < back.Count;
            Tweens.CancelOwner(yields[i]);
            if (i < back.Count) Count(yields[i], back.ElementAt(i));
        }
        _last = back;
        chosenText.Value = Texts.GetStr("GEAR_CHOSEN", _chosen.Count);
        m_confirmBtn.Interactable = _chosen.Count > 0;
    }

    private void Count(CommonIconBase icon, KeyValuePair<int, int> yield)
    {
        int before = _last.GetValueOrDefault(yield.Key);
        icon.SetItemWithAmount(yield.Key, before, ItemDetails.Show);
        Tweens.Value(icon, 0f, 1f, CountTime, part => icon.SetAmount(before + (int)((yield.Value - before) * part))).IgnoreTimeScale();
    }

    /// <summary>What is rare, or as good as the player can have it, doesn't go by one press.</summary>
    public void OnClickDismantleBtn()
    {
        int best = Data.EQUIP_TABLE_DICT.Values.Where(row => row.n_LV <= Player.GetLV()).Select(row => row.n_LV).DefaultIfEmpty(1).Max();
        NetEquipmentInfo[] dear = [.. Chosen.Where(p => p.Row.n_LV >= best || p.Row.n_RARE >= GearIcons.Rare).Select(p => p.Piece)];
        if (dear.Length > 0) UI.Open(EquipmentDismantleConfirm.Id, window => window.Setup(dear, StartDismantle));
        else StartDismantle();
    }

    private void StartDismantle()
    {
        if (_chosen.Count > 0) Net.Send(new DecomposeEquipmentReq { EquipmentIDList = [.. _chosen] }, answer =>
        {
            if (Exists(this)) Setup();
            RewardScreens.Show(answer.RewardEntities?.RewardList);
        });
    }
}

public sealed class EquipmentDismantleIcon : ScrollIndexCallback
{
    [Bound] private EquipIcon EquipIcon = null!;
    [Bound] private SceneObject m_selectedTick = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<EquipmentDismantleUI>()?.Show(EquipIcon, m_selectedTick, idx);
}

/// <summary>Shows once more what would be missed.</summary>
public sealed class EquipmentDismantleConfirm : VarnoUIBase
{
    public static readonly ScreenId<EquipmentDismantleConfirm> Id = new("UI_EquipmentDismantleConfirm");

    [Bound] private LoopScroll m_scrollRect = null!;
    [Bound] private EquipmentDismantleConfirmIcon m_equipmentIcon = null!;

    private Action? _confirmed;

    public override bool TakesEnter => false;

    internal NetEquipmentInfo[] Pieces { get; private set; } = [];

    public void Setup(NetEquipmentInfo[] pieces, Action confirmed)
    {
        (Pieces, _confirmed) = (pieces, confirmed);
        m_scrollRect.Fill(m_equipmentIcon.SceneObject, pieces.Length);
    }

    public void OnClickConfirmBtn()
    {
        if (IsLock) return;
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
        _confirmed?.Invoke();
    }
}

public sealed class EquipmentDismantleConfirmIcon : ScrollIndexCallback
{
    [Bound] private EquipIcon EquipIcon = null!;

    public override void ScrollCellIndex(int idx) => GearIcons.Show(EquipIcon, SceneObject.GetAbove<EquipmentDismantleConfirm>()?.Pieces.ElementAtOrDefault(idx));
}
