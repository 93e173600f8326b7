namespace Varno.Content.Bosses;

/// <summary>
/// A piece of soap that slides straight on, turns at each wall and climbs a little. A moment after each turn foam flies on ahead of it, and to both sides where the
/// ceiling ends it.
/// </summary>
public class GormSoap : BasicBullet
{
    private const float Feeler = 0.55f, Steep = 0.13397461f, Flat = 0.8660254f, DropsAfter = 0.35f;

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
        foreach (float far in (ReadOnlySpan<float>)[0.5f, 1]) Fling(MathF.Sign(Direction.X) * far, -1);
    }

    protected virtual void Burst()
    {
        foreach (float far in (ReadOnlySpan<float>)[-1, -0.5f, 0.5f, 1]) Fling(far, -1);
    }

    /// <summary>Each player's soap drips by itself.</summary>
    protected void Fling(float across, float up)
    {
        Vector3 way = Vector3.Normalize(new(across, up, 0));
        Load(Linked)?.Active(Transform.Position + way / 2, way, TargetMask);
    }
}
