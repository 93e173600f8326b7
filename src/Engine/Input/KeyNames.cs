namespace Varno.Engine;

/// <summary>What the names of keys and pad buttons look like to a player: short, and as printed on the key of this very keyboard.</summary>
public static class KeyNames
{
    private static readonly Dictionary<string, string> Printed = new()
    {
        ["None"] = "---", ["Up"] = "↑", ["Down"] = "↓", ["Left"] = "←", ["Right"] = "→", ["Escape"] = "Esc", ["Delete"] = "Del", ["Insert"] = "Ins",
        ["LeftShift"] = "Shift", ["RightShift"] = "Shift →", ["LeftControl"] = "Ctrl", ["RightControl"] = "Ctrl →", ["LeftAlt"] = "Alt",
        ["RightAlt"] = "Alt →",
        ["PageUp"] = "PgUp", ["PageDown"] = "PgDn", ["CapsLock"] = "Caps", ["Backspace"] = "Back",
        ["Comma"] = ",", ["Period"] = ".", ["Slash"] = "/", ["Minus"] = "−", ["Equal"] = "=",
        ["Apostrophe"] = "'", ["Semicolon"] = ";", ["Grave"] = "`", ["Backslash"] = "\\", ["LeftBracket"] = "[", ["RightBracket"] = "]",
        ["KpEnter"] = "Num ↵", ["KpAdd"] = "Num +", ["KpSubtract"] = "Num −", ["KpMultiply"] = "Num ×",
        ["KpDivide"] = "Num ÷", ["KpDecimal"] = "Num .", ["KpEqual"] = "Num =",
        // Beside the space bar of Japanese and Korean keyboards.
        ["International2"] = "かな", ["International4"] = "変換", ["International5"] = "無変換", ["Language1"] = "한/영", ["Language2"] = "한자",
        // Of a gamepad's four main buttons the place is the same on all, the letter is not.
        ["JoystickButton0"] = "● ↓", ["JoystickButton1"] = "● →", ["JoystickButton2"] = "● ←", ["JoystickButton3"] = "● ↑",
        ["JoystickButton4"] = "L1", ["JoystickButton5"] = "R1", ["Joy Axis 3-"] = "L2", ["Joy Axis 3+"] = "R2",
        ["JoystickButton8"] = "L3", ["JoystickButton9"] = "R3", ["JoystickButton6"] = "Select", ["JoystickButton7"] = "Start",
        ["Joy Axis 1-"] = "L ←", ["Joy Axis 1+"] = "L →", ["Joy Axis 2-"] = "L ↑", ["Joy Axis 2+"] = "L ↓",
        ["Joy Axis 4-"] = "R ←", ["Joy Axis 4+"] = "R →", ["Joy Axis 5-"] = "R ↑", ["Joy Axis 5+"] = "R ↓",
        ["Joy Axis 6-"] = "✚ ←", ["Joy Axis 6+"] = "✚ →", ["Joy Axis 7-"] = "✚ ↓", ["Joy Axis 7+"] = "✚ ↑",
    };

    static KeyNames()
    {
        for (int i = 0; i < 10; i++) Printed["Keypad" + i] = "Num " + i;
        for (int i = 10; i < 20; i++) Printed["JoystickButton" + i] = "B" + (i + 1);
        Statics.OnReset(() => Changed = null);
    }

    /// <summary>Raised when the keys have other signs: their owner has chosen another layout, or pictures of a gamepad's buttons have come.</summary>
    public static event Action? Changed;

    public static void Renew() => Changed?.Invoke();

    /// <summary>The text for a key's name.</summary>
    public static string Text(string key) => WindowInput.Printed(key) ?? Printed.GetValueOrDefault(key, key);
}
