namespace Varno.Content.Heroes;

/// <summary>One arm of the cross: it backs away aslant, and then flies forward through the others' way.</summary>
public sealed class GoldLeafSideShot : BasicBullet
{
    private const float GoBackDistance = 3, GoBackTime = 1, Starts = 4, Faster = 40, Room = 0.4f;
    /// <summary>Two are gold, and two have already turned green, as old leaf does.</summary>
    private static readonly Color Gold = Color.Hex("#F7C948"), Green = Color.Hex("#7DE8A0");

    private Vector3 _from, _ahead;
    private float _angle, _age, _back;

    internal void SetParam(float angle)
    {
        _angle = angle;
        foreach (ParticleSystem look in SceneObject.GetAllBelow<ParticleSystem>()) look.StartColor = angle > 0 ? Gold : Green;
    }

    private static Vector3 Turned(Vector3 way, float degrees) => Vector3.Transform(way, Rotations.Euler(0, 0, degrees));

    protected override void OnStart()
    {
        (_from, _ahead, _age) = (Transform.Position, Direction, 0);
        // The street and walls behind it leave less room.
        Vector3 way = -Turned(_ahead, -_angle);
        _back = GoBackDistance;
        if (Physics2D.Ray(new(_from.X, _from.Y), new(way.X, way.Y), 2 * GoBackDistance, Layers.Mask("Block", "SemiBlock")) is { Found: true } wall)
            // However aslant it comes, it keeps off the wall itself, or it would end there.
            _back = Math.Clamp(wall.Distance - Room / MathF.Max(0.01f, -Vector2.Dot(new(way.X, way.Y), wall.Normal)), 0, GoBackDistance);
        base.OnStart();
    }

    protected override bool IsOver => _age > GoBackTime && base.IsOver;

    protected override void Move()
    {
        bool backed = _age < GoBackTime;
        _age += GameTime.Delta;
        if (_age < GoBackTime)
        {
            float left = 1 - _age / GoBackTime;
            Transform.Position = _from - Turned(_ahead, -_angle) * (_back * (1 - left * left * left));
            Rest();
            return;
        }
        if (backed)
        {
            Turn(Turned(_ahead, -_angle / 2));
            Flown = 0;
        }
        Speed = Math.Min(GetBulletData.n_SPEED, Starts + Faster * (_age - GoBackTime));
        base.Move();
    }

    protected override void Follow()
    {
        if (_age > GoBackTime) base.Follow();
    }
}
