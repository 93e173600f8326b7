namespace Varno.Game.Heroes;

/// <summary>Lets the player choose how heroes are sorted and which of them are shown.</summary>
public class CommonCharacterSortFilterUI : VarnoUIBase
{
    public static readonly ScreenId<CommonCharacterSortFilterUI> Id = new("UI_CommonCharacterSortFilter");

    /// <summary>Tells the choice once the player confirms it.</summary>
    public event Action<CharacterHelper.SortType, CharacterHelper.SortStatus>? OnConfirmEvent;

    [Bound] protected Toggle[] _toggleSortType = null!;
    [Bound] protected Toggle[] _toggleSortStatus = null!;

    private CharacterHelper.SortType _sortType;
    private CharacterHelper.SortStatus _sortStatus;
    /// <summary>From then on it is the player who chooses, and hears it.</summary>
    private bool _isInitialized;

    protected override void OnCreated()
    {
        base.OnCreated();
        Listen(_toggleSortType, OnToggleSortTypeSelected);
        Listen(_toggleSortStatus, OnToggleSortStatusSelected);
    }

    private static void Listen(Toggle[] toggles, Action<int> chosen)
    {
        for (int i = 0; i < toggles.Length; i++)
        {
            int value = i;
            toggles[i].Changed.Add(on =>
            {
                if (on) chosen(value);
            });
        }
    }

    public void Setup(CharacterHelper.SortType sortType, CharacterHelper.SortStatus sortStatus)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        Init(sortType, sortStatus);
        _isInitialized = true;
    }

    public void Init(CharacterHelper.SortType sortType, CharacterHelper.SortStatus sortStatus)
    {
        (_sortType, _sortStatus) = (sortType, sortStatus);
        _toggleSortType[(int)sortType].IsOn = _toggleSortStatus[(int)sortStatus].IsOn = true;
    }

    public void OnToggleSortTypeSelected(int param) => Take(ref _sortType, (CharacterHelper.SortType)param);
    public void OnToggleSortStatusSelected(int param) => Take(ref _sortStatus, (CharacterHelper.SortStatus)param);

    private void Take<T>(ref T now, T chosen) where T : struct, Enum
    {
        if (_isInitialized && !now.Equals(chosen)) PlayUISE(SystemSE.SELECT);
        now = chosen;
    }

    public void OnClickConfirmButton()
    {
        if (IsLock) return;
        OnConfirmEvent?.Invoke(_sortType, _sortStatus);
        PlayUISE(SystemSE.OK);
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
    }
}
