namespace Varno.Content.Heroes;

/// <summary>A fist that charges, and a lid that nothing gets through from ahead. Whoever waits behind it may ram.</summary>
public class Saggar : HeroController
{
    private const int Stays = 3;
    private const float Draws = 0.15f, Rams = 0.2f, Lands = 0.05f, Faster = 3.5f;
    /// <summary>Whoever stands still behind the lid moves for these alone.</summary>
    private bool Stirs => Hero.Keys is var keys && (keys.HasJustPressed(ButtonId.SKILL0) || keys.HasJustPressed(ButtonId.SKILL1) || keys.HasJustPressed(ButtonId.SHOOT));

    [Part("Lid")] private readonly Transform _lid = null!;
    private bool _stays;

    public override void SlotsReady() => _stays = InitEnhanceSkill(1) == Stays;

    protected override void Skills()
    {
        // The lid stands in the street for as long as he may ram.
        Guards(1, isLid: true);
        ShowsOpen(1, _lid, arm: "lid_up");
        ChargingGun(0, Voice.SKILL1, new("SkillSE_SAGGAR", "sag_charge_lp", "sag_charge_stop") { Level3 = ("SkillSE_SAGGAR", "sag_glows") }, charged: [Voice.SKILL1, Voice.SKILL1, Voice.SKILL3]);
        Skill(1).KeepsFacing().KeepsFalling().Pays(Cost.ByHand).Plays("crouched").Starts(() =>
        {
            Hero.SetSpeed(0, 0);
            Says(1);
            Effect("fxuse_saggar_003", Hero.Transform);
            OpenNextStep();
        }).Until(() => Hero.CurrentFrame >= 1 && !(_stays && Hero.PlayerSkills[1].Reload_index > 0 && !Stirs));
        Skill(1, step: 1).KeepsFacing().Plays("winds").Starts(() => PlayVoiceSE(Voice.SKILL3)).Ends(Draws)
            .Next("strike").Hits().Dashes(Faster, Rams)
            .Next("slows").KeepsFalling().After(Lands, () =>
            {
                // On the street he stands behind it again, as long as it lasts.
                if (!Grounded) OpenNextStep();
            }).KeysEndItAfter(0, BreakBy.AnyKey);
    }

    public override bool GuardCalculate(HurtPassParam hit) => _lid is { SceneObject.IsOn: true } && hit.S_Direction.X * (int)Hero.direction < 0;
}
