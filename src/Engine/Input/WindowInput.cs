using System.Numerics;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL_Scancode;
using static SDL.SDL_TouchDeviceType;
using static SDL.SDL3;

namespace Varno.Engine;

/// <summary>Passes on what keyboard, mouse and fingers do in the window.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static unsafe class WindowInput
{
    /// <summary>Keys that the library calls otherwise, or by their sign.</summary>
    private static readonly Dictionary<SDL_Scancode, string> Keys = new()
    {
        [SDL_SCANCODE_RETURN] = "Enter", [SDL_SCANCODE_NUMLOCKCLEAR] = "NumLock", [SDL_SCANCODE_APPLICATION] = "KeyboardMenu",
        [SDL_SCANCODE_LCTRL] = "LeftControl", [SDL_SCANCODE_RCTRL] = "RightControl", [SDL_SCANCODE_LGUI] = "LeftSuper", [SDL_SCANCODE_RGUI] = "RightSuper",
        [SDL_SCANCODE_MINUS] = "Minus", [SDL_SCANCODE_EQUALS] = "Equal", [SDL_SCANCODE_LEFTBRACKET] = "LeftBracket", [SDL_SCANCODE_RIGHTBRACKET] = "RightBracket",
        [SDL_SCANCODE_BACKSLASH] = "Backslash", [SDL_SCANCODE_SEMICOLON] = "Semicolon", [SDL_SCANCODE_APOSTROPHE] = "Apostrophe", [SDL_SCANCODE_GRAVE] = "Grave",
        [SDL_SCANCODE_COMMA] = "Comma", [SDL_SCANCODE_PERIOD] = "Period", [SDL_SCANCODE_SLASH] = "Slash",
        [SDL_SCANCODE_KP_ENTER] = "KpEnter", [SDL_SCANCODE_KP_PLUS] = "KpAdd", [SDL_SCANCODE_KP_MINUS] = "KpSubtract", [SDL_SCANCODE_KP_MULTIPLY] = "KpMultiply",
        [SDL_SCANCODE_KP_DIVIDE] = "KpDivide", [SDL_SCANCODE_KP_PERIOD] = "KpDecimal", [SDL_SCANCODE_KP_EQUALS] = "KpEqual",
    };

    /// <summary>Where each key lies, by the name that it has here.</summary>
    private static readonly Dictionary<string, SDL_Scancode> Places = Enum.GetValues<SDL_Scancode>().DistinctBy(Name).ToDictionary(Name);

    private static readonly Dictionary<SDL_Scancode, string> Held = [];
    /// <summary>Each at the place of its pointer. Pointer 0 is the mouse, so they begin at 1.</summary>
    private static readonly List<SDL_FingerID> Fingers = [];
    private static Rect _caret;

    /// <summary>Takes what happened since the last frame.</summary>
    public static void Step()
    {
        if (!GameWindow.IsOpen) return;
        GameWindow.ReadEvents();
        // Keys show where they are by what shines.
        bool hides = Pointers.IsLed || Pointers.IsPutAway;
        if (hides == SDL_CursorVisible()) _ = hides ? SDL_HideCursor() : SDL_ShowCursor();
        FollowCaret(UiInput.Selected?.Get<InputField>() is { IsActive: true } field ? field.CaretOnScreen : null);
    }

    public static void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_KEY_DOWN when !e.key.repeat:
                Keyboard.Feed(Held[e.key.scancode] = Name(e.key), true);
                break;
            case SDL_EVENT_KEY_UP when Held.Remove(e.key.scancode, out string? name):
                Keyboard.Feed(name, false);
                break;
            case SDL_EVENT_TEXT_INPUT: Keyboard.FeedText(e.text.GetText() ?? ""); break;
            case SDL_EVENT_TEXT_EDITING: Keyboard.FeedUnfinished(e.edit.GetText() ?? ""); break;
            case SDL_EVENT_MOUSE_MOTION: Pointers.Feed(0, OnScreen(e.motion.x, e.motion.y), e.motion.state.HasFlag(SDL_MouseButtonFlags.SDL_BUTTON_LMASK)); break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Pointers.Feed(0, OnScreen(e.button.x, e.button.y), e.button.down);
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP:
                Keyboard.Feed(e.button.Button switch { SDLButton.SDL_BUTTON_RIGHT => Keyboard.MouseRight, SDLButton.SDL_BUTTON_MIDDLE => Keyboard.MouseWheel, _ => Keyboard.MouseSide }, e.button.down);
                break;
            // Nothing shines below a mouse that has left.
            case SDL_EVENT_WINDOW_MOUSE_LEAVE when !Pointers.IsLed && Pointers.Find(0) is { Down: false }: Pointers.Feed(0, -new Vector2(Screen.Width, Screen.Height), false); break;
            case SDL_EVENT_MOUSE_WHEEL: Pointers.FeedWheel(e.wheel.y); break;
            // A touchpad that moves the mouse tells of its fingers, too.
            case SDL_EVENT_FINGER_DOWN or SDL_EVENT_FINGER_MOTION or SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED
                when SDL_GetTouchDeviceType(e.tfinger.touchID) is not (SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE or SDL_TOUCH_DEVICE_INDIRECT_RELATIVE):
                Touch(e.tfinger, e.Type is SDL_EVENT_FINGER_DOWN or SDL_EVENT_FINGER_MOTION);
                break;
            default: Gamepads.Take(e); break;
        }
    }

    private static Vector2 OnScreen(float x, float y) => new Vector2(0, Screen.Height) + new Vector2(x, -y) * GameWindow.Density;

    private static void Touch(in SDL_TouchFingerEvent e, bool down)
    {
        int at = Fingers.IndexOf(e.fingerID);
        if (at < 0) at = Fingers.IndexOf(0);
        if (at < 0)
        {
            at = Fingers.Count;
            Fingers.Add(0);
        }
        Fingers[at] = down ? e.fingerID : 0;
        Pointers.Feed(at + 1, new(e.x * Screen.Width, (1 - e.y) * Screen.Height), down);
    }

    /// <summary>Keys go by their place, which hands remember on every keyboard. Only whoever types means the letter that is printed on them: Ctrl and A marks all.</summary>
    private static string Name(in SDL_KeyboardEvent e) =>
        e.key is >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z && SDL_TextInputActive(GameWindow.Handle) ? ((char)(e.key - SDL_Keycode.SDLK_A + 'A')).ToString()
        : Name(e.scancode);

    private static string Name(SDL_Scancode place) => Keys.GetValueOrDefault(place) ?? (SDL_GetScancodeName(place) ?? "").Replace(" ", "");

    /// <summary>The sign on a key of the player's own keyboard; null for keys without one, and where there is no window.</summary>
    public static string? Printed(string name)
    {
        if (!GameWindow.IsOpen || !Places.TryGetValue(name, out SDL_Scancode place)) return null;
        SDL_Keycode sign = SDL_GetKeyFromScancode(place, SDL_Keymod.SDL_KMOD_NONE, true);
        return (uint)sign is > ' ' and < 0x7F or > 0xA0 and < 0x10000 ? SDL_GetKeyName(sign) : null;
    }

    /// <summary>Keys write only where a field waits for text: elsewhere an input method would keep them from the game. It shows its choices at the caret.</summary>
    private static void FollowCaret(Rect? caret)
    {
        SDL_Window* window = GameWindow.Handle;
        if (caret is not { } box)
        {
            if (!SDL_TextInputActive(window)) return;
            SDL_StopTextInput(window);
            Keyboard.FeedUnfinished("");
            return;
        }
        if (!SDL_TextInputActive(window)) SDL_StartTextInput(window);
        if (box == _caret) return;
        _caret = box;
        Vector2 density = GameWindow.Density;
        var place = new SDL_Rect { x = (int)(box.X / density.X), y = (int)((Screen.Height - box.Top) / density.Y), w = 1, h = (int)(box.Height / density.Y) };
        SDL_SetTextInputArea(window, &place, 0);
    }
}
