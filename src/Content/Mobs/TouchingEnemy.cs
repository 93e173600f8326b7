namespace Varno.Content.Mobs;

/// <summary>Hurts whoever touches it, with its first slot.</summary>
public abstract class TouchingEnemy : PhasedEnemy
{
    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    protected override void OnSpawned()
    {
        Arm(_body, 0);
        base.OnSpawned();
    }
}
