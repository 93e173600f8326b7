namespace Varno.Battle;

/// <summary>Safe ground, and how heroes get back to it.</summary>
internal static class ReturnPoints
{
    private const float Beside = 2, Below = 2.4f;
    /// <summary>He looks around in half steps, four of them from every edge, and nowhere farther than eight.</summary>
    private const float Step = 0.5f, Chest = 0.7f, Rise = 0.6f, LongestFall = 12;
    private const int Safe = 4, Farthest = 2 * Safe, Jump = 2;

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

    /// <summary>A place on the same ground, two steps from where it ends; the middle of ground that is too small for that. Where the way is shut, ground ends as at a wall. Below a press nobody comes back while there is room beside it.</summary>
    /// <param name="open">From left to right, where he may stand.</param>
    public static Vector3 AwayFromEdge(Vector3 place, Vector2 open)
    {
        if (open.X < open.Y && (place.X < open.X || place.X > open.Y))
        {
            if (Entrance(place with { X = Math.Clamp(place.X, open.X, open.Y) }) is { } entrance) place = entrance;
            // The new room begins with a pit: he jumps once more from where he stood.
            else open = new(MathF.Min(open.X, place.X - Farthest * Step), MathF.Max(open.Y, place.X + Farthest * Step));
        }
        if ((Floor(place) ?? Floor(place with { X = place.X - Step }) ?? Floor(place with { X = place.X + Step })) is not { } floor) return place;
        (List<Vector3> left, bool endsLeft) = Ground(floor, -1, open);
        (List<Vector3> right, bool endsRight) = Ground(floor, 1, open);
        int toLeft = endsRight ? Math.Min(Safe - right.Count, endsLeft ? (left.Count - right.Count) / 2 : left.Count) : 0;
        int toRight = endsLeft ? Math.Min(Safe - left.Count, endsRight ? (right.Count - left.Count) / 2 : right.Count) : 0;
        Vector3 best = toLeft > 0 ? left[toLeft - 1] : toRight > 0 ? right[toRight - 1] : floor;
        return IsBelowPress(best) ? left.Append(floor).Concat(right).Where(step => !IsBelowPress(step)).OrderBy(step => MathF.Abs(step.X - best.X)).FirstOrDefault(best) : best;
    }

    /// <summary>Ground of a new room where he has come in, which may lie as much higher than the last one as he jumps.</summary>
    private static Vector3? Entrance(Vector3 at)
    {
        for (int rise = 0; rise <= Jump; rise++)
            if (Floor(at with { Y = at.Y + rise }) is { } floor && !Fight.Now.Events.Exists(point => point is DeadAreaEvent pit && pit.Takes(floor))) return floor;
        return null;
    }

    private static bool IsBelowPress(Vector3 at) => Fight.Now.Events.Exists(point => point is MapCollisionEvent press && press.StrikesAt(at));

    /// <summary>The next steps to one side, up to a wall or to an edge.</summary>
    private static (List<Vector3> Steps, bool EndsAtEdge) Ground(Vector3 place, int side, Vector2 open)
    {
        List<Vector3> steps = [];
        while (steps.Count < Farthest && place.X + side * Step >= open.X && place.X + side * Step <= open.Y && !Physics2D.Ray(new(place.X, place.Y + Chest), new(side, 0), 2 * Step, Layers.Mask("Block", "BlockPlayer")).Found)
        {
            if (Floor(place with { X = place.X + side * Step }) is not { } next) return (steps, true);
            steps.Add(place = next);
        }
        return (steps, false);
    }

    /// <summary>It stays where it is: neither the stage moves it nor a pilot.</summary>
    internal static bool Lasts(Collider2D ground) => ground.SceneObject.GetAbove<EventPointBase>() is null && ground.SceneObject.GetAbove<RideBaseObj>() is null;

    /// <summary>Ground that stays where it is, near that height. Within rock there is none.</summary>
    private static Vector3? Floor(Vector3 at) =>
        Street.Below(at, 2 * Rise, Rise) is { Found: true, Distance: > 0 } ground && Lasts(ground.Collider!)
            ? at with { Y = ground.Point.Y } : null;

    /// <summary>Whoever gets up there comes down on ground that stays where it is, and in no pit.</summary>
    public static bool IsAboveGround(Vector3 at) =>
        Street.Below(at, LongestFall, Rise) is { Found: true, Distance: > 0 } ground && ground.Collider!.SceneObject.GetAbove<EventPointBase>() is null or MapCollisionEvent { IsBelt: true }
        && !Fight.Now.Events.Exists(point => point is DeadAreaEvent pit && pit.Takes(at with { Y = ground.Point.Y }));

    /// <summary>Whoever rides comes with his ride.</summary>
    public static void Put(VarnoCharacter hero, Vector3 place)
    {
        hero.Legs.SetLogicPosition(new(place));
        hero.vLastMovePt = place;
    }

    /// <summary>As <see cref="Put"/>, for whoever has been away.</summary>
    public static void Bring(VarnoCharacter hero, Vector3 place)
    {
        hero.Legs.ComeBack(place);
        hero.vLastMovePt = place;
    }

    /// <summary>The range grows, if it must, to take in whoever has come back, with the floor below him. Outside it he is given a few steps beside him, too.</summary>
    /// <param name="atOnce">The picture is there at once: so was he.</param>
    public static void Show(VarnoCharacter hero, bool atOnce = true)
    {
        Bounds body = hero.Legs.Collider2D.Bounds;
        float beside = hero.SceneObject.Get<LockRangeObj>() is { vLockLR: var open } && body.Min.X >= open.X && body.Max.X <= open.Y ? 0 : Beside;
        // His way back into a fight may lead higher or lower than that shows.
        Vector2 way = beside > 0 && StageUpdate.Running?.Locks.HeightsFrom(hero) is { } heights ? heights : new(body.Min.Y, body.Max.Y);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam
        {
            nMode = 1, fMinX = body.Min.X - beside, fMaxX = body.Max.X + beside, fMinY = MathF.Min(way.X, body.Min.Y - Below), fMaxY = MathF.Max(way.Y, body.Max.Y), nNoBack = 0, fSpeed = 0, bSetFocus = atOnce,
        });
    }
}
