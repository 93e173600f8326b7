using System.Numerics;

namespace Varno.Engine;

/// <summary>One finger, or the mouse.</summary>
public readonly record struct Pointer(int Id, Vector2 Position, Vector2 Delta, bool Down, bool Pressed, bool Released);

/// <summary>Fingers and mouse, in screen pixels with y up.</summary>
public static class Pointers
{
    /// <summary>All that touch, and the mouse as number 0.</summary>
    public static IReadOnlyList<Pointer> All => [];
    /// <summary>How far the wheel turned in this frame.</summary>
    public static float Wheel => 0;
    /// <summary>Feeds a pointer from a tour or test; it counts from the next frame on.</summary>
    public static void Feed(int id, Vector2 position, bool down) { }
    internal static void Step() { }
}

/// <summary>The keyboard as plain keys: typing, and the back key.</summary>
public static class Keyboard
{
    /// <summary>Whether the key of that name went down in this frame.</summary>
    public static bool Pressed(string key) => false;
    public static bool Held(string key) => false;
    /// <summary>What was typed in this frame.</summary>
    public static string Typed => "";
    /// <summary>Feeds a key from a tour or test.</summary>
    public static void Feed(string key, bool down) { }
    public static void FeedText(string text) { }
}

/// <summary>Actions by name, each with two keys or pad buttons that the player may change.</summary>
public static class KeyInput
{
    public static bool Knows(string action) => false;
    public static void Define(string action, string primary, string secondary = "None") { }
    public static void DefineAxis(string name, string negative, string positive, float deadZone) { }
    public static bool Held(int actionHash) => false;
    public static bool Pressed(int actionHash) => false;
    public static float Axis(int axisHash, bool raw = false) => 0;
    public static string Binding(string action, bool secondary) => "None";
    public static void Capture(string action, bool secondary, string device = "") { }
    public static void StopCapture() { }
    public static event Action? KeyChanged { add { } remove { } }
    public static IReadOnlyList<string> Gamepads => [];
}
