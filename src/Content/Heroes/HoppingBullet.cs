namespace Varno.Content.Heroes;

/// <summary>Falls, and hops on as soon as it meets the ground. A wall ends it.</summary>
public sealed class HoppingBullet : BasicBullet
{
    /// <summary>It turns so far above the ground, before it touches it.</summary>
    private const float Above = 0.36f, Gravity = 32, Hop = 8;

    private float _ahead, _rise;

    protected override void OnStart()
    {
        (_ahead, _rise) = (MathF.CopySign(GetBulletData.n_SPEED, Direction.X), 0);
        base.OnStart();
    }

    protected override void Move()
    {
        Vector3 at = Transform.Position;
        _rise -= Gravity * GameTime.Delta;
        if (_rise < 0 && Physics2D.Ray(new(at.X, at.Y), -Vector2.UnitY, Above - _rise * GameTime.Delta, Layers.Mask("Block", "SemiBlock")) is { Found: true } ground)
        {
            Transform.Position = at with { Y = ground.Point.Y + Above };
            _rise = Hop;
        }
        var way = new Vector3(_ahead, _rise, 0);
        Speed = way.Length();
        Turn(way / Speed);
        base.Move();
    }
}
