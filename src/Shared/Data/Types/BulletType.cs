namespace Varno.Shared;

/// <summary>How a shot flies, if it does: Collide strikes an area, and LrColliderBullet is a beam.</summary>
public enum BulletType : short
{
    Dummy = 0, Basic = 1, Sword = 2, Continuous = 3, Spray = 4, Collide = 5, Strike = 6, Direct = 7, GroundMissile = 8, LrColliderBullet = 9,
}
