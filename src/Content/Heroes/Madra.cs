namespace Varno.Content.Heroes;

/// <summary>Cracks a washing line like a whip, and lets the whole wash fly.</summary>
public class Madra : HeroController
{
    private const float Cracks = 0.15f;

    protected override void Skills()
    {
        // Never while she bends down: it would hang into the floor.
        Brings("Line", Occasion.Arrives, from: 0.4f);
        Brings("Line", Occasion.Wins, to: 0.2f);
        Brings("Line", Occasion.Wins, from: 0.42f);
        Transform chest = ShootPoint(1, 0, 1);
        Skill(0, onRelease: true).KeepsLooking().Pays(Cost.AtStart).Plays("crack_start").Trails("gathers_madra").Speaks()
            .Next("crack").Holds("Line").At(Cracks, () =>
            {
                Effect("fxuse_crack_000", Hero.Transform);
                EnableColliderBullet();
            }).Finally(DisableColliderBullet)
            .Next("crack_end").Holds().KeysEndItAfter(0, BreakBy.OtherKeys);
        Skill(1, onRelease: true).KeepsLooking().Holds().Starts(() =>
        {
            Says(1);
            Shoot(chest);
        });
    }
}
