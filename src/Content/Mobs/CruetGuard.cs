using static Varno.Content.Mobs.TurningGunner.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Two bottles on one stand, which squirt in turn until both are empty.</summary>
public class CruetGuard : TurningGunner
{
    [Part("ShootPoint_L")] private readonly Transform _vinegar = null!;
    [Part("ShootPoint_R")] private readonly Transform _oil = null!;

    public CruetGuard() => AimPoint = new(0, 0.7f, 0);

    protected override string Creak => "em024_turn";

    protected override void Statuses()
    {
        base.Statuses();
        On(SHOOT, "squirt").Sounds("cruet_tilt").Empties(Gun, () => FireAhead(Gun, ((int)EnemyWeapons[Gun].MagazineRemain % 2 == 0 ? _vinegar : _oil).Position)).Then(IDLE);
        On(HURT, "hurt_loop").Enter(() => Face(Side));
        Stunned(HURT, IDLE);
    }
}
