using static Varno.Content.Bosses.EM130_Controller.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A parcel that has had enough. It runs straight ahead until it meets a wall or somebody; shots don't open it, a blow does.</summary>
public sealed class EM130_Controller : PhasedEnemy
{
    public enum MainStatus { Idle }

    private const int Touch = 0;

    [Part("CollideBullet")] private readonly CollideBullet _box = null!;

    /// <summary>Thousandths of a unit a second.</summary>
    [TemplateField] public int MoveSpd = 6000;

    private bool _isOpen;

    protected override void OnSpawned()
    {
        (AllowAutoAim, bDeadShock) = (false, false);
        Arm(_box, Touch);
        _isOpen = false;
        _box.HitCallback = _ => _isOpen = true;
        Go(Idle);
    }

    protected override void Statuses() => On(Idle, "run_loop").Each(() => Advance(MoveSpd)).Until(() => AtWall || _isOpen).Then(Kill);

    public override int Hurt(HurtPassParam hit) => Hp > 0 && hit.wpnType != WeaponType.Melee ? Hp : base.Hurt(hit);
}
