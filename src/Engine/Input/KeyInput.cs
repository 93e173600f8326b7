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

    private sealed record Way(int Negative, int Positive, float DeadZone)
    {
        public bool IsPushed;
    }

    /// <summary>So much farther than its dead zone a stick goes until it counts. One that trembles there would seem to be pushed again and again.</summary>
    private const float Trembles = 0.04f;
    /// <summary>Whoever has chosen a field with a key, and strikes that again so soon, hasn't seen that the next one will be taken.</summary>
    private const double Sees = 0.5;

    private static readonly Dictionary<int, Binding> Actions = [];
    private static readonly Dictionary<int, Way> Axes = [];
    private static (string Action, bool Secondary, string Device, string Cancel, string Gives)? _capture;
    private static string _taken = "", _pressed = "";
    private static double _since;

    static KeyInput() => Statics.OnReset(() => { Actions.Clear(); Axes.Clear(); (_capture, _taken, _pressed, _since, KeyChanged) = (null, "", "", 0, null); });

    /// <summary>Raised when the player has chosen a key, or keeps the old one.</summary>
    public static event Action? KeyChanged;

    /// <summary>Whether the next key will be taken for an action, or the last one that was is still down.</summary>
    public static bool IsCapturing => _capture is not null || _taken.Length > 0;

    /// <summary>Whether any action has the key.</summary>
    public static bool IsTaken(string key)
    {
        foreach (Binding b in Actions.Values)
            if (b.Primary == key || b.Secondary == key) return true;
        return false;
    }

    /// <summary>What a player reads about one of an action's keys: its name, or dots while it waits for the new one.</summary>
    public static string TextOf(string action, bool secondary) =>
        IsCapturingFor(action, secondary) ? "…" : KeyNames.Text(KeyOf(action, secondary));

    /// <summary>Whether the next key will be taken for this one.</summary>
    public static bool IsCapturingFor(string action, bool secondary) => _capture is { } c && c.Action == action && c.Secondary == secondary;

    /// <summary>Whether an action of that name was defined.</summary>
    public static bool Knows(string action) => Actions.ContainsKey(NameHash.Of(action));

    /// <summary>Whether keys were ever chosen for the action, on this or an earlier day.</summary>
    public static bool HasChoice(string action) => Prefs.Has(Stored + action);

    /// <summary>Defines an action with its usual keys; a stored choice of the player counts more.</summary>
    public static void Define(string action, string primary, string secondary = None)
    {
        string[] stored = Prefs.GetString(Stored + action).Split('|');
        if (stored.Length == 2) (primary, secondary) = (stored[0], stored[1]);
        Actions[NameHash.Of(action)] = new() { Name = action, Primary = primary, Secondary = secondary };
    }

    /// <summary>Sets both keys of an action and keeps them.</summary>
    public static void Bind(string action, string primary, string secondary)
    {
        if (!Actions.TryGetValue(NameHash.Of(action), out Binding? b)) return;
        (b.Primary, b.Secondary) = (primary, secondary);
        Prefs.Set(Stored + action, primary + "|" + secondary);
    }

    /// <summary>Sets one of them.</summary>
    public static void Bind(string action, bool secondary, string key) =>
        Bind(action, secondary ? KeyOf(action, false) : key, secondary ? key : KeyOf(action, true));

    /// <summary>Makes an axis of two actions.</summary>
    public static void DefineAxis(string name, string negative, string positive, float deadZone) =>
        Axes[NameHash.Of(name)] = new(NameHash.Of(negative), NameHash.Of(positive), deadZone);

    /// <summary>Whether a key of the action is down.</summary>
    public static bool Held(int actionHash) => Actions.TryGetValue(actionHash, out Binding? b) && (Keyboard.Held(b.Primary) || Keyboard.Held(b.Secondary));
    /// <summary>Whether one went down in this frame.</summary>
    public static bool Pressed(int actionHash) => Actions.TryGetValue(actionHash, out Binding? b) && (Keyboard.Pressed(b.Primary) || Keyboard.Pressed(b.Secondary));

    /// <summary>From -1 to 1; small pushes count as none unless the raw value is asked for.</summary>
    public static float Axis(int axisHash, bool raw = false)
    {
        if (!Axes.TryGetValue(axisHash, out Way? way)) return 0;
        float value = Push(way.Positive) - Push(way.Negative);
        if (raw) return value;
        way.IsPushed = MathF.Abs(value) > way.DeadZone + (way.IsPushed ? 0 : Trembles);
        return way.IsPushed ? value : 0;
    }

    private static float Push(int actionHash) =>
        Actions.TryGetValue(actionHash, out Binding? b) ? Math.Clamp(MathF.Max(Keyboard.Push(b.Primary), Keyboard.Push(b.Secondary)), 0, 1) : 0;

    /// <summary>The key of an action by name; "None" for none.</summary>
    public static string KeyOf(string action, bool secondary) => KeyOf(NameHash.Of(action), secondary);
    /// <summary>The same for an action by its number.</summary>
    public static string KeyOf(int actionHash, bool secondary) => !Actions.TryGetValue(actionHash, out Binding? b) ? None : secondary ? b.Secondary : b.Primary;

    /// <summary>Takes the next key for an action; "Keyboard" or "Gamepad" as device leaves the other one out. The key to cancel with changes nothing, and so does a gamepad where a key is meant. The action that gives gets no key in return for its own.</summary>
    public static void Capture(string action, bool secondary, string device = "", string cancel = "", string gives = "") =>
        (_capture, _since) = ((action, secondary, device, cancel, gives), GameTime.RealNow);
    /// <summary>Takes no key after all.</summary>
    public static void StopCapture() => _capture = null;

    internal static void Step()
    {
        if (!Keyboard.Held(_taken)) _taken = "";
        if (Keyboard.LastPressed is not { Length: > 0 } key) return;
        if (_capture is not { } c)
        {
            _pressed = key;
            return;
        }
        if (Pointers.IsLed && key == _pressed && GameTime.RealNow - _since < Sees)
        {
            _since = GameTime.RealNow;
            Keyboard.UseUp(key);
            return;
        }
        bool pad = key.StartsWith("Joy", StringComparison.Ordinal);
        // Whoever only has a gamepad in his hands could press no key to get out.
        if (key == c.Cancel || pad && c.Device == "Keyboard")
        {
            (_capture, _taken) = (null, key);
            Keyboard.UseUp(key);
            KeyChanged?.Invoke();
            return;
        }
        if (c.Device == "Gamepad" && !pad) return;
        (_capture, _taken) = (null, key);
        Keyboard.UseUp(key);
        // One key does one thing: whatever had it gets the old one in its place, or a hero could no longer jump. A gamepad's button is only lost, and so is Escape, which pauses whatever else it does.
        string free = KeyOf(c.Action, c.Secondary);
        if (pad || free == "Escape") free = None;
        foreach (Binding b in Actions.Values)
        {
            string old = b.Name == c.Gives ? None : free;
            if (b.Primary == key || b.Secondary == key) Bind(b.Name, b.Primary == key ? old : b.Primary, b.Secondary == key ? old : b.Secondary);
        }
        Bind(c.Action, c.Secondary, key);
        KeyChanged?.Invoke();
    }
}
