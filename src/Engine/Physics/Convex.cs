using System.Numerics;

namespace Varno.Engine;

/// <summary>A convex shape: a core of one, two or four corners, grown by a radius. Boxes have no radius, circles one corner, capsules two.</summary>
internal struct Convex
{
    public Corners Points;
    public int Count;
    public float Radius;
    public Vector2 Min, Max;
    /// <summary>A box along the axes: its bounds are the shape.</summary>
    public bool Square;

    [System.Runtime.CompilerServices.InlineArray(4)]
    public struct Corners { private Vector2 _first; }

    /// <summary>A shape of its own centre and axes; the axes carry rotation and scale, and may mirror.</summary>
    public static Convex Box(Vector2 centre, Vector2 halfX, Vector2 halfY)
    {
        if (Cross(halfX, halfY) < 0) halfY = -halfY;                      // keep the corners counter-clockwise
        var shape = new Convex { Count = 4, Square = halfX.Y == 0 && halfY.X == 0 || halfX.X == 0 && halfY.Y == 0 };
        shape.Points[0] = centre - halfX - halfY;
        shape.Points[1] = centre + halfX - halfY;
        shape.Points[2] = centre + halfX + halfY;
        shape.Points[3] = centre - halfX + halfY;
        shape.FindBounds();
        return shape;
    }

    public static Convex Circle(Vector2 centre, float radius)
    {
        var shape = new Convex { Count = 1, Radius = radius };
        shape.Points[0] = centre;
        shape.FindBounds();
        return shape;
    }

    public static Convex Capsule(Vector2 centre, Vector2 halfCore, float radius)
    {
        if (halfCore == Vector2.Zero) return Circle(centre, radius);
        var shape = new Convex { Count = 2, Radius = radius };
        shape.Points[0] = centre - halfCore;
        shape.Points[1] = centre + halfCore;
        shape.FindBounds();
        return shape;
    }

    private void FindBounds()
    {
        Vector2 min = Points[0], max = min, wide = new(Radius);
        for (int i = 1; i < Count; i++) (min, max) = (Vector2.Min(min, Points[i]), Vector2.Max(max, Points[i]));
        (Min, Max) = (min - wide, max + wide);
    }

    public readonly bool BoundsMeet(in Convex o) => Min.X <= o.Max.X && Max.X >= o.Min.X && Min.Y <= o.Max.Y && Max.Y >= o.Min.Y;

    public static bool Touch(in Convex a, in Convex b)
    {
        if (!a.BoundsMeet(b)) return false;
        if (a.Square && b.Square) return true;
        Span<Vector2> hull = stackalloc Vector2[8];
        return HoldsOrigin(hull[..Difference(a, b, Vector2.Zero, hull)], a.Radius + b.Radius);
    }

    /// <summary>Where a point that moves from <paramref name="origin"/> first meets the shape. A start inside meets it at once, with the normal against the move.</summary>
    public static bool Ray(in Convex shape, Vector2 origin, Vector2 direction, float length, out float distance, out Vector2 normal)
    {
        Span<Vector2> hull = stackalloc Vector2[4];
        for (int i = 0; i < shape.Count; i++) hull[i] = shape.Points[i] - origin;
        return Meet(hull[..shape.Count], shape.Radius, direction, length, out distance, out normal);
    }

    /// <summary>The same for a moving shape: a point against the difference of the two. A shape that only rests on the other gets the true normal of the face, so that it can slide along it or leave.</summary>
    public static bool Cast(in Convex moving, Vector2 centre, in Convex shape, Vector2 direction, float length, out float distance, out Vector2 normal)
    {
        Span<Vector2> hull = stackalloc Vector2[8];
        ReadOnlySpan<Vector2> corners = hull[..Difference(moving, shape, centre, hull)];
        float radius = moving.Radius + shape.Radius;
        if (!Meet(corners, radius, direction, length, out distance, out normal)) return false;
        if (distance == 0) Rest(corners, radius, ref normal);
        return true;
    }

    /// <summary>How far the shape reaches from a point in a direction.</summary>
    public readonly float Reach(Vector2 from, Vector2 direction)
    {
        float reach = float.MinValue;
        for (int i = 0; i < Count; i++) reach = MathF.Max(reach, Dot(Points[i] - from, direction));
        return reach + Radius;
    }

    /// <summary>The hull of all differences b - (a - centre), counter-clockwise: it holds the origin where the two overlap.</summary>
    private static int Difference(in Convex a, in Convex b, Vector2 centre, Span<Vector2> hull)
    {
        Span<Vector2> mirrored = stackalloc Vector2[4], fixedPart = stackalloc Vector2[4];
        for (int k = 0; k < a.Count; k++) mirrored[k] = centre - a.Points[k];
        for (int k = 0; k < b.Count; k++) fixedPart[k] = b.Points[k];
        if (a.Count == 1 && b.Count == 1)
        {
            hull[0] = fixedPart[0] + mirrored[0] - centre;
            return 1;
        }
        int edgesA = a.Count == 1 ? 0 : a.Count, edgesB = b.Count == 1 ? 0 : b.Count;
        int startA = Lowest(mirrored[..a.Count]), startB = Lowest(fixedPart[..b.Count]);
        int count = 0;
        for (int i = 0, j = 0; i < edgesB || j < edgesA;)
        {
            Vector2 p = fixedPart[(startB + i) % b.Count], q = mirrored[(startA + j) % a.Count];
            hull[count++] = p + q - centre;
            if (i == edgesB) j++;
            else if (j == edgesA) i++;
            else
            {
                float turn = Cross(fixedPart[(startB + i + 1) % b.Count] - p, mirrored[(startA + j + 1) % a.Count] - q);
                if (turn >= 0) i++;
                if (turn <= 0) j++;
            }
        }
        return count;
    }

    private static int Lowest(ReadOnlySpan<Vector2> points)
    {
        int best = 0;
        for (int i = 1; i < points.Length; i++)
            if (points[i].Y < points[best].Y || points[i].Y == points[best].Y && points[i].X < points[best].X) best = i;
        return best;
    }

    private static bool HoldsOrigin(ReadOnlySpan<Vector2> hull, float radius)
    {
        bool inside = hull.Length > 2;
        for (int i = 0; i < hull.Length; i++)
        {
            Vector2 a = hull[i], edge = hull[i + 1 == hull.Length ? 0 : i + 1] - a;
            if (inside && Cross(edge, -a) < 0) inside = false;
            if (radius > 0)
            {
                float length = Dot(edge, edge), along = length > 0 ? Math.Clamp(-Dot(a, edge) / length, 0, 1) : 0;
                Vector2 nearest = a + edge * along;
                if (Dot(nearest, nearest) <= radius * radius) return true;
            }
            else if (!inside) return false;
        }
        return inside;
    }

    private static bool Meet(ReadOnlySpan<Vector2> hull, float radius, Vector2 direction, float length, out float distance, out Vector2 normal)
    {
        distance = 0;
        normal = -direction;
        if (HoldsOrigin(hull, radius)) return true;
        if (direction == Vector2.Zero) return false;
        float best = length;
        bool met = false;
        for (int i = 0; i < hull.Length; i++)
        {
            Vector2 a = hull[i], edge = hull[i + 1 == hull.Length ? 0 : i + 1] - a;
            float edgeLength = MathF.Sqrt(Dot(edge, edge));
            if (edgeLength > 0)
            {
                var face = new Vector2(edge.Y / edgeLength, -edge.X / edgeLength);
                float toward = Dot(direction, face);
                if (toward < 0)
                {
                    float at = (Dot(a, face) + radius) / toward;
                    if (at >= 0 && at <= best)
                    {
                        float along = Dot(direction * at - a, edge);
                        if (along >= 0 && along <= edgeLength * edgeLength) (best, normal, met) = (at, face, true);
                    }
                }
            }
            if (radius > 0)
            {
                float b = Dot(a, direction), root = b * b - Dot(a, a) + radius * radius;
                if (root < 0) continue;
                float at = b - MathF.Sqrt(root);
                if (at >= 0 && at < best) (best, normal, met) = (at, (direction * at - a) / radius, true);
            }
        }
        distance = met ? best : 0;
        return met;
    }

    /// <summary>When the overlap is no deeper than a skin, the face that is least deep gives the normal.</summary>
    private static void Rest(ReadOnlySpan<Vector2> hull, float radius, ref Vector2 normal)
    {
        float least = 0.005f;
        for (int i = 0; i < hull.Length; i++)
        {
            Vector2 a = hull[i], edge = hull[i + 1 == hull.Length ? 0 : i + 1] - a;
            Vector2 face = hull.Length == 1 ? -a : new Vector2(edge.Y, -edge.X);
            float length = MathF.Sqrt(Dot(face, face));
            if (length == 0) continue;
            face /= length;
            float depth = Dot(a, face) + radius;
            if (depth < least) (least, normal) = (depth, face);
        }
    }

    // Written out: the order of operations is the same on every machine.
    internal static float Dot(Vector2 a, Vector2 b) => a.X * b.X + a.Y * b.Y;
    internal static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
