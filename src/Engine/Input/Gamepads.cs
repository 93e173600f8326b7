using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;
using static SDL.SDL_GamepadButton;
using static SDL.SDL_GamepadType;

namespace Varno.Engine;

/// <summary>Whose signs stand on the buttons of a gamepad.</summary>
public enum GamepadSigns
{
    /// <summary>A below, B to the right, X to the left, Y above.</summary>
    Xbox,
    /// <summary>Cross below, circle to the right, square to the left, triangle above.</summary>
    PlayStation,
    /// <summary>B below, A to the right, Y to the left, X above.</summary>
    Nintendo,
}

/// <summary>The gamepads of this machine. One of them is in the player's hands: the last that was pressed or pushed.</summary>
[OutlivesReset("they stay plugged in")]
public static unsafe class Gamepads
{
    private const float Pushed = 0.5f, Back = 0.4f;

    /// <summary>Every make comes in the same layout, so that a choice of buttons holds for all of them.</summary>
    private static readonly Dictionary<SDL_GamepadButton, string> Buttons = new()
    {
        [SDL_GAMEPAD_BUTTON_SOUTH] = "JoystickButton0", [SDL_GAMEPAD_BUTTON_EAST] = "JoystickButton1",
        [SDL_GAMEPAD_BUTTON_WEST] = "JoystickButton2", [SDL_GAMEPAD_BUTTON_NORTH] = "JoystickButton3",
        [SDL_GAMEPAD_BUTTON_LEFT_SHOULDER] = "JoystickButton4", [SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER] = "JoystickButton5",
        [SDL_GAMEPAD_BUTTON_BACK] = "JoystickButton6", [SDL_GAMEPAD_BUTTON_START] = "JoystickButton7",
        [SDL_GAMEPAD_BUTTON_LEFT_STICK] = "JoystickButton8", [SDL_GAMEPAD_BUTTON_RIGHT_STICK] = "JoystickButton9", [SDL_GAMEPAD_BUTTON_GUIDE] = "JoystickButton10",
        [SDL_GAMEPAD_BUTTON_DPAD_LEFT] = "Joy Axis 6-", [SDL_GAMEPAD_BUTTON_DPAD_RIGHT] = "Joy Axis 6+",
        [SDL_GAMEPAD_BUTTON_DPAD_DOWN] = "Joy Axis 7-", [SDL_GAMEPAD_BUTTON_DPAD_UP] = "Joy Axis 7+",
    };

    /// <summary>By the library's number: both sticks, sideways and down, then the triggers, which only go one way.</summary>
    private static readonly (string? Negative, string Positive)[] Axes =
        [("Joy Axis 1-", "Joy Axis 1+"), ("Joy Axis 2-", "Joy Axis 2+"), ("Joy Axis 4-", "Joy Axis 4+"), ("Joy Axis 5-", "Joy Axis 5+"), (null, "Joy Axis 3-"), (null, "Joy Axis 3+")];

    private static readonly List<string> Plugged = [];
    /// <summary>The sticks that are pushed. One that leans on something stays so and trembles, while somebody plays with another gamepad.</summary>
    private static readonly HashSet<(SDL_JoystickID, byte)> Leaning = [];
    private static SDL_JoystickID _inHand;

    /// <summary>The names of all that are plugged in.</summary>
    public static IReadOnlyList<string> Names => Plugged;

    /// <summary>How often the one in the player's hands has gone.</summary>
    public static int Lost { get; private set; }

    /// <summary>The signs on the one in the player's hands.</summary>
    public static GamepadSigns Signs { get; set; }

    internal static void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EVENT_GAMEPAD_BUTTON_UP:
                if (e.gbutton.down) TakeUp(e.gbutton.which);
                if (e.gbutton.which == _inHand && Buttons.TryGetValue(e.gbutton.Button, out string? name)) Keyboard.Feed(name, e.gbutton.down);
                break;
            case SDL_EVENT_GAMEPAD_AXIS_MOTION:
                float way = e.gaxis.value / (float)short.MaxValue;
                if (MathF.Abs(way) < Back) Leaning.Remove((e.gaxis.which, e.gaxis.axis));
                else if (MathF.Abs(way) > Pushed && Leaning.Add((e.gaxis.which, e.gaxis.axis))) TakeUp(e.gaxis.which);
                // Sticks that lie on the table would fight over the one that is pushed.
                if (e.gaxis.which == _inHand) Push(Axes[e.gaxis.axis], way);
                break;
            case SDL_EVENT_GAMEPAD_ADDED:
                SDL_OpenGamepad(e.gdevice.which);
                Count();
                break;
            case SDL_EVENT_GAMEPAD_REMOVED:
                SDL_CloseGamepad(SDL_GetGamepadFromID(e.gdevice.which));
                Count();
                break;
        }
    }

    private static void Push((string? Negative, string Positive) axis, float way)
    {
        if (axis.Negative is not null) Keyboard.Feed(axis.Negative, -way);
        Keyboard.Feed(axis.Positive, way);
    }

    private static void Count()
    {
        Plugged.Clear();
        using SDLArray<SDL_JoystickID>? all = SDL_GetGamepads();
        bool isThere = false;
        for (int i = 0; i < all?.Count; i++)
        {
            Plugged.Add(SDL_GetGamepadNameForID(all[i]) ?? "");
            isThere |= all[i] == _inHand;
        }
        if (isThere) return;
        if (_inHand != 0) Lost++;
        TakeUp(all?.Count > 0 ? all[0] : 0);
    }

    /// <summary>What the one before still held is let go.</summary>
    private static void TakeUp(SDL_JoystickID pad)
    {
        if (pad == _inHand) return;
        _inHand = pad;
        foreach (string name in Buttons.Values) Keyboard.Feed(name, false);
        foreach ((string?, string) axis in Axes) Push(axis, 0);
        if (pad != 0) Signs = SignsOf(SDL_GetGamepadTypeForID(pad));
    }

    private static GamepadSigns SignsOf(SDL_GamepadType make) => make switch
    {
        SDL_GAMEPAD_TYPE_PS3 or SDL_GAMEPAD_TYPE_PS4 or SDL_GAMEPAD_TYPE_PS5 => GamepadSigns.PlayStation,
        >= SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_PRO and <= SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_PAIR => GamepadSigns.Nintendo,
        _ => GamepadSigns.Xbox,
    };
}
