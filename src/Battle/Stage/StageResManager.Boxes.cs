namespace Varno.Battle;

/// <summary>How far boxes get, and what they touch. Answers share two buffers, so each is good until the next question.</summary>
public static partial class StageResManager
{
    private const int Most = 30;

    private static readonly Hit2D[] hitArray = Physics2D.Room<Hit2D>(Most);
    private static readonly Collider2D[] overlapC2Ds = Physics2D.Room<Collider2D>(Most);

    /// <summary>The nearest face that a moving box runs against. Lists name what doesn't count, or the only things that do.</summary>
    public static Hit2D ObjMoveCollisionWithBoxCheck(Vector2 center, Vector2 size, float fAngle, Vector2 vDir, float fTestLen, int mask,
        List<Transform>? listIgnoreCollisions = null, List<Transform>? listCheckCollisions = null)
    {
        int count = ObjMoveCollisionNumWithBoxCheck(center, size, fAngle, vDir, fTestLen, mask);
        for (int i = 0; i < count; i++)
            if (Counts(hitArray[i].Collider!, listIgnoreCollisions, listCheckCollisions) && Vector2.Dot(vDir, hitArray[i].Normal) < 0) return hitArray[i];
        return default;
    }

    public static Hit2D ObjMoveCollisionWithBoxCheck(Bounds box, Vector3 offset, Vector2 vDir, float fTestLen, int mask,
        List<Transform>? listIgnoreCollisions = null, List<Transform>? listCheckCollisions = null) =>
        ObjMoveCollisionWithBoxCheck(Flat(box.Center + offset), Flat(box.Size), 0, vDir, fTestLen, mask, listIgnoreCollisions, listCheckCollisions);

    /// <summary>The box where the body is by now, whatever the picture shows.</summary>
    public static Hit2D ObjMoveCollisionWithBoxCheck(Controller2D tC2D, Vector2 vDir, float fTestLen, int mask,
        List<Transform>? listIgnoreCollisions = null, List<Transform>? listCheckCollisions = null, Vector3 offset = default) =>
        ObjMoveCollisionWithBoxCheck(tC2D.GetNewNowBounds(), offset, vDir, fTestLen, mask, listIgnoreCollisions, listCheckCollisions);

    /// <summary>The box as it is turned.</summary>
    public static Hit2D ObjMoveCollisionWithBoxCheckX(BoxCollider2D tB2D, Vector2 vDir, float fTestLen, int mask,
        List<Transform>? listIgnoreCollisions = null, List<Transform>? listCheckCollisions = null, Vector3 offset = default)
    {
        (Vector2 center, Vector2 size, float angle) = Turned(tB2D, offset);
        return ObjMoveCollisionWithBoxCheck(center, size, angle, vDir, fTestLen, mask, listIgnoreCollisions, listCheckCollisions);
    }

    /// <summary>How many things are in a moving box's way.</summary>
    public static int ObjMoveCollisionNumWithBoxCheck(Vector2 center, Vector2 size, float fAngle, Vector2 vDir, float fTestLen, int mask) =>
        fTestLen == 0 ? 0 : Physics2D.BoxCast(center, size, fAngle, vDir, fTestLen, mask, hitArray);

    /// <summary>The oldest thing that a box touches as it is turned.</summary>
    public static Collider2D? ObjOverlapWithBoxCheckX(BoxCollider2D tB2D, Vector3 tmpMove, int mask, List<Transform>? listIgnoreCollisions = null)
    {
        (Vector2 center, Vector2 size, float angle) = Turned(tB2D, tmpMove);
        int count = Physics2D.OverlapBox(center, size, angle, mask, overlapC2Ds);
        for (int i = 0; i < count; i++)
            if (Counts(overlapC2Ds[i], listIgnoreCollisions, null)) return overlapC2Ds[i];
        return null;
    }

    private static bool Counts(Collider2D met, List<Transform>? ignored, List<Transform>? only) =>
        (ignored is null || !ignored.Contains(met.Transform)) && (only is null || only.Contains(met.Transform));

    private static (Vector2 Center, Vector2 Size, float Angle) Turned(BoxCollider2D box, Vector3 offset)
    {
        Transform t = box.Transform;
        return (Flat(t.ToWorld(new Vector3(box.Offset, 0)) + offset), Vector2.Abs(box.Size * Flat(t.WorldScale)), t.Euler.Z);
    }

    private static Vector2 Flat(Vector3 v) => new(v.X, v.Y);

    /// <summary>Whether two boxes share more than an edge, however deep they stand in the picture.</summary>
    public static bool CheckBoundsIntersectNoZEffect(Bounds tAB, Bounds tBB)
    {
        Vector3 way = Vector3.Abs(tAB.Center - tBB.Center), reach = tAB.Extents + tBB.Extents;
        return way.X < reach.X && way.Y < reach.Y;
    }

    /// <summary>Whether a point is in a box and not on its edge, however deep they stand in the picture.</summary>
    public static bool CheckBoundsContainNoZEffect(Bounds tAB, Vector3 tP) => CheckBoundsIntersectNoZEffect(tAB, new(tP, Vector3.Zero));

    /// <summary>Whether the first box holds all of the second, edges included, however deep they stand in the picture.</summary>
    public static bool CheckBoundsContainNoZEffect(Bounds tAB, Bounds tBB) =>
        tAB.Max.X >= tBB.Max.X && tAB.Max.Y >= tBB.Max.Y && tAB.Min.X <= tBB.Min.X && tAB.Min.Y <= tBB.Min.Y;
}
