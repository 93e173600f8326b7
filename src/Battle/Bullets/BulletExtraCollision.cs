namespace Varno.Battle;

/// <summary>A box right behind the muzzle: in its first ticks a shot also hits who stands that near.</summary>
public sealed class BulletExtraCollision : Component, IContactHandler2D
{
    private const float Least = 0.75f, Thinnest = 0.3f;

    private BoxCollider2D _box = null!;
    private Body2D _body = null!;

    internal BasicBullet? MasterBullet;
    /// <summary>So far behind the muzzle its shooter is.</summary>
    internal float Barrel;

    private float Arm => Math.Max(Least, Barrel);

    protected override void OnCreated()
    {
        _body = SceneObject.GetOrAdd<Body2D>();
        _body.FullKinematicContacts = true;
        _box = SceneObject.GetOrAdd<BoxCollider2D>();
        _box.IsTrigger = true;
        ReachBack(0, 0);
    }

    /// <summary>From its shooter to where the shot is, which has flown so far since: however fast it is, nobody in the muzzle is passed.</summary>
    internal void ReachBack(float flown, float radius) => (_box.Offset, _box.Size) = (new(-(flown + Arm) / 2, 0), new(flown + Arm, Math.Max(Thinnest, 2 * radius)));

    /// <summary>The last tick in which it works; 0 switches it off.</summary>
    public int AliveFrame
    {
        get;
        set
        {
            field = Math.Max(0, value);
            _box.ComponentEnabled = field > 0;
            if (field > 0) _body.Wake();
            else _body.Sleep();
        }
    }

    void IContactHandler2D.Begin(in Contact2D contact) => Pass(contact.Other);
    void IContactHandler2D.Stay(in Contact2D contact) => Pass(contact.Other);
    void IContactHandler2D.End(in Contact2D contact) { }

    private void Pass(Collider2D other)
    {
        if (MasterBullet is { } bullet && !other.IsTrigger && (1 << other.SceneObject.Layer & bullet.BlockMask) == 0) bullet.TriggerHit(other);
    }
}
