namespace Varno.Content.Mobs;

/// <summary>Runs faster and faster until a wall stops it, hops, and comes back.</summary>
public class BarrelBoar : TouchingEnemy
{
    private enum MainStatus { Run }

    private const int MaxSpeed = 9000, Accelerate = 300;

    [Part("exhaust")] private readonly ParticleSystem _exhaust = null!;

    public BarrelBoar() => AimPoint = new(0, 0.5f, 0);

    protected override void OnSpawned()
    {
        Halt(0);
        SoundSource.AddLoopSE("EnemySE", "em020_rumble", 0.5f);
        base.OnSpawned();
    }

    protected override void Statuses() => On(MainStatus.Run, "run_loop").With(_exhaust).Each(Run);

    /// <summary>It stands for a moment, or hops, before it runs.</summary>
    private void Halt(int hop)
    {
        Motion.Velocity = new(0, hop, 0);
        PlaySE("EnemySE", "boar_stop");
    }

    private void Run()
    {
        int speed = Math.Abs(Motion.Velocity.x);
        if ((speed > 0 || Motion.AtPit) && TurnsAtWall()) Halt(speed);
        // On a belt that carries it back it would never get away from there.
        else Advance(Math.Min(Math.Max(speed, -Side * Motion.Carried) + Accelerate, MaxSpeed));
    }
}
