using static Varno.Content.Mobs.BrickMole.EmState;

namespace Varno.Content.Mobs;

/// <summary>The Mole Brother without a gun: he bumps into people.</summary>
public class MoleBrother : BrickMole
{
    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    protected override void OnSpawned()
    {
        Arm(_body, 0);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        if (Waits) LeapsOut();
        else On(RUN_LOOP, "run_loop").Sounds("mole_run").Each(Walk);
    }

    /// <summary>There is nothing in his paws.</summary>
    protected override void Shoot() => EnemyWeapons[0].LastUseTimer.TimerStart();
}
