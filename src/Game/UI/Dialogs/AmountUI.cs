namespace Varno.Game;

/// <summary>Asks for an amount.</summary>
public sealed class AmountUI : VarnoUIBase
{
    public static readonly ScreenId<AmountUI> Id = new("UI_Amount");

    [Bound] private Text textTitle = null!, textGain = null!;
    [Bound] private AmountChooser amount = null!;
    [Bound] private Button confirmBtn = null!;

    private Action<int>? _confirmed;

    /// <param name="gain">Says what an amount brings.</param>
    public void Setup(string titleKey, int least, int most, Action<int> confirmed, Func<int, string>? gain = null)
    {
        (textTitle.Key, _confirmed) = (titleKey, confirmed);
        amount.Setup(least, most, least, chosen =>
        {
            textGain.Value = gain?.Invoke(chosen) ?? "";
            confirmBtn.Interactable = chosen > 0;
        });
    }

    public void OnClickConfirm()
    {
        if (IsLock) return;
        int chosen = amount.Amount;
        OnClickCloseBtn();
        _confirmed?.Invoke(chosen);
    }
}
