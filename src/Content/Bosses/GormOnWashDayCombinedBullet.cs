namespace Varno.Content.Bosses;

/// <summary>BS113CombieBullet. A bar of soap on wash day: where one of the tub's meets one of the foot bath's, both become foam that flies in all directions.</summary>
public sealed class GormOnWashDayCombinedBullet : GormSoapSlide
{
    private const int Parts = 8;
    private const float Near = 0.9f;

    private float _way;

    protected override Vector3 GetCreateBulletShotDir => new(MathF.Cos(_way), MathF.Sin(_way), 0);

    protected override void Move()
    {
        base.Move();
        if (bIsEnd || Fight.Now.Bullets.Find(Meets) is not { } other || !Data.SKILL_TABLE_DICT.TryGetValue(GetBulletData.n_LINK_SKILL, out SKILL_TABLE? foam)) return;
        for (int i = 0; i < Parts; i++)
        {
            _way = i * 2 * MathF.PI / Parts;
            CreateBulletDetail(foam);
        }
        FxManager.Instance.Play("fxuse_gorm_splash", Transform.Position, Quaternion.Identity);
        other.BackToPool();
        BackToPool();
    }

    private bool Meets(BulletBase other) => other is GormOnWashDayCombinedBullet { bIsEnd: false } && other.refPBMShooter != refPBMShooter && Vector3.Distance(other.Transform.Position, Transform.Position) < Near;
}
