using static Varno.Content.Mobs.PepperWasp.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Hangs in the air and shakes out twenty shots, straight ahead. Where it has a round to fly it stops for whoever is level with it.</summary>
public class PepperWasp : PhasedEnemy
{
    public enum MainStatus { Hover, Shake }

    private const int Pause = 2000, First = 3000, MaxMagazine = 20, UsualSpeed = 2000;
    private const float Level = 2, Sway = 0.25f;

    [Part("ShootPoint")] private readonly Transform _holes = null!;

    protected readonly Patrol Round = new();
    private readonly Bobbing _bob = new(0.5f);
    /// <summary>Somebody is as high as it is.</summary>
    private bool _isLevel;

    public PepperWasp() => AimPoint = new(0.2f, 0.6f, 0);

    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => Round.Set(true, speed > 0 ? speed : UsualSpeed, points);

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        HangHere();
        Go(Hover);
    }

    protected override void OnGone()
    {
        base.OnGone();
        Round.Clear();
    }

    protected override void Statuses()
    {
        On(Hover, "idle_loop").Each(FlyOn).Until(() => AiTimer.GetMillisecond() > (EnemyWeapons[0].LastUseTimer.IsStarted() ? Pause : First) && (Round.Speed == 0 || _isLevel)).Then(Shake);
        On(Shake, "skill_03_loop").Sounds("wasp_shake").Enter(Stop).Each(() => Fire(0, _holes, Ahead)).Ticks(MaxMagazine).Then(Hover);
    }

    protected virtual void FlyOn()
    {
        _isLevel = Seek() && MathF.Abs(Target!.Transform.Position.Y - NowPos.Y) < Level;
        if (Round.Speed == 0 || Round.IsOver)
        {
            Bob();
            return;
        }
        Motion.Velocity = _isLevel ? VInt3.zero : Round.Velocity(Controller);
        if (Round.IsOver) HangHere();
    }

    /// <summary>Up and down a little, about where it is now.</summary>
    protected void HangHere() => _bob.Between(NowPos.Y + Sway, NowPos.Y - Sway);
    protected void Bob() => Motion.Velocity = new(0, _bob.SpeedFrom(NowPos.Y), 0);
}
