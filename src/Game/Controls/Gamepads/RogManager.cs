namespace Varno.Game.Controls;

/// <summary>Gives three gamepads, which are clipped to the device, buttons of their own, until the player has saved a layout with them.</summary>
public sealed class RogManager : SceneSingleton<RogManager>
{
    /// <summary>What the system calls them.</summary>
    public static readonly string[] JoystickNames = ["ROG Kunai Gamepad", "ROG Kunai GamePad II", "ROG Kunai 3 Gamepad"];

    /// <summary>Their triggers are small, so that much lies on the sticks themselves.</summary>
    private static readonly (ButtonId Action, GamepadKey Key)[] Keys =
    [
        (ButtonId.UP, GamepadKey.AnalogL_Up), (ButtonId.DOWN, GamepadKey.AnalogL_Down),
        (ButtonId.LEFT, GamepadKey.AnalogL_Left), (ButtonId.RIGHT, GamepadKey.AnalogL_Right),
        (ButtonId.AIM_UP, GamepadKey.AnalogR_Up), (ButtonId.AIM_DOWN, GamepadKey.AnalogR_Down),
        (ButtonId.AIM_LEFT, GamepadKey.AnalogR_Left), (ButtonId.AIM_RIGHT, GamepadKey.AnalogR_Right),
        (ButtonId.SHOOT, GamepadKey.Btn_Up), (ButtonId.JUMP, GamepadKey.Btn_Down), (ButtonId.DASH, GamepadKey.Btn_Right),
        (ButtonId.SKILL0, GamepadKey.AnalogL), (ButtonId.SKILL1, GamepadKey.AnalogR), (ButtonId.FS_SKILL, GamepadKey.TriggerL1),
        (ButtonId.CHIP_SWITCH, GamepadKey.Unknown), (ButtonId.SELECT, GamepadKey.TriggerL2),
    ];

    private string _pluggedIn = "";

    /// <summary>Sets the keys for a gamepad that was plugged in, if it is one of the three and the player has no layout for it.</summary>
    public void UpdateDefaultJoystickMapping(string joystickName)
    {
        _pluggedIn = joystickName;
        if (!JoystickNames.Contains(joystickName) || Prefs.GetInt(joystickName) == 1) return;
        // Whoever also has a keyboard keeps its keys.
        foreach ((ButtonId action, GamepadKey key) in Keys)
        {
            string name = GamepadManager.Instance.KeyToJoystickName(GamepadType.XInput, key);
            KeyInput.Bind(InputManager.ButtonNames[(int)action], true, name.Length > 0 ? name : "None");
        }
    }

    /// <summary>The player has chosen buttons for it himself: they stay when it is plugged in again.</summary>
    public void SaveJoystickSetting()
    {
        if (JoystickNames.Contains(_pluggedIn)) Prefs.Set(_pluggedIn, 1);
    }

    public void ResetJoystickSetting() => Prefs.Delete(JoystickNames[0]);
}
