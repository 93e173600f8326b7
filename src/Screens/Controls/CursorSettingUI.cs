using Varno.Game.Controls;

namespace Varno.Screens.Controls;

/// <summary>How far the stick on the screen follows the pointer.</summary>
public sealed class CursorSettingUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_CursorEditor");

    [Bound] private Slider sliderOfSensitivity = null!;

    public override void Setup() => sliderOfSensitivity.Value = VirtualAnalogStick.Sensitivity;

    public void OnSensitivityChange(float value) => VirtualAnalogStick.Sensitivity = value;
}
