namespace Varno.Content.Heroes;

/// <summary>Two strikes with the spear, and a chain of fish. One of them stays behind in its glass.</summary>
public class Situla : HeroController
{
    private const float StrikeTime = 0.25f, Swims = 0.2f, Rests = 0.45f;

    protected override void Skills()
    {
        Brings("Spear");
        Transform bowl = ShootPoint(1, 0.5f, 1.1f);
        Strike(0, Cost.ByHand, "fxuse_situla_000");
        Strike(1, Cost.AtShot, "fxuse_situla_001");
        Skill(1).Aims().Holds("Spear").Trails("gathers_situla").Speaks().At(Swims, () =>
        {
            Shoot(bowl);
            SummonLink(bowl.Position);
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }

    private void Strike(int step, Cost cost, string sweep) => Skill(0, step).Aims().KeepsFacing().Pays(cost).Plays("thrust").Holds("Spear").Hits().Starts(() =>
    {
        PlayVoiceSE(step == 0 ? Voice.SKILL1 : Voice.SKILL3);
        Effect(sweep, Hero.Transform);
        if (Grounded) Effect("fxuse_situla_002", Hero.Transform.Position);
        OpenNextStep();
    }).Ends(StrikeTime).Next("thrust_end").KeysEndItAfter(0, BreakBy.AnyKey);
}
