namespace Varno.Content.Heroes;

/// <summary>One spoon for foes, shot with force; one for everybody on her side who stands near. Five spoons that hit make the next help keep off whatever is bad.</summary>
public class Elemi : HeroController
{
    private const float Gives = 0.5f;

    [Part("R WeaponPoint")] private readonly Transform _hand = null!;

    protected override void Skills()
    {
        Brings("Spoon", Occasion.Wins, to: 0.7f);
        Skill(0, onRelease: true).Aims().Pays(Cost.AtStart).Holds("Spoon").Starts(() => Says(1)).After(0, () =>
        {
            Play360ShootEft("fxuse_syringe_000", _hand.Position);
            Shoot(_hand);
        });
        Skill(1, onRelease: true).KeepsFacing().Pays(Cost.ByHand).Holds("Spoon").Starts(() =>
        {
            Says(0);
            Spend();
        }).At(Gives, () =>
        {
            Effect("fxuse_syrup_000", Hero.Transform);
            HelpFriends();
            // Her hearts go with the spoon, and stay if nobody gets it.
            TellUse();
        });
    }

    /// <summary>Each heart is heard, and all of them together once more when she gives them away.</summary>
    public override void GaugeChanges(int points)
    {
        if (points != 0) PlaySkillSE(points > 0 ? "ele_heart01" : "ele_heart02");
    }
}
