using static Varno.Content.Mobs.WheelGunner.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Rolls a stretch, shoots, and rolls again.</summary>
public class WheelGunner : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Run, Shoot }

    private const int RunSpeed = 3000, Gun = 1;
    private const float Level = 0.9f;

    [Part("ShootPoint")] private readonly Transform _muzzle = null!;

    public WheelGunner() => AimPoint = new(0, 0.6f, 0);

    protected override bool SeeksFarOff => true;

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(StopX).Each(Choose);
        On(Run, "run_loop").Each(() => Advance(Played is >= 0.2f and < 0.8f ? RunSpeed : 0)).Then(Idle);
        On(Shoot, "skill_01").Sounds("gunner_wheel").Enter(StopX).At(0.64f, () => FireAhead(Gun, _muzzle.Position)).Then(Idle);
    }

    private void Choose()
    {
        if (!Seek()) return;
        UpdateDirection();
        if (DistanceX(Target!) < EnemyWeapons[Gun].BulletData!.f_DISTANCE && MathF.Abs(HeightOf(Target!)) < Level) Decide(Shoot);
        else if (GetsOn(RunSpeed)) Decide(Run);
    }

    /// <summary>A script can only make it shoot.</summary>
    protected override void Begin(int status) => Go(Heard is null ? Shoot : (MainStatus)status);
}
