namespace Varno.Content.Mobs;

/// <summary>A Colander Squid on tour: it flies its round, and no shot pushes it off.</summary>
public class TouringSquid : ColanderSquid
{
    private const int UsualSpeed = 1000;

    private readonly Patrol _tour = new();

    /// <summary>A tour that is no circle ends at its last point. Others come back.</summary>
    protected bool Stays;

    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => _tour.Set(loop, speed > 0 ? speed : UsualSpeed, points, Stays);

    protected override bool Spins => false;

    protected override void OnGone()
    {
        base.OnGone();
        _tour.Clear();
    }

    protected override void Drift() => Motion.Velocity = _tour.Velocity(Controller);
}
