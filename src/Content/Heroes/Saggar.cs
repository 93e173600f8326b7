namespace Varno.Content.Heroes;

/// <summary>A fist that charges, and a lid that nothing gets through from ahead. Whoever waits behind it may ram.</summary>
public class Saggar : HeroController
{
    private const float Draws = 0.15f, Rams = 0.2f, Faster = 3.5f;

    [Part("Lid")] private readonly Transform _lid = null!;

    protected override void Skills()
    {
        // The lid stands in the street for as long as he may ram.
        Guards(1, isLid: true);
        ShowsOpen(1, _lid, arm: "lid_up");
        Buster(0, Voice.SKILL1, new("SkillSE_SAGGAR", "sag_charge_lp", "sag_charge_stop"));
        Skill(1).KeepsFacing().Pays(Cost.ByHand).Plays("crouched").Starts(() =>
        {
            Says(1);
            Effect("fxuse_saggar_003", Hero.Transform);
            GoOn();
        });
        Skill(1, step: 1).Aims().KeepsFacing().Plays("winds").Starts(() => PlayVoiceSE(Voice.SKILL3)).Ends(Draws)
            .Next("strike").Hits().Leaves(GoOn).Flies(Faster * Motion.DashSpeed / 1000, 0, Rams)
            .Next("slows").Breaks(0, BreakBy.AnyKey);
    }

    public override bool GuardCalculate(HurtPassParam hit) => _lid is { SceneObject.IsOn: true } && hit.S_Direction.X * (int)Hero.direction < 0;
}
