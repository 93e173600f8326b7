namespace Varno.Content.Mobs;

/// <summary>A mole with mortar instead of a gun: it comes out as the others do, and mends whichever foe stands beside it.</summary>
public class MortarMole : BrickMole
{
    private const int Mortar = 1;

    [Part("Mortar")] private readonly CollideBullet _mortar = null!;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Help(_mortar, Mortar);
    }

    protected override void Statuses()
    {
        base.Statuses();
        if (Waits) LeapsOut();
    }

    protected override void Shoot() => EnemyWeapons[0].LastUseTimer.TimerStart();
}
