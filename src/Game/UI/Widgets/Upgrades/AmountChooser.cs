namespace Varno.Game;

/// <summary>Chooses how many: by a slider, one by one, faster while a button is held, or all at once.</summary>
public sealed class AmountChooser : Component, IPrice
{
    /// <summary>What one press adds or takes.</summary>
    [TemplateField] public int Unit = 1;
    /// <summary>The key of a text that says the amount; without it the number stands alone.</summary>
    [TemplateField] public string Says = "";
    [Bound] private Slider slider = null!;
    [Bound] private Text textAmount = null!;
    [Bound] private ButtonHoldingHelper btnLess = null!, btnMore = null!;
    [Bound(Optional = true)] private Button? btnLeast, btnMost;

    private Action<int>? _changed;
    private int[] _stops = [];
    private bool _isSet;

    public int Amount => (int)slider.Value;
    /// <summary>The plus, as long as there is more to choose.</summary>
    public Button? More => btnMore.SceneObject.Get<Button>() is { Interactable: true } more ? more : null;

    protected override void OnCreated()
    {
        btnLess.Told += by => slider.Value -= Step(by);
        btnMore.Told += by => slider.Value += Step(by);
        slider.Changed.Add(_ =>
        {
            Show();
            if (_isSet) return;
            _changed?.Invoke(Amount);
            UISounds.Count();
        });
    }

    /// <summary>Between two amounts, of which the lower one holds if there is no more to choose.</summary>
    public void Setup(int least, int most, int amount, Action<int>? changed = null)
    {
        _changed = changed;
        _isSet = true;
        (slider.Min, slider.Max) = (least, Math.Max(least, most));
        (slider.Value, slider.Interactable) = (amount, most > least);
        _isSet = false;
        foreach (Button button in SceneObject.GetAllBelow<Button>()) button.Interactable = most > least;
        Show();
        _changed?.Invoke(Amount);
    }

    /// <summary>Stands at what was chosen elsewhere, and tells nobody.</summary>
    public void Follow(int amount)
    {
        _isSet = true;
        slider.Value = amount;
        _isSet = false;
    }

    public void OnLeast() => Go(slider.Min);
    public void OnMost() => Go(_stops.Where(stop => stop > Amount && stop < slider.Max).DefaultIfEmpty((int)slider.Max).Min());

    /// <summary>Amounts at which the button for the most stops first: more is only for those who ask for it again.</summary>
    public void StopAt(IEnumerable<int> amounts) => _stops = [.. amounts];

    /// <summary>Tells also when it stands there already: what belongs to the amount may have changed since. The button can't be pressed again then, and arrows go on to what the amount is for.</summary>
    private void Go(float amount)
    {
        if (Amount == (int)amount) _changed?.Invoke(Amount);
        else slider.Value = amount;
        if (SceneObject.GetAbove<VarnoUIBase>() is { } screen) screen.LedTo = ArrowWays.GoldenOf(screen);
    }

    private float Step(object? told) => Unit * (told is float value ? value : 1);

    private void Show()
    {
        textAmount.Value = Says.Length > 0 ? Texts.GetStr(Says, Amount.Grouped()) : Amount.Grouped();
        Allow(Amount > slider.Min, btnLess, btnLeast);
        Allow(Amount < slider.Max, btnMore, btnMost);
    }

    private static void Allow(bool isOfUse, params ReadOnlySpan<Component?> buttons)
    {
        foreach (Component? button in buttons)
            if (button?.SceneObject.Get<Button>() is { } pressed) pressed.Interactable = isOfUse;
    }
}
