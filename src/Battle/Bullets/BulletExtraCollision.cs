namespace Varno.Battle;

/// <summary>A box that a bullet hits with beside its own.</summary>
public partial class BulletExtraCollision : Component
{
    public BulletBase? MasterBullet;
}
