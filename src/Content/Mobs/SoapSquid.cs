using static Varno.Content.Mobs.SpongeSquid.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Flies its round, and leaps onto whoever comes close to it.</summary>
public class SoapSquid : SpongeSquid
{
    private const int UsualSpeed = 5000;

    private readonly Patrol _round = new();

    /// <summary>It flies there and back, or once.</summary>
    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => _round.Set(false, speed > 0 ? speed : UsualSpeed, points, stays: !loop);

    protected override void OnGone()
    {
        base.OnGone();
        _round.Clear();
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(Idle, "idle_loop").Until(static () => true).Then(Move);
        On(Move, "idle_loop").Each(FlyOn);
    }

    private void FlyOn()
    {
        UpdateDirection(_round.Side(Controller, Side));
        Motion.Velocity = _round.Velocity(Controller);
        if (Seek()) Grabs(Target!);
    }
}
