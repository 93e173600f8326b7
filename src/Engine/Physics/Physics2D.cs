using System.Numerics;
using System.Runtime.CompilerServices;

namespace Varno.Engine;

/// <summary>Where a ray or cast met a collider; all zero when it met none.</summary>
public struct Hit2D
{
    /// <summary>What was met.</summary>
    public Collider2D? Collider;
    /// <summary>Where the two met, the face's direction there, and the middle of the moving shape at that moment.</summary>
    public Vector2 Point, Normal;
    /// <summary>The way until then, in units and as a part of the whole.</summary>
    public float Distance, Fraction;

    /// <summary>Whether anything was met.</summary>
    public readonly bool Found => Collider is not null;
}

/// <summary>Rays, casts and overlaps of 2D shapes, triggers included. Nothing is pushed or falls: the game moves its bodies itself.</summary>
public static partial class Physics2D
{
    /// <summary>Long rays mostly meet something within this distance; only the others look any farther.</summary>
    private const float FirstLook = 32;
    /// <summary>As good as endless, and still a number.</summary>
    private const float Farthest = 1e8f;

    private static readonly List<Collider2D> Stale = [];
    [OutlivesReset("the rooms in it are empty")]
    private static readonly List<Array> Rooms = [];
    private static Collider2D[] _near = new Collider2D[64];

    static Physics2D() => Statics.OnReset(() =>
    {
        Grid = new();
        Stale.Clear();
        ClearContacts();
        ForgetAnswers();
    });

    /// <summary>Room for answers that are read at once, for as long as the program runs. A static array of the caller's own would keep what it met last, and with it a whole scene that has closed.</summary>
    public static T[] Room<T>(int most)
    {
        var room = new T[most];
        lock (Rooms) Rooms.Add(room);
        return room;
    }

    internal static void ForgetAnswers()
    {
        Array.Clear(_near);
        lock (Rooms) Rooms.ForEach(Array.Clear);
    }

    internal static ColliderGrid Grid { get; private set; } = new();

    internal static void Moved(Collider2D c) => Stale.Add(c);

    /// <summary>The nearest collider that a ray meets. A ray that starts inside one meets it at distance 0.</summary>
    public static Hit2D Ray(Vector2 origin, Vector2 direction, float length, int mask, Transform? skipTree = null)
    {
        Hit2D hit = default;
        Cast(null, origin, direction, length, mask, new Span<Hit2D>(ref hit), skipTree);
        return hit;
    }

    /// <summary>All that a ray meets, nearest first; as many as fit.</summary>
    public static int RayAll(Vector2 origin, Vector2 direction, float length, int mask, Span<Hit2D> hits) => Cast(null, origin, direction, length, mask, hits, null);

    /// <summary>All that a moving box meets, nearest first. A box that rests on a face gets that face's normal.</summary>
    public static int BoxCast(Vector2 centre, Vector2 size, float degrees, Vector2 direction, float length, int mask, Span<Hit2D> hits) =>
        Cast(Box(centre, size, degrees), centre, direction, length, mask, hits, null);

    /// <summary>What a box overlaps or touches, oldest first.</summary>
    public static int OverlapBox(Vector2 centre, Vector2 size, float degrees, int mask, Span<Collider2D> found) => Overlap(Box(centre, size, degrees), mask, found);

    /// <summary>What a circle overlaps or touches, oldest first.</summary>
    public static int OverlapCircle(Vector2 centre, float radius, int mask, Span<Collider2D> found) => Overlap(Convex.Circle(centre, radius), mask, found);

    /// <summary>What a collider overlaps or touches, oldest first; itself, too.</summary>
    public static int Overlap(Collider2D of, int mask, Span<Collider2D> found)
    {
        // Its own shape may be late, too.
        Settle();
        return Overlap(of.Shape, mask, found);
    }

    private static Convex Box(Vector2 centre, Vector2 size, float degrees)
    {
        (float sin, float cos) = degrees == 0 ? (0f, 1f) : SteadyMath.SinCos(degrees * (MathF.PI / 180));
        return Convex.Box(centre, new Vector2(cos, sin) * (size.X / 2), new Vector2(-sin, cos) * (size.Y / 2));
    }

    /// <summary>Brings colliders that moved since the last query to their new place.</summary>
    private static void Settle()
    {
        foreach (Collider2D c in Stale) c.Refresh();
        Stale.Clear();
    }

    private static int Overlap(in Convex shape, int mask, Span<Collider2D> found)
    {
        if (found.IsEmpty) return 0;
        Settle();
        int near = Grid.Near(shape.Min, shape.Max, mask, ref _near), count = 0;
        for (int i = 0; i < near; i++)
        {
            Collider2D c = _near[i];
            if (!Convex.Touch(shape, c.Shape)) continue;
            // Kept in order of age; when more fit the question than the buffer, the oldest stay.
            int at = count;
            while (at > 0 && found[at - 1].InstanceId > c.InstanceId) at--;
            if (at == found.Length) continue;
            if (count < found.Length) count++;
            found[at..(count - 1)].CopyTo(found[(at + 1)..]);
            found[at] = c;
        }
        return count;
    }

    private static int Cast(Convex? moving, Vector2 origin, Vector2 direction, float length, int mask, Span<Hit2D> hits, Transform? skipTree)
    {
        if (hits.IsEmpty) return 0;
        Settle();
        float size = MathF.Sqrt(Convex.Dot(direction, direction));
        direction = size > 0 ? direction / size : Vector2.Zero;
        length = Math.Max(0, length);
        int count = length > FirstLook ? Cast(moving, origin, direction, length, FirstLook, mask, hits, skipTree) : 0;
        return count == hits.Length ? count : Cast(moving, origin, direction, length, length, mask, hits, skipTree);
    }

    /// <summary>What a part of the way meets, from its beginning.</summary>
    private static int Cast(Convex? moving, Vector2 origin, Vector2 direction, float length, float reach, int mask, Span<Hit2D> hits, Transform? skipTree)
    {
        Vector2 end = origin + direction * Math.Min(reach, Farthest);
        Vector2 below = moving is { } m ? m.Min - origin : Vector2.Zero, above = moving is { } n ? n.Max - origin : Vector2.Zero;
        int near = Grid.Near(Vector2.Min(origin, end) + below, Vector2.Max(origin, end) + above, mask, ref _near), count = 0;
        for (int i = 0; i < near; i++)
        {
            Collider2D c = _near[i];
            if (skipTree is not null && c.Transform.IsBelow(skipTree)) continue;
            // Nothing beyond the last hit that still fits is worth a look.
            float limit = count == hits.Length ? hits[count - 1].Distance : reach, distance;
            Vector2 normal;
            if (moving is { } shape)
            {
                if (!Convex.Cast(shape, origin, c.Shape, direction, limit, out distance, out normal)) continue;
            }
            else if (!Convex.Ray(c.Shape, origin, direction, limit, out distance, out normal)) continue;

            int at = count;
            while (at > 0 && Before(distance, c, hits[at - 1])) at--;
            if (at == hits.Length) continue;
            if (count < hits.Length) count++;
            hits[at..(count - 1)].CopyTo(hits[(at + 1)..]);
            Vector2 centroid = origin + direction * distance;
            hits[at] = new Hit2D
            {
                Collider = c, Normal = normal, Distance = distance, Fraction = length > 0 ? distance / length : 0,
                Point = moving is { } s ? centroid - normal * s.Reach(origin, -normal) : centroid,
            };
        }
        return count;
    }

    /// <summary>By distance; equal ones by place, because peers may have built them in another order; then by age.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static bool Before(float distance, Collider2D c, in Hit2D other)
    {
        if (distance != other.Distance) return distance < other.Distance;
        Vector2 a = c.Shape.Min, b = other.Collider!.Shape.Min;
        return a.X != b.X ? a.X < b.X : a.Y != b.Y ? a.Y < b.Y : c.InstanceId < other.Collider.InstanceId;
    }
}
