namespace Varno.Battle;

/// <summary>The room in which somebody fights, as he measures it from where he stands.</summary>
public readonly record struct Arena(Vector2 Min, Vector2 Max)
{
    private const float Reach = 40, Chest = 1.5f;

    public Vector2 Center => (Min + Max) / 2;
    public float Width => Max.X - Min.X;
    /// <summary>The wall that is nearer to a place.</summary>
    public float NearEnd(float x) => x > Center.X ? Max.X : Min.X;
    /// <summary>The other one.</summary>
    public float FarEnd(float x) => x > Center.X ? Min.X : Max.X;

    /// <summary>All that the camera may show now: in a fight the picture that it holds.</summary>
    public static Arena Picture => CameraControl.Main is { } camera
        ? new(new(camera.CameraMinRangeX, camera.CameraMinRangeY), new(camera.CameraMaxRangeX, camera.CameraMaxRangeY)) : new(new(float.MinValue), new(float.MaxValue));

    /// <summary>How far up whoever stands on the floor can see. On wide windows that is less.</summary>
    public static float Sight => FocusArea.Eye + StageHelper.Instance.fCameraHHalf;

    /// <summary>What both have in common.</summary>
    public Arena Within(Arena other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

    /// <summary>Where no wall is found, what was known before stays.</summary>
    public static Arena Around(EnemyControllerBase boss, Arena known)
    {
        int walls = boss.Controller.collisionMask;
        Vector3 place = boss.Controller.LogicPosition.vec3;
        Vector2 from = new(place.X, place.Y + Chest);
        if (known == default) known = new(from - new Vector2(Reach / 2, Chest), from + new Vector2(Reach / 2));
        return new(new(Find(-Vector2.UnitX)?.X ?? known.Min.X, Find(-Vector2.UnitY)?.Y ?? known.Min.Y), new(Find(Vector2.UnitX)?.X ?? known.Max.X, Find(Vector2.UnitY)?.Y ?? known.Max.Y));

        Vector2? Find(Vector2 way) => VarnoBattleUtility.RaycastIgnoreSelf(from, way, Reach, walls, boss.Transform) is { Found: true } hit ? hit.Point : null;
    }
}
