using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>Reads mouse, keyboard and pads of the window.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class WindowInput
{
    private const float StickPressed = 0.5f;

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
        Pads.Clear();
        for (int pad = 0; pad < 4 && Raylib.IsGamepadAvailable(pad); pad++)
        {
            Pads.Add(Raylib.GetGamepadName_(pad));
            for (int b = 1; b <= 17; b++)
                if (Raylib.IsGamepadButtonPressed(pad, (GamepadButton)b)) Keyboard.Feed("JoystickButton" + (b - 1), true);
                else if (Raylib.IsGamepadButtonReleased(pad, (GamepadButton)b)) Keyboard.Feed("JoystickButton" + (b - 1), false);
            for (int a = 0; a < 6; a++)
            {
                float way = Raylib.GetGamepadAxisMovement(pad, (GamepadAxis)a);
                Keyboard.Feed($"Joy Axis {a + 1}+", way > StickPressed);
                Keyboard.Feed($"Joy Axis {a + 1}-", way < -StickPressed && a < 4);
            }
        }
    }
}
