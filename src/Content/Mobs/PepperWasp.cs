using static Varno.Content.Mobs.PepperWasp.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Hangs in the air and shakes out twenty shots, straight ahead. Where it has a round to fly it stops for whoever is level with it.</summary>
public class PepperWasp : PhasedEnemy
{
    public enum MainStatus { Hover, Shake }

    private const int Pause = 2000, MaxMagazine = 20, UsualSpeed = 2000;
    private const float Level = 2;

    [Part("ShootPoint")] private readonly Transform _holes = null!;

    protected readonly Patrol Round = new();
    /// <summary>Somebody is as high as it is.</summary>
    private bool _isLevel;

    public PepperWasp() => AimPoint = new(0.2f, 0.6f, 0);

    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => Round.Set(true, speed > 0 ? speed : UsualSpeed, points);

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        Go(Hover);
    }

    protected override void OnGone()
    {
        base.OnGone();
        Round.Clear();
    }

    protected override void Statuses()
    {
        On(Hover, "idle_loop").Each(FlyOn).Until(() => AiTimer.GetMillisecond() > Pause && (Round.Speed == 0 || _isLevel)).Then(Shake);
        On(Shake, "skill_03_loop").Sounds("wasp_shake").Enter(Stop).Each(() => Fire(0, _holes, Ahead)).Ticks(MaxMagazine).Then(Hover);
    }

    protected virtual void FlyOn()
    {
        _isLevel = Seek() && MathF.Abs(Target!.Transform.Position.Y - NowPos.Y) < Level;
        Motion.Velocity = _isLevel ? VInt3.zero : Round.Velocity(Controller);
    }
}
