namespace Varno.Content.Heroes;

/// <summary>Quopaerk. A fist that charges, and a lid that nothing gets through from ahead. Whoever waits behind it may ram.</summary>
public class Saggar : HeroController
{
    private const float Rams = 0.5f, Rests = 0.6f;

    [Part("Lid")] private readonly Transform _lid = null!;

    protected override void Skills()
    {
        // The lid stands in the street for as long as he may ram.
        Guards(1, isLid: true);
        ShowsOpen(1, _lid);
        Buster(0, Voice.SKILL1, new("SkillSE_SAGGAR", "sag_charge_lp", "sag_charge_stop"));
        Skill(1).KeepsFacing().Pays(Cost.AtClosing).Plays("crouched").Starts(() =>
        {
            Says(1);
            Effect("fxuse_saggar_003", _refEntity.Transform);
            TellUse();
            GoOn();
        });
        Skill(1, step: 1).Aims().KeepsFacing().Plays("strike").Starts(() => PlayVoiceSE(Voice.SKILL3)).ActsAt(Rams, () =>
        {
            EnableColliderBullet();
            GoOn();
        }).Breaks(Rests, BreakBy.AnyKey).Leaves(DisableColliderBullet);
    }

    public override bool GuardCalculate(HurtPassParam hit) => _lid is { SceneObject.IsOn: true } && hit.S_Direction.X * (int)_refEntity.direction < 0;
}
