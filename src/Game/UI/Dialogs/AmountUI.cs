namespace Varno.Game;

/// <summary>Asks for an amount.</summary>
public sealed class AmountUI : VarnoUIBase
{
    public static readonly ScreenId<AmountUI> Id = new("UI_Amount");

    [Bound] private Text textTitle = null!;
    [Bound] private AmountChooser amount = null!;
    [Bound] private Button confirmBtn = null!;

    private Action<int>? _confirmed;

    public void Setup(string titleKey, int least, int most, Action<int> confirmed)
    {
        (textTitle.Key, _confirmed) = (titleKey, confirmed);
        amount.Setup(least, most, least, chosen => confirmBtn.Interactable = chosen > 0);
    }

    public void OnClickConfirm()
    {
        if (IsLock) return;
        int chosen = amount.Amount;
        OnClickCloseBtn();
        _confirmed?.Invoke(chosen);
    }
}
