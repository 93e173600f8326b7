using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;
using static SDL.SDL_GamepadAxis;

namespace Varno.Engine;

/// <summary>Gamepads that only a tour has in its hands. The game hears of them as of all others.</summary>
[OutlivesReset("they stay plugged in")]
internal static unsafe class TourPads
{
    /// <summary>By maker and model, whose signs the buttons have.</summary>
    private static readonly Dictionary<string, (ushort Maker, ushort Model)> Makes = new() { ["Xbox"] = (0x045E, 0x02FF), ["PlayStation"] = (0x054C, 0x09CC), ["Nintendo"] = (0x057E, 0x2009) };
    private static readonly Dictionary<string, SDL_JoystickID> Plugged = [];

    /// <summary>Whether something happened to one of them.</summary>
    public static bool Has(in SDL_Event e) => e.Type is >= SDL_EVENT_GAMEPAD_AXIS_MOTION and <= SDL_EVENT_GAMEPAD_REMOVED && Plugged.ContainsValue(e.gdevice.which);

    /// <summary>Whether the line is done.</summary>
    public static bool Play(TextLine line, int step)
    {
        string make = line[1], part = line[2];
        if (!Makes.TryGetValue(make, out (ushort, ushort) kind)) throw line.Fault($"nobody makes a gamepad \"{make}\"");
        if (part.Length == 0)
        {
            if (step == 0) Plugged[make] = Plug(kind);
            return step > 1;
        }
        if (!Plugged.TryGetValue(make, out SDL_JoystickID pad)) throw line.Fault($"no gamepad \"{make}\" is plugged in");
        if (part == "out")
        {
            if (step == 0) SDL_DetachVirtualJoystick(pad);
            if (step > 1) Plugged.Remove(make);
            return step > 1;
        }
        bool isStruck = line.Count == 3;
        float push = isStruck ? step < 2 ? 1 : 0 : line.Number(3);
        SDL_GamepadAxis axis = SDL_GetGamepadAxisFromString(part);
        SDL_GamepadButton button = SDL_GetGamepadButtonFromString(part);
        if (axis != SDL_GAMEPAD_AXIS_INVALID) Push(pad, axis, push);
        else if (button != SDL_GamepadButton.SDL_GAMEPAD_BUTTON_INVALID) SDL_SetJoystickVirtualButton(SDL_GetJoystickFromID(pad), (int)button, push > 0);
        else throw line.Fault($"a gamepad has no \"{part}\"");
        return !isStruck || step > 2;
    }

    private static SDL_JoystickID Plug((ushort Maker, ushort Model) kind)
    {
        // No desktop has to say whose turn it is.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
        var made = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc), type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD, vendor_id = kind.Maker, product_id = kind.Model, nbuttons = 15, naxes = 6,
        };
        SDL_JoystickID pad = SDL_AttachVirtualJoystick(&made);
        SDL_OpenGamepad(pad);
        Push(pad, SDL_GAMEPAD_AXIS_LEFT_TRIGGER, 0);
        Push(pad, SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 0);
        return pad;
    }

    /// <summary>A trigger's way begins where that of a stick has its far end.</summary>
    private static void Push(SDL_JoystickID pad, SDL_GamepadAxis axis, float push) =>
        SDL_SetJoystickVirtualAxis(SDL_GetJoystickFromID(pad), (int)axis, (short)((axis < SDL_GAMEPAD_AXIS_LEFT_TRIGGER ? push : 2 * push - 1) * short.MaxValue));
}
