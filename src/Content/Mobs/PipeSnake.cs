using static Varno.Content.Mobs.PipeSnake.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Stays where it is, looks at whoever is near, and shoots at him from time to time. It draws its neck in first.</summary>
public class PipeSnake : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Shoot, Watch, Ready }

    private const int Warning = 500;
    private const float Turning = 0.15f;

    [Part("ShootPoint")] private readonly Transform _muzzle = null!;
    [Part("Turret")] private readonly AimSolver _neck = null!;

    public PipeSnake() => AimPoint = new(0, 1.1f, 0);

    private WeaponStruct Gun => EnemyWeapons[0];

    protected override int? SeesBy => 0;

    protected override void OnSpawned()
    {
        _neck.Weight = 0;
        Gun.LastUseTimer.TimerStart();
        Go(Watch);
    }

    protected override void Statuses()
    {
        On(Watch, "idle_loop").Each(() => { if (Follows() && Gun.LastUseTimer.GetMillisecond() > Pause - Warning) Go(Ready); });
        On(Ready, "skill_01_start").Enter(() => PlaySE("EnemySE", "em012_creak"))
            .Each(() => { if (!Follows()) Go(Watch); else if (AiTimer.GetMillisecond() > Warning) Decide(Shoot); });
        On(Shoot, "skill_01_end").Enter(Spit).Each(() => Follows()).Then(Watch);
    }

    /// <summary>The slot that it fires now.</summary>
    protected virtual int NextShot => 0;

    /// <summary>Milliseconds between two shots.</summary>
    private int Pause => Gun.BulletData!.n_FIRE_SPEED;

    /// <summary>Turns its neck to the nearest hero, or back when there is none.</summary>
    private bool Follows()
    {
        bool sees = Seek();
        if (sees) _neck.Target = Target!.AimTransform;
        _neck.Weight = Math.Clamp(_neck.Weight + (sees ? Turning : -Turning), 0, 1);
        UpdateDirection();
        return sees;
    }

    private void Spit()
    {
        if (Seek()) Fire(NextShot, _muzzle, Middle(Target!) - _muzzle.Position);
    }
}
