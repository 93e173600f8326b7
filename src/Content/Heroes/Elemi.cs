namespace Varno.Content.Heroes;

/// <summary>One spoon for foes, shot with force; one for everybody on her side who stands near.</summary>
public class Elemi : HeroController
{
    private const float Gives = 0.5f;

    [Part("R WeaponPoint")] private readonly Transform _hand = null!;

    protected override void Skills()
    {
        Skill(0, onRelease: true).Aims().Pays(Cost.AtStart).Holds("Spoon").Starts(() =>
        {
            Says(1);
            Play360ShootEft("fxuse_syringe_000", Hero.AimPosition);
        }).Acts(0, () => Shoot(_hand));
        Skill(1, onRelease: true).KeepsFacing().Pays(Cost.AtStart).Holds("Spoon").Starts(() => Says(0)).ActsAt(Gives, () =>
        {
            Effect("fxuse_syrup_000", Hero.Transform);
            HelpFriends();
        });
    }
}
