using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>Reads mouse, keyboard and pads of the window.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class WindowInput
{
    private const int MostPads = 4;

    /// <summary>Every make of pad comes in the same layout, so that a choice of buttons holds for all of them.</summary>
    private static readonly (GamepadButton Button, string Name)[] PadButtons =
    [
        (GamepadButton.RightFaceDown, "JoystickButton0"), (GamepadButton.RightFaceRight, "JoystickButton1"),
        (GamepadButton.RightFaceLeft, "JoystickButton2"), (GamepadButton.RightFaceUp, "JoystickButton3"),
        (GamepadButton.LeftTrigger1, "JoystickButton4"), (GamepadButton.RightTrigger1, "JoystickButton5"),
        (GamepadButton.MiddleLeft, "JoystickButton6"), (GamepadButton.MiddleRight, "JoystickButton7"),
        (GamepadButton.LeftThumb, "JoystickButton8"), (GamepadButton.RightThumb, "JoystickButton9"), (GamepadButton.Middle, "JoystickButton10"),
        (GamepadButton.LeftTrigger2, "Joy Axis 3-"), (GamepadButton.RightTrigger2, "Joy Axis 3+"),
        (GamepadButton.LeftFaceLeft, "Joy Axis 6-"), (GamepadButton.LeftFaceRight, "Joy Axis 6+"),
        (GamepadButton.LeftFaceDown, "Joy Axis 7-"), (GamepadButton.LeftFaceUp, "Joy Axis 7+"),
    ];

    private static readonly (GamepadAxis Axis, string Negative, string Positive)[] PadSticks =
    [
        (GamepadAxis.LeftX, "Joy Axis 1-", "Joy Axis 1+"), (GamepadAxis.LeftY, "Joy Axis 2-", "Joy Axis 2+"),
        (GamepadAxis.RightX, "Joy Axis 4-", "Joy Axis 4+"), (GamepadAxis.RightY, "Joy Axis 5-", "Joy Axis 5+"),
    ];

    private static readonly (KeyboardKey Key, string Name)[] Keys =
    [
        .. Enum.GetValues<KeyboardKey>().Distinct().Where(k => k > KeyboardKey.Null && (int)k < 400).Select(k => (k, Name(k))),
    ];

    private static string Name(KeyboardKey key) => key switch
    {
        >= KeyboardKey.Zero and <= KeyboardKey.Nine => ((int)key - (int)KeyboardKey.Zero).ToString(),
        >= KeyboardKey.Kp0 and <= KeyboardKey.Kp9 => "Keypad" + ((int)key - (int)KeyboardKey.Kp0),
        _ => key.ToString(),
    };

    private static Vector2 _lastMouse;

    /// <summary>The names of the connected pads.</summary>
    public static readonly List<string> Pads = [];

    public static void Step()
    {
        if (!GameWindow.IsOpen) return;
        AppEvents.WatchFocus(Raylib.IsWindowFocused());
        Vector2 mouse = Raylib.GetMousePosition() * new Vector2(Screen.Width / (float)Math.Max(1, Raylib.GetScreenWidth()), Screen.Height / (float)Math.Max(1, Raylib.GetScreenHeight()));
        mouse.Y = Screen.Height - mouse.Y;
        // A mouse that nobody moves leaves the pointer to tours.
        bool down = Raylib.IsMouseButtonDown(MouseButton.Left);
        if (mouse != _lastMouse || down || Raylib.IsMouseButtonReleased(MouseButton.Left)) Pointers.Feed(0, mouse, down);
        _lastMouse = mouse;
        if (Raylib.GetMouseWheelMove() is not 0 and float wheel) Pointers.FeedWheel(wheel);

        foreach ((KeyboardKey key, string name) in Keys)
            if (Raylib.IsKeyPressed(key)) Keyboard.Feed(name, true);
            else if (Raylib.IsKeyReleased(key)) Keyboard.Feed(name, false);
        for (int c = Raylib.GetCharPressed(); c > 0; c = Raylib.GetCharPressed()) Keyboard.FeedText(char.ConvertFromUtf32(c));
        StepPads();
    }

    private static void StepPads()
    {
        int count = 0;
        while (count < MostPads && Raylib.IsGamepadAvailable(count)) count++;
        if (count != Pads.Count) PadsChanged(count);
        for (int pad = 0; pad < count; pad++)
            foreach ((GamepadButton button, string name) in PadButtons)
                if (Raylib.IsGamepadButtonPressed(pad, button)) Keyboard.Feed(name, true);
                else if (Raylib.IsGamepadButtonReleased(pad, button)) Keyboard.Feed(name, false);
        // Of the first pad only: sticks at rest would fight over the one that is pushed.
        if (count == 0) return;
        foreach ((GamepadAxis axis, string negative, string positive) in PadSticks)
        {
            float way = Raylib.GetGamepadAxisMovement(0, axis);
            Keyboard.Feed(negative, -way);
            Keyboard.Feed(positive, way);
        }
    }

    /// <summary>A pad that is pulled out takes what it held along.</summary>
    private static void PadsChanged(int count)
    {
        Pads.Clear();
        for (int pad = 0; pad < count; pad++) Pads.Add(Raylib.GetGamepadName_(pad));
        foreach ((_, string name) in PadButtons) Keyboard.Feed(name, false);
        foreach ((_, string negative, string positive) in PadSticks)
        {
            Keyboard.Feed(negative, false);
            Keyboard.Feed(positive, false);
        }
    }
}
