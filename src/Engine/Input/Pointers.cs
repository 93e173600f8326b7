using System.Numerics;

namespace Varno.Engine;

/// <summary>One finger, or the mouse, in this frame.</summary>
public readonly record struct Pointer(int Id, Vector2 Position, Vector2 Delta, bool Down, bool Pressed, bool Released);

/// <summary>Fingers and mouse, in pixels of the screen, y up. Several may touch at once; the desktop feeds number 0.</summary>
public static class Pointers
{
    private static readonly List<Pointer> Now = [];
    private static readonly Dictionary<int, Queue<(Vector2 Position, bool Down)>> Coming = [];
    private static float _wheel;
    private static double _fedAt;

    static Pointers() => Statics.OnReset(() => { Now.Clear(); Coming.Clear(); (Wheel, _wheel, _fedAt, IsLed, IsPutAway) = (0, 0, 0, false, false); });

    /// <summary>All that touch or touched a moment ago, and the mouse.</summary>
    public static IReadOnlyList<Pointer> All => Now;
    /// <summary>One of them, or null when it has left the screen.</summary>
    public static Pointer? Find(int id)
    {
        for (int i = 0; i < Now.Count; i++)
            if (Now[i].Id == id) return Now[i];
        return null;
    }

    /// <summary>How far the wheel turned in this frame; up is positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Whether keys have put the mouse where it is. That ends as soon as a hand moves it.</summary>
    public static bool IsLed { get; private set; }

    /// <summary>Seconds since a finger or the mouse was moved or pressed last.</summary>
    public static double StillFor => GameTime.RealNow - _fedAt;
    /// <summary>Whether the mouse's arrow would only lie in the way. That, too, ends as soon as a hand moves it.</summary>
    public static bool IsPutAway { get; set; }

    /// <summary>Lets keys put the mouse somewhere, and press with it.</summary>
    public static void Lead(Vector2 position, bool down = false)
    {
        Feed(0, position, down);
        IsLed = true;
    }

    /// <summary>Where a pointer is and whether it presses, from the next frame on.</summary>
    public static void Feed(int id, Vector2 position, bool down)
    {
        (IsLed, IsPutAway, _fedAt) = (false, false, GameTime.RealNow);
        if (!Coming.TryGetValue(id, out Queue<(Vector2, bool)>? moves)) Coming[id] = moves = [];
        moves.Enqueue((position, down));
    }

    /// <summary>Turns the wheel in the next frame.</summary>
    public static void FeedWheel(float turn) => _wheel += turn;

    internal static void Step()
    {
        (Wheel, _wheel) = (_wheel, 0);
        foreach ((int id, Queue<(Vector2 Position, bool Down)> moves) in Coming)
        {
            int at = Now.Count - 1;
            while (at >= 0 && Now[at].Id != id) at--;
            Pointer before = at >= 0 ? Now[at] : new(id, moves.Peek().Position, default, false, false, false);
            (Vector2 position, bool down) = (before.Position, before.Down);
            // A frame sees one press or release, at its own place. What follows waits for the next.
            while (down == before.Down && moves.TryDequeue(out var move)) (position, down) = move;
            var now = new Pointer(id, position, position - before.Position, down, down && !before.Down, !down && before.Down);
            if (at >= 0) Now[at] = now;
            else Now.Add(now);
        }
    }
}
