namespace Varno.Screens.Weapons;

/// <summary>A value by its name, and how much that is of the most that there is.</summary>
public sealed class ValueBar : Component
{
    [TemplateField] public Color Fill;
    [Bound] private Text textName = null!, textValue = null!;
    [Bound] private Gauge bar = null!;

    public void Show(string key, int value, int most) => Show(key, value, Math.Max(1, most), value.Grouped());

    /// <summary>A time in seconds; the shorter it is, the longer its bar.</summary>
    public void ShowTime(string key, int milliseconds, int most) =>
        Show(key, Math.Max(0, most - milliseconds), most, $"{milliseconds / 1000f:0.0#}{Texts.GetStr("TIME_SECOND")}");

    public void Show(string key, float value, float most, string text)
    {
        (textName.Key, textValue.Value, bar.Amount) = (key, text, value / most);
        if (bar.Bar is { } filled) filled.Color = Fill;
    }
}
