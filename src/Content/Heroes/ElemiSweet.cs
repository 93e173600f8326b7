namespace Varno.Content.Heroes;

/// <summary>Chocolate, and a bigger one after it. The third is for friends.</summary>
public class ElemiSweet : HeroController
{
    private const float Gives = 0.5f, Rests = 0.3f;

    protected override void Skills()
    {
        Transform pot = ShootPoint(0, 0.4f, 1);
        for (int step = 0; step < 2; step++)
            Skill(0, step, onRelease: true).Aims().Pays(step == 0 ? Cost.ByHand : Cost.AtShot).Holds("Chocolate").Starts(() => Says(1)).After(0, () =>
            {
                ShootStep(pot);
                EmptyHand();
            }).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(1).KeepsFacing().Holds("Chocolate").Pays(Cost.ByHand).Starts(() =>
        {
            Says(0);
            Effect("fxuse_elemisweet_002", Hero.Transform);
            Spend();
        }).At(Gives, () =>
        {
            HelpFriends();
            EmptyHand();
            TellUse();
        });
    }
}
