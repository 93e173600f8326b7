namespace Varno.Engine;

/// <summary>Keys by name, as on the key cap: "A", "Enter", "Left", "LeftShift", "F5"; pad buttons are "JoystickButton3", their sticks "Joy Axis 2-". The mouse's other buttons are among them; the left one is a pointer's.</summary>
public static class Keyboard
{
    /// <summary>The mouse's right button, its wheel pressed down, and any button at its side.</summary>
    public const string MouseRight = "MouseRight", MouseWheel = "MouseWheel", MouseSide = "MouseSide";

    private const double RepeatAfter = 0.4, RepeatEvery = 0.035;
    /// <summary>A stick that trembles half way shall not be pressed again and again.</summary>
    private const float StickPressed = 0.5f, StickLetGo = 0.4f;

    private sealed class Key
    {
        public bool Down, Pressed, Released;
        public float Push;
        public readonly Queue<float> Coming = [];
        public double Since, Repeated;
        public bool Struck;
    }

    private static readonly Dictionary<string, Key> Keys = [];
    private static string _typing = "";

    static Keyboard() => Statics.OnReset(() => { Keys.Clear(); (Typed, Unfinished, LastPressed, _typing) = ("", "", "", ""); });

    /// <summary>What was typed in this frame.</summary>
    public static string Typed { get; private set; } = "";
    /// <summary>What an input method is still making of the keys. It gets them all meanwhile.</summary>
    public static string Unfinished { get; private set; } = "";
    /// <summary>The key that went down in this frame; empty for none. Buttons of the mouse don't count: whoever presses them uses no keys.</summary>
    public static string LastPressed { get; private set; } = "";

    /// <summary>Whether the key went down in this frame.</summary>
    public static bool Pressed(string key) => Keys.TryGetValue(key, out Key? k) && k.Pressed;
    /// <summary>Whether the key is down.</summary>
    public static bool Held(string key) => Keys.TryGetValue(key, out Key? k) && k.Down;
    /// <summary>Whether the key counts once more: it went down, or has been held long enough to repeat.</summary>
    public static bool Struck(string key) => Keys.TryGetValue(key, out Key? k) && k.Struck;

    /// <summary>How far it is pushed, from 0 to 1: keys are up or down, sticks are everything between.</summary>
    public static float Push(string key) => Keys.TryGetValue(key, out Key? k) ? k.Push : 0;

    /// <summary>Moves a key, from the next frame on. One that goes down and up again at once is down for a frame.</summary>
    public static void Feed(string key, bool down) => Feed(key, down ? 1 : 0);

    /// <summary>Moves a stick one way, from the next frame on; from half way it counts as pressed.</summary>
    public static void Feed(string key, float push)
    {
        if (!Keys.TryGetValue(key, out Key? k))
        {
            if (push <= 0) return;
            Keys[key] = k = new();
        }
        k.Coming.Enqueue(MathF.Max(0, push));
    }

    /// <summary>Types a text in the next frame.</summary>
    public static void FeedText(string text) => _typing += text;
    /// <summary>Shows a text that an input method has not finished.</summary>
    public static void FeedUnfinished(string text) => Unfinished = text;

    /// <summary>Nobody else shall act on the key that went down in this frame.</summary>
    internal static void UseUp(string key)
    {
        if (Keys.TryGetValue(key, out Key? k)) k.Pressed = k.Struck = false;
    }

    /// <summary>What was typed in this frame has been written.</summary>
    internal static void UseUpTyped() => Typed = "";

    private static bool IsDown(float push, bool before) => push >= (before ? StickLetGo : StickPressed);

    internal static void Step()
    {
        (Typed, _typing, LastPressed) = (_typing, "", "");
        foreach ((string name, Key k) in Keys)
        {
            bool before = k.Down;
            // A second change waits for the next frame.
            while (k.Coming.TryPeek(out float push) && (k.Down == before || IsDown(push, k.Down) == k.Down))
                (k.Push, k.Down) = (k.Coming.Dequeue(), IsDown(push, k.Down));
            (k.Pressed, k.Released) = (k.Down && !before, before && !k.Down);
            if (k.Pressed) (k.Since, k.Repeated) = (GameTime.RealNow, GameTime.RealNow);
            if (k.Pressed && name is not (MouseRight or MouseWheel or MouseSide)) LastPressed = name;
            k.Struck = k.Pressed || k.Down && GameTime.RealNow - k.Since > RepeatAfter && GameTime.RealNow - k.Repeated > RepeatEvery;
            if (k.Struck) k.Repeated = GameTime.RealNow;
        }
    }
}
