namespace Varno.Content.Heroes;

/// <summary>Glides on a leaf, and slices a melon. The second helping is always larger.</summary>
public class SiennaHarbour : HeroController
{
    private const float Speed = 13, Glides = 0.35f, Slices = 0.2f, Rests = 0.35f, Holds = 0.2f;

    protected override void Skills()
    {
        for (int step = 0; step < 2; step++)
        {
            Cost cost = step == 0 ? Cost.ByHand : Cost.AtShot;
            Skill(0, step).Aims().KeepsFacing().Pays(cost).Plays("crouched").Starts(() => Says(0))
                .Next("flies").Hits().Starts(GoOn).Flies(Speed, 0, Glides)
                .Next("slows").Breaks(0, BreakBy.AnyKey);
            Skill(1, step).Aims().KeepsFacing().Pays(cost).Plays("slices").Holds("Melon").Starts(() => Says(1)).Acts(Slices, () =>
            {
                ShootOne(Here + Ahead, onHit: met =>
                {
                    if (Who(met) is not null) StartHitPause(Holds);
                });
                // What flies on mustn't start in the floor.
                ShootLink(Hero.AimPosition + Ahead);
                GoOn();
            }).Breaks(Rests, BreakBy.AnyKey);
        }
    }
}
