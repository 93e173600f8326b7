namespace Varno.Content.Bosses;

/// <summary>A ball of water: it hops three times, turns at walls, and tells where it has touched the ground.</summary>
public sealed class UlaWaterBullet : HoppingBullet
{
    private const int MaxJumpTime = 3;
    private const float Edge = 0.6f;

    private int _jumpCount;

    /// <summary>How much faster than its row it hops on.</summary>
    public float SpeedMultiplier = 1;
    /// <summary>Hears where it has touched the ground.</summary>
    public Action<Vector3>? Landed;

    protected override float Spring => 9.6f;
    protected override bool TurnsAtWalls => true;

    protected override void OnStart()
    {
        _jumpCount = 0;
        base.OnStart();
    }

    /// <summary>Some rooms have no walls at their ends.</summary>
    protected override void Move()
    {
        float x = Transform.Position.X;
        if (Pace < 0 ? x < Arena.Picture.Min.X + Edge : x > Arena.Picture.Max.X - Edge) Pace = -Pace;
        base.Move();
    }

    protected override bool HopsOn(Vector3 ground)
    {
        if (++_jumpCount > MaxJumpTime) return false;
        Pace = MathF.CopySign(GetBulletData.n_SPEED * SpeedMultiplier, Pace);
        Landed?.Invoke(ground);
        SoundSource.PlaySE("BossSE", "ula_drop");
        return true;
    }

    public override void BackToPool()
    {
        (SpeedMultiplier, Landed) = (1, null);
        base.BackToPool();
    }
}
