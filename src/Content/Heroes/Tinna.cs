namespace Varno.Content.Heroes;

/// <summary>Throws a handful of pins where she points, and rushes through foes like a needle.</summary>
public class Tinna : HeroController
{
    private const float ThrowsAt = 0.23f, Faster = 3.5f, RushTime = 0.2f;

    [Part("HandMesh_L")] private readonly Transform _hand = null!;

    protected override void Skills()
    {
        Skill(0, onRelease: true).Aims().PlaysAimed("pins").Starts(() => Says(1)).At(ThrowsAt, () =>
        {
            Play360ShootEft("fxuse_darts_000a", _hand.Position);
            Shoot(_hand);
        });
        Skill(1).KeepsFacing().Pays(Cost.ByHand).Plays("needle_draw").Starts(() => Says(0))
            .Next("needle_rush").Hits().Starts(Rush).Ends(RushTime).Finally(() => Hero.SetSpeed(0, 0))
            .Next("needle_end").KeepsFalling().KeysEndItAfter(0, BreakBy.OtherKeys);
    }

    private void Rush()
    {
        Effect("fxuse_dash_000", Hero.Transform.Position);
        Effect("fxuse_dashdx_000", Hero.Transform);
        Hero.Looks.SpeedLineParticleSystem?.Play();
        Pay();
        // A needle doesn't fall on its way.
        Hero.IgnoreGravity = true;
        Hero.SetSpeed((int)Hero.direction * (int)(Motion.DashSpeed * Faster), 0);
    }
}
