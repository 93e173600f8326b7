using System.Numerics;

namespace Varno.Engine;

/// <summary>One finger, or the mouse, in this frame.</summary>
public readonly record struct Pointer(int Id, Vector2 Position, Vector2 Delta, bool Down, bool Pressed, bool Released);

/// <summary>Fingers and mouse, in pixels of the screen, y up. Several may touch at once; the desktop feeds number 0.</summary>
public static class Pointers
{
    private static readonly List<Pointer> Now = [];
    private static readonly Dictionary<int, (Vector2 Position, bool Down)> Next = [];
    private static float _wheel;

    static Pointers() => Statics.OnReset(() => { Now.Clear(); Next.Clear(); (Wheel, _wheel) = (0, 0); });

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

    /// <summary>Where a pointer is and whether it presses, from the next frame on.</summary>
    public static void Feed(int id, Vector2 position, bool down) => Next[id] = (position, down);
    /// <summary>Turns the wheel in the next frame.</summary>
    public static void FeedWheel(float turn) => _wheel += turn;

    internal static void Step()
    {
        (Wheel, _wheel) = (_wheel, 0);
        for (int i = Now.Count - 1; i >= 0; i--)
            if (!Next.ContainsKey(Now[i].Id)) Now.RemoveAt(i);
        foreach ((int id, (Vector2 position, bool down)) in Next)
        {
            int at = Now.Count - 1;
            while (at >= 0 && Now[at].Id != id) at--;
            Pointer before = at >= 0 ? Now[at] : new(id, position, default, false, false, false);
            var now = new Pointer(id, position, position - before.Position, down, down && !before.Down, !down && before.Down);
            if (at >= 0) Now[at] = now;
            else Now.Add(now);
        }
    }
}
