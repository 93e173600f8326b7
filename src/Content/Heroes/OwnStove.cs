namespace Varno.Content.Heroes;

/// <summary>Throws hot lids, until his own stove comes. He climbs in and punches with it.</summary>
public class OwnStove : MachineHero
{
    private const float Punches = 0.16f, PunchTime = 0.55f, PunchRests = 0.36f, Winds = 0.3f, Faster = 2.5f, Runs = 0.417f;

    protected override void Skills()
    {
        CallsMachine(0.9f, 1);
        Transform arm = ShootPoint(0, 0.9f, 1);
        Skill(0, step: 1, onRelease: true).Aims().Pays(Cost.AtStart).Plays("thrust").Speaks().After(Punches, () => Shoot(arm)).Ends(PunchTime).KeysEndItAfter(PunchRests);
        Throws(1, 0.08f, 0.533f, 0.35f);
        Skill(1, step: 1).KeepsFacing().Plays("winds").Speaks().Ends(Winds)
            .Next("flies").Hits().Trails("rush_ownstove").Dashes(Faster, Runs)
            .Next("slows").KeysEndItAfter(0, BreakBy.AnyKey);
    }
}
