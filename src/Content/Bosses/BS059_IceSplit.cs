namespace Varno.Content.Bosses;

/// <summary>Ice that bursts on the first thing that it meets: five shards fly back from there.</summary>
public sealed class BS059_IceSplit : BasicBullet
{
    private const int Shards = 5;
    private const float Apart = 20 * MathF.PI / 180;

    private bool _isWhole;
    private Vector3 _way;

    protected override Vector3 GetCreateBulletPosition => Transform.Position - Direction;
    protected override Vector3 GetCreateBulletShotDir => _way;

    protected override void OnStart()
    {
        _isWhole = true;
        base.OnStart();
    }

    public override void Hit(Collider2D col)
    {
        if (_isWhole) SubBullet();
        base.Hit(col);
    }

    private void SubBullet()
    {
        _isWhole = false;
        if (!Data.SKILL_TABLE_DICT.TryGetValue(GetBulletData.n_LINK_SKILL, out SKILL_TABLE? shard)) return;
        for (int i = 0; i < Shards; i++)
        {
            (float sin, float cos) = SteadyMath.SinCos((i - Shards / 2) * Apart);
            _way = new(sin * Direction.Y - cos * Direction.X, -sin * Direction.X - cos * Direction.Y, 0);
            CreateBulletDetail(shard);
        }
        SoundSource.PlaySE("BossSE", "cast_shards");
    }
}
