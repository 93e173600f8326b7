namespace Varno.Game;

/// <summary>Chooses how many: by a slider, one by one, faster while a button is held, or all at once.</summary>
public sealed class AmountChooser : Component
{
    /// <summary>What one press adds or takes.</summary>
    [TemplateField] public int Unit = 1;
    [Bound] private Slider slider = null!;
    [Bound] private Text textAmount = null!;
    [Bound] private ButtonHoldingHelper btnLess = null!, btnMore = null!;

    private Action<int>? _changed;

    public int Amount => (int)slider.Value;

    protected override void OnCreated()
    {
        btnLess.Told += by => slider.Value -= Step(by);
        btnMore.Told += by => slider.Value += Step(by);
        slider.Changed.Add(_ => Show());
    }

    /// <summary>Between two amounts, of which the lower one holds if there is no more to choose.</summary>
    public void Setup(int least, int most, int amount, Action<int>? changed = null)
    {
        _changed = null;
        (slider.Min, slider.Max) = (least, Math.Max(least, most));
        (slider.Value, slider.Interactable) = (amount, most > least);
        _changed = changed;
        Show();
    }

    public void OnLeast() => slider.Value = slider.Min;
    public void OnMost() => slider.Value = slider.Max;

    private float Step(object? told) => Unit * (told is float value ? value : 1);

    private void Show()
    {
        textAmount.Value = Amount.Grouped();
        _changed?.Invoke(Amount);
    }
}
