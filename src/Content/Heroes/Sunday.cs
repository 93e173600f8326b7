namespace Varno.Content.Heroes;

/// <summary>Two calm shots: one where he points, and one that goes straight ahead through everybody.</summary>
public class Sunday : HeroController
{
    private const float Pours = 0.2f, Serves = 0.25f, Rests = 0.5f;

    [Part("L WeaponPoint")] private readonly Transform _left = null!;

    protected override void Skills()
    {
        // Everybody sees it steam.
        On(Occasion.Arrives, 0.15f, "arrival_steam");
        Transform right = ShootPoint(1, 0.4f, 1);
        Skill(0, onRelease: true).Aims().PlaysAimed("skill").Speaks().Shows("fxuse_gravy_002").At(Pours, () =>
        {
            Play360ShootEft("fxuse_gravy_000", _left.Position);
            Shoot(_left);
            // It is heavy: dust comes up behind him.
            if (Grounded) Hero.Looks.Play(Hero.Looks.DashSmokeFx, turned: Hero.direction == CharacterDirection.LEFT);
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(1).KeepsLooking().Pays(Cost.AtStart).Speaks().Shows("fxuse_gravy_001").At(Serves, () => Shoot(right)).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
