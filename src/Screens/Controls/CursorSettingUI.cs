using Varno.Game.Controls;

namespace Varno.Screens.Controls;

/// <summary>How far the stick on the screen follows the pointer.</summary>
public sealed class CursorSettingUI : VarnoUIBase
{
    [Bound] private Slider sliderOfSensitivity = null!;

    public void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        sliderOfSensitivity.Value = VirtualAnalogStick.Sensitivity;
    }

    public void OnSensitivityChange(float value) => VirtualAnalogStick.Sensitivity = value;
}
