namespace Varno.Battle;

/// <summary>Safe ground, and how heroes get back to it.</summary>
internal static class ReturnPoints
{
    private const float Beside = 2, Below = 2.4f;

    public static Vector3 Nearest(List<Vector3> points, Vector3 from, Vector3 otherwise)
    {
        float best = float.MaxValue;
        foreach (Vector3 point in points)
        {
            float way = Vector2.DistanceSquared(new(point.X, point.Y), new(from.X, from.Y));
            if (way < best) (best, otherwise) = (way, point);
        }
        return otherwise;
    }

    public static void Put(VarnoCharacter hero, Vector3 place)
    {
        hero.Controller.SetLogicPosition(new(place));
        hero.vLastMovePt = place;
    }

    /// <summary>The range grows, if it must, to take in whoever has come back, with the floor below him and a few steps beside him.</summary>
    public static void Show(VarnoCharacter hero)
    {
        Bounds body = hero.Controller.Collider2D.Bounds;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam
        {
            nMode = 1, fMinX = body.Min.X - Beside, fMaxX = body.Max.X + Beside, fMinY = body.Min.Y - Below, fMaxY = body.Max.Y, nNoBack = 0, fSpeed = 0, bSetFocus = false,
        });
    }
}
