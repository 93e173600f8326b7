namespace Varno.Game.Controls;

/// <summary>The makes of gamepad whose buttons are known by name.</summary>
public enum GamepadType { Unknown = 0, Xbox = 10, XboxOne = 11, PS4_Wired = 21, PS4_Wireless = 22, NSPro = 30, XInput = 40 }

/// <summary>The buttons of any gamepad by their place.</summary>
public enum GamepadKey
{
    Unknown, Btn_Up, Btn_Down, Btn_Left, Btn_Right, TriggerR1, TriggerR2, TriggerL1, TriggerL2, AnalogL, AnalogR, Start, Option, Home, Special,
    AnalogL_Up, AnalogL_Down, AnalogL_Left, AnalogL_Right, AnalogR_Up, AnalogR_Down, AnalogR_Left, AnalogR_Right,
    Arrow_Up, Arrow_Down, Arrow_Left, Arrow_Right, MaxCount,
}

/// <summary>What one make calls its buttons, and the pictures of them.</summary>
public sealed class GamepadData
{
    public readonly Dictionary<GamepadKey, string> joystickNames = [];
    public readonly Dictionary<GamepadKey, Sprite?> icons = [];
    /// <summary>The set of pictures.</summary>
    public readonly string IconSet;

    /// <summary>Buttons are given by number, sticks and arrows as the axes "x- x+ y- y+" count them; an empty text means that the make lacks the button.</summary>
    public GamepadData(string iconSet, string buttons = "", int[]? axes = null)
    {
        IconSet = iconSet;
        string[] names = buttons.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < names.Length; i++)
        {
            if (names[i] == "-") continue;
            string kind = char.IsDigit(names[i][^1]) ? GamepadManager.JOYSTICK_BUTTON_NAME : GamepadManager.JOYSTICK_AXIS_NAME;
            joystickNames[GamepadKey.Btn_Up + i] = kind + names[i];
        }
        if (axes is null) return;
        AddStick(GamepadKey.AnalogL_Up, axes[0], axes[1], true);
        AddStick(GamepadKey.AnalogR_Up, axes[2], axes[3], true);
        AddStick(GamepadKey.Arrow_Up, axes[4], axes[5], false);
    }

    private void AddStick(GamepadKey up, int x, int y, bool upIsNegative)
    {
        string axis = GamepadManager.JOYSTICK_AXIS_NAME;
        (joystickNames[up], joystickNames[up + 1]) = upIsNegative ? ($"{axis}{y}-", $"{axis}{y}+") : ($"{axis}{y}+", $"{axis}{y}-");
        (joystickNames[up + 2], joystickNames[up + 3]) = ($"{axis}{x}-", $"{axis}{x}+");
    }

    public GamepadKey GetGamepadKey(string name)
    {
        foreach ((GamepadKey key, string own) in joystickNames)
            if (own == name) return key;
        return GamepadKey.Unknown;
    }

    public string GetJoystickName(GamepadKey key) => joystickNames.GetValueOrDefault(key, "");
    public Sprite? GetKeyIcon(GamepadKey key) => icons.GetValueOrDefault(key);
}
