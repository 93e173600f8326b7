namespace Varno.Content.Bosses;

/// <summary>Bursts at whatever it meets first: five shards of half its size fly back in a fan.</summary>
public sealed class BS059_IceSplit : BasicBullet
{
    private const float Small = 0.5f;
    private static readonly float[] Angles = [-40, -20, 0, 20, 40];

    public override void Hit(Collider2D col)
    {
        if (!isSubBullet && !HasMet)
        {
            foreach (float angle in Angles)
            {
                if (Another() is not { } shard) break;
                shard.Transform.LocalScale = new(Small);
                shard.Active(Transform.Position - Direction, Vector3.Transform(-Direction, Rotations.Euler(0, 0, angle)), TargetMask);
            }
            SoundSource.PlaySE("BossSE", "mott_bump");
        }
        base.Hit(col);
    }
}

/// <summary>A spark that waits a moment, and then drifts ahead and to the height of whoever is near.</summary>
public sealed class BS059_ElectircFloat : BasicBullet
{
    private const float Waits = 0.2f, Pace = 4, Closes = 0.5f;
    private const int HeroesFirst = 1;

    private float _age;
    private int _direction;

    protected override void OnStart()
    {
        (_age, _direction) = (0, Direction.X > 0 ? 1 : -1);
        base.OnStart();
    }

    protected override void Move()
    {
        _age += GameTime.Delta;
        if (_age > Waits)
        {
            if (Target is null && Finder is not null) FindTarget(HeroesFirst);
            float rise = Target is { } target && Exists(target.AimTransform) ? (target.AimPosition.Y - Transform.Position.Y) * Closes : 0;
            var way = new Vector3(Pace * _direction, rise, 0);
            Speed = way.Length();
            Turn(way / Speed);
        }
        base.Move();
    }

    protected override void Follow() { }
}
