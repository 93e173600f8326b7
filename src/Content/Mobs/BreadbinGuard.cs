using static Varno.Content.Mobs.TurningGunner.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Sits behind a door that nothing comes through, opens it a little, and shoots once. Its back has no door.</summary>
public class BreadbinGuard : TurningGunner
{
    private const int DoorPart = 1;
    /// <summary>Parts of the clip: the shot, and the moment when the door is shut again.</summary>
    private const float Shot = 0.5f, Shut = 1.1f;

    [Part("ShootPoint")] private readonly Transform _slot = null!;
    [Part("Door")] private readonly Transform _door = null!;

    private BulletBase? _shot;

    public BreadbinGuard() => AimPoint = new(0, 0.6f, 0);

    protected override string Creak => "em069_turn";

    protected override void OnSpawned()
    {
        AllowAutoAim = false;
        GuardTransform!.Add(DoorPart);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(SHOOT, "skill_01").At(Shot, () => { PlaySE("EnemySE", "em069_shot"); _shot = FireAhead(Gun, _slot.Position); }).Until(() => Played > Shut && IsRested).Then(IDLE);
    }

    /// <summary>Its crust crumbles with it.</summary>
    protected override void OnGone()
    {
        base.OnGone();
        if (_shot is { bIsEnd: false } shot && shot.refPBMShooter == selfBuffManager) shot.BackToPool();
        _shot = null;
    }

    /// <summary>The magazine only tells how long it takes.</summary>
    private bool IsRested => EnemyWeapons[Gun].BulletData is { } row && AiTimer.GetMillisecond() >= (row.n_MAGAZINE - 1) * row.n_FIRE_SPEED;

    /// <summary>The door is where it looks.</summary>
    protected override void Face(int side)
    {
        base.Face(side);
        _door.LocalScale = new(side, 1, 1);
    }
}
