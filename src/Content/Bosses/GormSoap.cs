using Varno.Content.Mobs;

namespace Varno.Content.Bosses;

/// <summary>
/// A piece of soap that slides straight on, turns at each wall and climbs a little. A moment after each turn foam drops off ahead of it, and to both sides where the
/// ceiling ends it.
/// </summary>
public class GormSoap : BasicBullet
{
    private const float Feeler = 0.55f, Steep = 0.13397461f, Flat = 0.8660254f, DropsAfter = 0.35f;

    /// <summary>Units a second at which foam leaves it to the side. From then on it falls.</summary>
    private static readonly float[] Drops = [4, 8];

    private float _turned;
    private bool _drips;

    protected override void OnStart()
    {
        _drips = false;
        base.OnStart();
    }

    protected override void Move()
    {
        Vector3 at = Transform.Position;
        int side = MathF.Sign(Direction.X);
        if (Physics2D.Ray(new(at.X, at.Y), new(side, 0), Feeler, Layers.Mask("Block")).Found)
        {
            Turn(Vector3.Normalize(new(-side * Flat, Steep, 0)));
            (_turned, _drips) = (Age, true);
            SoundSource.PlaySE("BossSE", "gorm_turn");
        }
        if (_drips && Age - _turned > DropsAfter)
        {
            _drips = false;
            Drip();
        }
        base.Move();
    }

    public override void BackToPool()
    {
        if (!bIsEnd && isHitBlock) Burst();
        base.BackToPool();
    }

    protected virtual void Drip()
    {
        foreach (float speed in Drops) LetFall(MathF.Sign(Direction.X) * speed);
    }

    protected virtual void Burst()
    {
        foreach (float speed in Drops)
        {
            LetFall(speed);
            LetFall(-speed);
        }
    }

    /// <summary>Each player's soap drips by itself.</summary>
    private void LetFall(float speed)
    {
        if (Load(Linked) is not DropBullet foam) return;
        foam.Active(Transform.Position - Vector3.UnitY / 2, Vector3.UnitX, TargetMask);
        foam.Throw(new(speed, 0, 0));
    }
}
