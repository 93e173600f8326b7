namespace Varno.Content.Heroes;

/// <summary>One comet on the way, and then up the chimney in a blaze, which leaves a wave of sparks in the street.</summary>
public class VermilSweep : HeroController
{
    private const float Along = 5, Lift = 12, Rises = 0.4f, Falls = 0.1f, Thousand = 1000;

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.5f, 1);
        Release(0, () => ShootNow(0, hand));
        Skill(1).OnGround().Aims().KeepsFacing().Plays("winds").Speaks()
            .Next("flies").Starts(EnableColliderBullet).Starts(() => ShootLink(Here)).Shows("fxuse_sweep_000").Flies(Along, Lift, Rises)
            // He still burns on the way down.
            .Next("flies").KeepsFalling().Always(() => Hero.SetHorizontalSpeed((int)(Along * Thousand * (int)Hero.direction))).Until(() => Grounded).KeysEndItAfter(Falls, BreakBy.OtherKeys).Finally(() => Hero.SetHorizontalSpeed(0));
    }
}
