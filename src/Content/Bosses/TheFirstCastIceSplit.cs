namespace Varno.Content.Bosses;

/// <summary>Bursts at whatever it meets first: five shards of half its size fly back in a fan.</summary>
public sealed class TheFirstCastIceSplit : BasicBullet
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
            SoundSource.PlaySE("BossSE", "cast_shards");
        }
        base.Hit(col);
    }

    /// <summary>It may be a whole one next time.</summary>
    public override void BackToPool()
    {
        base.BackToPool();
        Transform.LocalScale = Vector3.One;
    }
}
