namespace Varno.Engine;

/// <summary>Actions by name, each with two keys or pad buttons that the player may change. Choices survive restarts.</summary>
public static class KeyInput
{
    private const string Stored = "VARNO_KEYS_";
    private const string None = "None";

    private sealed class Binding
    {
        public string Name = "", Primary = None, Secondary = None;
    }

    private sealed record Way(string Negative, string Positive, float DeadZone);

    private static readonly Dictionary<int, Binding> Actions = [];
    private static readonly Dictionary<int, Way> Axes = [];
    private static (string Action, bool Secondary, string Device)? _capture;

    static KeyInput() => Statics.OnReset(() => { Actions.Clear(); Axes.Clear(); _capture = null; KeyChanged = null; });

    /// <summary>Raised when the player has chosen a key, and when a choice was cleared.</summary>
    public static event Action? KeyChanged;

    /// <summary>The names of the connected pads.</summary>
    public static IReadOnlyList<string> Gamepads => WindowInput.Pads;

    /// <summary>Whether the next key will be taken for an action.</summary>
    public static bool IsCapturing => _capture is not null;

    /// <summary>Whether an action of that name was defined.</summary>
    public static bool Knows(string action) => Actions.ContainsKey(NameHash.Of(action));

    /// <summary>Defines an action with its usual keys; a stored choice of the player counts more.</summary>
    public static void Define(string action, string primary, string secondary = None)
    {
        string[] stored = Prefs.GetString(Stored + action).Split('|');
        if (stored.Length == 2) (primary, secondary) = (stored[0], stored[1]);
        Actions[NameHash.Of(action)] = new() { Name = action, Primary = primary, Secondary = secondary };
    }

    /// <summary>Sets a key of an action and keeps the choice.</summary>
    public static void Bind(string action, bool secondary, string key)
    {
        if (!Actions.TryGetValue(NameHash.Of(action), out Binding? b)) return;
        if (secondary) b.Secondary = key;
        else b.Primary = key;
        Prefs.Set(Stored + action, b.Primary + "|" + b.Secondary);
        KeyChanged?.Invoke();
    }

    /// <summary>Makes an axis of two actions.</summary>
    public static void DefineAxis(string name, string negative, string positive, float deadZone) => Axes[NameHash.Of(name)] = new(negative, positive, deadZone);

    /// <summary>Whether a key of the action is down.</summary>
    public static bool Held(int actionHash) => Actions.TryGetValue(actionHash, out Binding? b) && (Keyboard.Held(b.Primary) || Keyboard.Held(b.Secondary));
    /// <summary>Whether one went down in this frame.</summary>
    public static bool Pressed(int actionHash) => Actions.TryGetValue(actionHash, out Binding? b) && (Keyboard.Pressed(b.Primary) || Keyboard.Pressed(b.Secondary));

    /// <summary>From -1 to 1.</summary>
    public static float Axis(int axisHash, bool raw = false)
    {
        if (!Axes.TryGetValue(axisHash, out Way? way)) return 0;
        float value = (Held(NameHash.Of(way.Positive)) ? 1 : 0) - (Held(NameHash.Of(way.Negative)) ? 1 : 0);
        return raw || MathF.Abs(value) > way.DeadZone ? value : 0;
    }

    /// <summary>The key of an action by name; "None" for none.</summary>
    public static string KeyOf(string action, bool secondary) => !Actions.TryGetValue(NameHash.Of(action), out Binding? b) ? None : secondary ? b.Secondary : b.Primary;

    /// <summary>Takes the next key for an action; "Keyboard" or "Gamepad" as device leaves the other one out.</summary>
    public static void Capture(string action, bool secondary, string device = "") => _capture = (action, secondary, device);
    /// <summary>Takes no key after all.</summary>
    public static void StopCapture() => _capture = null;

    internal static void Step()
    {
        if (_capture is not { } c || Keyboard.LastPressed is not { Length: > 0 } key) return;
        bool pad = key.StartsWith("Joy", StringComparison.Ordinal);
        if (c.Device.Length > 0 && pad != (c.Device == "Gamepad")) return;
        _capture = null;
        Bind(c.Action, c.Secondary, key);
    }
}
