namespace Varno.Battle;

/// <summary>Something that moves and takes along whoever stands on it or is in its way: a rolling wall, a foe that can be ridden.</summary>
public sealed class PlatformController : Component, IManagedUpdateBehavior
{
    private const float SkinWidth = 0.015f;

    [TemplateField] public int horizontalRayCount = 4, verticalRayCount = 4;

    private readonly record struct Passenger(Transform Who, Vector3 Way, bool Stands, bool First);

    private readonly List<Passenger> _passengers = [];
    private readonly Dictionary<Transform, Controller2D?> _bodies = [];
    private BoxCollider2D _box = null!;
    private Vector3 _way;
    private int _mask;

    protected override void OnCreated() => _box = SceneObject.Get<BoxCollider2D>()!;
    protected override void OnStarted() => _mask = BulletScriptableObject.Instance.BulletLayerMaskEnemy | BulletScriptableObject.Instance.BulletLayerMaskPlayer;
    protected override void OnEnabled() => UpdateManager.Instance.AddUpdate(this);
    protected override void OnDisabled() => UpdateManager.Instance.RemoveUpdate(this);

    /// <summary>Moves it in the next frame; several ways add up.</summary>
    public void PushMove(Vector3 moveDis) => _way += moveDis;

    public void UpdateFunc()
    {
        if (_way == Vector3.Zero) return;
        ManualUpdatePhase1(_way);
        Transform.Move(_way);
        ManualUpdatePhase2();
        _way = Vector3.Zero;
    }

    /// <summary>For an owner who moves it himself: call this before, and <see cref="ManualUpdatePhase2"/> after it has moved.</summary>
    public void ManualUpdatePhase1(Vector3 velocity)
    {
        FindPassengers(velocity);
        MovePassengers(true);
    }

    /// <inheritdoc cref="ManualUpdatePhase1"/>
    public void ManualUpdatePhase2() => MovePassengers(false);

    private void FindPassengers(Vector3 way)
    {
        _passengers.Clear();
        Bounds box = _box.Bounds;
        Vector2 skin = new(SkinWidth), min = new Vector2(box.Min.X, box.Min.Y) + skin, max = new Vector2(box.Max.X, box.Max.Y) - skin;
        int sideX = way.X < 0 ? -1 : 1, sideY = way.Y < 0 ? -1 : 1, columns = Math.Max(2, verticalRayCount), rows = Math.Max(2, horizontalRayCount);
        float column = (max.X - min.X) / (columns - 1), row = (max.Y - min.Y) / (rows - 1);
        if (way.Y != 0)
            for (int i = 0; i < columns; i++)
            {
                Hit2D hit = Ray(new(min.X + column * i, sideY < 0 ? min.Y : max.Y), new(0, sideY), MathF.Abs(way.Y) + SkinWidth);
                if (hit.Found) Take(hit, new(sideY > 0 ? way.X : 0, way.Y - (hit.Distance - SkinWidth) * sideY, 0), sideY > 0, true);
            }
        if (way.X != 0)
            for (int i = 0; i < rows; i++)
            {
                Hit2D hit = Ray(new(sideX < 0 ? min.X : max.X, min.Y + row * i), new(sideX, 0), MathF.Abs(way.X) + SkinWidth);
                if (hit.Found) Take(hit, new(way.X - (hit.Distance - SkinWidth) * sideX, -SkinWidth, 0), false, true);
            }
        // Riders of one that sinks or only goes sideways follow it.
        if (way.Y < 0 || way.Y == 0 && way.X != 0)
            for (int i = 0; i < columns; i++)
            {
                Hit2D hit = Ray(new(min.X + column * i, max.Y), Vector2.UnitY, 2 * SkinWidth);
                if (hit.Found) Take(hit, way with { Z = 0 }, true, false);
            }
    }

    private Hit2D Ray(Vector2 from, Vector2 direction, float length) => Physics2D.Ray(from, direction, length, _mask, Transform);

    /// <summary>Everybody moves once, as the first ray that met him says.</summary>
    private void Take(in Hit2D hit, Vector3 way, bool stands, bool first)
    {
        Transform who = hit.Collider!.Transform;
        foreach (Passenger p in _passengers)
            if (ReferenceEquals(p.Who, who)) return;
        _passengers.Add(new(who, way, stands, first));
    }

    private void MovePassengers(bool first)
    {
        foreach (Passenger p in _passengers)
        {
            if (p.First != first) continue;
            if (!_bodies.TryGetValue(p.Who, out Controller2D? body)) _bodies[p.Who] = body = p.Who.SceneObject.GetAbove<Controller2D>() ?? p.Who.SceneObject.GetBelow<Controller2D>();
            if (Exists(body)) body.Move(p.Way, p.Stands);
        }
    }
}
