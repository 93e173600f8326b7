namespace Varno.Content.Heroes;

/// <summary>A gun that charges: after its last shot comes the saber. The rim of a plate falls with it, and hops on. Three cuts, or a heavy one, and rocks fall out of the picture.</summary>
public class Landscape : HeroController
{
    private const int Saber = 4;
    private static readonly Vector3 Above = new(0, 1.9f, 0);
    private const float Winds = 0.05f, Rests = 0.7f;
    private static readonly float[] Cuts = [0.15f, 0.35f, 0.55f];

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, new("SkillSE_LANDSCAPE", "lan_charge_lp", "lan_charge_stop"), always: true);
        // After a full charge and the shot that follows it comes the saber.
        Skill(0, step: Saber).Aims().KeepsFacing().Plays("cuts").Holds("Saber").Starts(() => Says(1)).After(Cuts[0], () =>
        {
            StrikeAhead();
            ShootLink(Here + Above);
            OpenNextStep();
        }).KeysEndItAfter(Cuts[1], BreakBy.AnyKey);
        SkillPhase cuts = HeldSkill(1, new("SkillSE_LANDSCAPE", "lan_charge_lp", "lan_charge_stop")).Aims().KeepsFacing().Plays("winds").Holds("Saber").Speaks().Ends(Winds)
            .Next("slices").OnlyIf(() => Charged == 0).KeysEndItAfter(Rests, BreakBy.AnyKey);
        foreach (float at in Cuts) cuts.After(at, StrikeAhead);
        cuts.After(Cuts[2], () => ShootLink(Goal))
            .Next("taps").OnlyIf(() => Charged > 0).After(Cuts[0], () =>
            {
                StrikeAhead();
                ShootLink(Goal);
            }).KeysEndItAfter(Cuts[1], BreakBy.AnyKey);
    }
}
