namespace Varno.Screens;

/// <summary>The speed of the pointer. The desktop sets it, so nothing is kept here.</summary>
public sealed class CursorSettingUI : VarnoUIBase
{
    [Bound] private Slider sliderOfSensitivity = null!;

    public void Setup() => sliderOfSensitivity.Value = sliderOfSensitivity.Max;
    public void OnSensitivityChange(float value) { }
}
