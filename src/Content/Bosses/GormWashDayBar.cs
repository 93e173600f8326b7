namespace Varno.Content.Bosses;

/// <summary>A bar of soap on wash day. Where one of the tub's meets one of the foot bath's, both end there.</summary>
public sealed class GormWashDayBar : GormSoapSlide
{
    private const float Near = 0.9f;

    /// <summary>Where the other one was when they met.</summary>
    public Vector3? Met { get; private set; }

    protected override void OnStart()
    {
        Met = null;
        base.OnStart();
    }

    protected override void Move()
    {
        base.Move();
        if (bIsEnd || Fight.Now.Bullets.Find(Meets) is not GormWashDayBar other) return;
        (Met, other.Met) = (other.Transform.Position, Transform.Position);
        other.BackToPool();
        BackToPool();
    }

    private bool Meets(BulletBase other) => other is GormWashDayBar { bIsEnd: false } && other.refPBMShooter != refPBMShooter && Vector3.Distance(other.Transform.Position, Transform.Position) < Near;
}
