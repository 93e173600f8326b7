namespace Varno.Battle;

/// <summary>Takes boxes through the stage as far as walls let them: they slide along slopes, and may climb low edges, bounce, or break what breaks.</summary>
internal sealed class Sweep
{
    private const float Skin = 0.01f, Covers = 0.05f, Steep = 0.95f, Hardly = 0.0001f;
    private const int MostTurns = 6;

    private readonly BoxCollider2D[] _boxes;

    public Sweep(SceneObject whole)
    {
        _boxes = [.. whole.GetAllBelow<BoxCollider2D>().Where(box => !box.IsTrigger)];
        Own = [.. _boxes.Select(box => box.Transform).Distinct()];
    }

    /// <summary>In units a second.</summary>
    public Vector2 Speed;
    /// <summary>The highest edge that doesn't stop them.</summary>
    public float Climbs { get; init; }
    public bool Bounces { get; init; }
    public bool Breaks { get; init; }
    /// <summary>They stay on ground that falls away by so much.</summary>
    public float Follows { get; init; }
    /// <summary>Only their front halves meet anything: the middle of what leans lies on a slope, and its end hangs over the ground behind it.</summary>
    public bool Leans { get; init; }

    /// <summary>Their places.</summary>
    public List<Transform> Own { get; }
    public bool HasBoxes => _boxes.Length > 0;
    /// <summary>The last way ended on a floor.</summary>
    public bool Stands { get; private set; }
    /// <summary>And this was the floor.</summary>
    public Collider2D? Floor { get; private set; }
    /// <summary>How hard they have met something on it.</summary>
    public float Bump { get; private set; }

    /// <summary>Something lies on them.</summary>
    public bool IsCovered => Meet(default, new(0, Covers)).Found;

    /// <summary>How far they get in so many seconds. Walls change their speed.</summary>
    public Vector2 Way(float time)
    {
        Vector2 way = default, left = Speed * time;
        (Stands, Floor, Bump) = (false, null, 0);
        for (int turn = 0; turn < MostTurns && left.Length() > Hardly; turn++)
        {
            Hit2D wall = Meet(way, left);
            if (!wall.Found)
            {
                way += left;
                break;
            }
            if (Breaks && wall.Collider!.SceneObject.Get<StageHurtObj>() is { } thing)
            {
                thing.BrokenAll();
                continue;
            }
            Vector2 free = Vector2.Normalize(left) * MathF.Max(0, wall.Distance - Skin), normal = wall.Normal;
            (way, left) = (way + free, left - free);
            if (normal.Y > Steep) (Stands, Floor) = (true, wall.Collider);
            bool isWall = MathF.Abs(normal.X) > Steep;
            var up = new Vector2(0, Climbs);
            if (isWall && Climbs > 0 && !Meet(way, up).Found && !Meet(way + up, left with { Y = 0 }).Found)
            {
                way += up;
                continue;
            }
            Bump = MathF.Max(Bump, -Vector2.Dot(Speed, normal));
            if (isWall && Bounces)
            {
                (left.X, Speed.X) = (-left.X, -Speed.X);
                continue;
            }
            left -= normal * MathF.Min(0, Vector2.Dot(left, normal));
            Speed -= normal * MathF.Min(0, Vector2.Dot(Speed, normal));
        }
        if (Follows > 0 && Speed.Y <= 0 && Meet(way, new(0, -Follows)) is { Found: true } ground)
        {
            way.Y -= MathF.Max(0, ground.Distance - Skin);
            (Stands, Speed.Y) = (Stands || ground.Normal.Y > Steep, 0);
        }
        return way;
    }

    private Hit2D Meet(Vector2 from, Vector2 way)
    {
        Hit2D nearest = default;
        float length = way.Length();
        if (length < Hardly) return nearest;
        foreach (BoxCollider2D box in _boxes)
            if (Meet(box, new(from, 0), way / way.Length(), length) is { Found: true } hit) (nearest, length) = (hit, hit.Distance);
        return nearest;
    }

    private Hit2D Meet(BoxCollider2D box, Vector3 from, Vector2 way, float length)
    {
        if (!Leans) return StageResManager.ObjMoveCollisionWithBoxCheckX(box, way, length, Layers.Mask("Block"), Own, null, from);
        Bounds all = box.Bounds;
        Vector3 half = all.Size with { X = all.Size.X / 2 }, front = new(Speed.X < 0 ? -half.X / 2 : half.X / 2, 0, 0);
        return StageResManager.ObjMoveCollisionWithBoxCheck(new Bounds(all.Center + front, half), from, way, length, Layers.Mask("Block"), Own);
    }
}
