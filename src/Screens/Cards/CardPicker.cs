using Varno.Game.Weapons;

namespace Varno.Screens.Cards;

/// <summary>A grid of cards of which the player chooses one or some. Chosen cards stay chosen while the order or the colours change, unless they are to be lost.</summary>
public sealed class CardPicker : Component
{
    private const float Down = 270, Up = 90;

    [Bound] private LoopScroll list = null!;
    [Bound] private CardPickerCell cell = null!;
    [Bound(Optional = true)] private SceneObject? emptyNote;
    [Bound(Optional = true)] private Text? textOrder, textChosen;
    [Bound(Optional = true)] private RectTransform? orderArrow;

    private readonly List<int> _chosen = [];
    private IReadOnlyList<NetCardInfo> _source = [];
    private List<NetCardInfo> _shown = [];
    private CardOrder? _order;
    private Action? _changed;
    private int _most, _hero;
    private bool _areLost;

    /// <summary>Other cards may be in sight, or the same in another order.</summary>
    public event Action? Sorted;

    public IReadOnlyList<NetCardInfo> Shown => _shown;
    public List<NetCardInfo> Chosen => [.. _chosen.Select(number => Net.dicCard.GetValueOrDefault(number)?.netCardInfo).OfType<NetCardInfo>()];

    /// <summary>Shows cards, none of them chosen.</summary>
    /// <param name="order">Without one they stand as they come.</param>
    /// <param name="most">How many may be chosen. Of one the last click counts; of none there are no clicks.</param>
    /// <param name="areLost">The player won't have the chosen cards any more, so none of them may be out of sight.</param>
    internal void Fill(IEnumerable<NetCardInfo> cards, CardOrder? order, int most, Action? changed = null, int hero = 0, bool areLost = false)
    {
        (_source, _order, _most, _changed, _hero, _areLost) = ([.. cards], order, most, changed, hero, areLost);
        _chosen.Clear();
        Sort();
    }

    /// <summary>Chooses these cards and no others.</summary>
    public void Choose(IEnumerable<int> numbers)
    {
        _chosen.Clear();
        _chosen.AddRange(numbers);
        Changed();
    }

    private void Sort()
    {
        EquipHelper.Instance.ResetCardEquipCharInfo();
        _shown = _order?.Sort(_source, _hero) ?? [.. _source];
        emptyNote.Show(_shown.Count == 0);
        if (emptyNote?.GetBelow<Text>() is { } note) note.Key = _source.Count == 0 && Net.dicCard.Count > 0 ? "NO_CARD_FITS" : CardAlbum.NoneKey;
        if (textOrder is not null) textOrder.Key = _order!.Name;
        if (orderArrow is not null) orderArrow.LocalEuler = new(0, 0, _order!.Descend ? Down : Up);
        list.Fill(cell.SceneObject, _shown.Count);
        Sorted?.Invoke();
        if (_areLost && _chosen.RemoveAll(number => !_shown.Exists(card => card.CardSeqID == number)) > 0) Changed();
        else ShowCount();
    }

    internal void Show(CommonIconBase icon, CardMarks marks, int index)
    {
        CardIcons.Show(icon, _shown[index], _most > 0 ? Click : null);
        marks.Show(_shown[index], _chosen.Contains(_shown[index].CardSeqID));
    }

    private void Click(int number)
    {
        if (!_chosen.Remove(number))
        {
            if (_most == 1) _chosen.Clear();
            if (_chosen.Count >= _most) return;
            _chosen.Add(number);
        }
        VarnoUIBase.PlayUISE(SystemSE.SELECT);
        Changed();
    }

    private void Changed()
    {
        list.Refresh();
        ShowCount();
        _changed?.Invoke();
    }

    private void ShowCount()
    {
        if (textChosen is not null) textChosen.Value = _most < int.MaxValue ? Texts.GetStr("ALREADY_SELECTED_COUNT", _chosen.Count, _most) : Texts.GetStr("CARDS_CHOSEN", _chosen.Count);
    }

    public void OnClickSortBtn() => _order!.Ask(Sort);

    public void OnSortOrder()
    {
        VarnoUIBase.PlayUISE(SystemSE.TURN);
        _order!.Descend = !_order.Descend;
        Sort();
    }
}

public sealed class CardPickerCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private CardMarks marks = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<CardPicker>()?.Show(icon, marks, idx);
}
