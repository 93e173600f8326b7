namespace Varno.Engine;

/// <summary>What the names of keys and pad buttons look like to a player: short, and as printed on the key.</summary>
public static class KeyNames
{
    private static readonly Dictionary<string, string> Printed = new()
    {
        ["None"] = "-", ["Up"] = "↑", ["Down"] = "↓", ["Left"] = "←", ["Right"] = "→", ["Escape"] = "Esc", ["Delete"] = "Del", ["Insert"] = "Ins",
        ["LeftShift"] = "Shift", ["RightShift"] = "Shift →", ["LeftControl"] = "Ctrl", ["RightControl"] = "Ctrl →", ["LeftAlt"] = "Alt",
        ["RightAlt"] = "Alt →",
        ["PageUp"] = "PgUp", ["PageDown"] = "PgDn", ["CapsLock"] = "Caps", ["Backspace"] = "Back",
        ["Comma"] = ",", ["Period"] = ".", ["Slash"] = "/", ["Minus"] = "−", ["Equal"] = "=",
        ["Apostrophe"] = "'", ["Semicolon"] = ";", ["Grave"] = "`", ["Backslash"] = "\\", ["LeftBracket"] = "[", ["RightBracket"] = "]",
        ["KpEnter"] = "Num ↵", ["KpAdd"] = "Num +", ["KpSubtract"] = "Num −", ["KpMultiply"] = "Num ×",
        ["KpDivide"] = "Num ÷", ["KpDecimal"] = "Num .", ["KpEqual"] = "Num =",
    };

    static KeyNames()
    {
        for (int i = 0; i < 10; i++) Printed["Keypad" + i] = "Num " + i;
        for (int i = 0; i < 20; i++) Printed["JoystickButton" + i] = "B" + (i + 1);
        for (int i = 1; i <= 10; i++) (Printed[$"Joy Axis {i}-"], Printed[$"Joy Axis {i}+"]) = ($"A{i}−", $"A{i}+");
    }

    /// <summary>The text for a key's name.</summary>
    public static string Text(string key) => Printed.GetValueOrDefault(key, key);
}
