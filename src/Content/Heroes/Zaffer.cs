namespace Varno.Content.Heroes;

/// <summary>Charges until he whistles. His tea cosy first keeps people off, and then it flies.</summary>
public class Zaffer : HeroController
{
    private const string Boils = "fxuse_zaffer_003";
    private const float PutsOn = 0.35f, FirstRest = 0.15f, Rests = 0.25f, Whistles = 0.49f;

    /// <summary>Where he pointed when he began to whistle.</summary>
    private Vector3 _way;

    protected override void Skills()
    {
        Guards(1);
        Transform spout = ShootPoint(0, 0.6f, 1), hand = ShootPoint(1, 0.4f, 1);
        ChargingGun gun = ChargingGun(0, Voice.SKILL1, new("SkillSE_ZAFFER", "zaf_charge_lp", "zaf_charge_stop") { Level3 = ("SkillSE_ZAFFER", "zaf_whistles") });
        // The third whistle lasts, and steam comes out of him before the shot does.
        FxManager.Instance.PreloadFx(Boils);
        gun.AtCharge(3).Aims().Pays(Cost.AtStart).PlaysAimed("boils").Starts(() =>
        {
            Says(1);
            _way = Hero.UseAutoAim && Hero.Aim.CalibrateAimDirection(spout.Position, Hero.IAimTargetLogicUpdate) is { } there ? there : Hero.ShootDirection;
            Play360ShootEft(Boils, spout.Position);
        }).Ends(Whistles)
            .Next(0, 0, 0).PlaysAimed("snap").Starts(() => Shoot(spout, _way)).KeysEndItAfter(0, BreakBy.OtherKeys);
        Skill(1, onRelease: true).KeepsFacing().Pays(Cost.ByHand).Speaks().At(PutsOn, () =>
        {
            Surround();
            OpenNextStep();
        }).KeysEndItAfter(FirstRest, BreakBy.OtherKeys);
        Skill(1, step: 1, onRelease: true).Aims().Starts(() =>
        {
            PlayVoiceSE(Voice.SKILL3);
            Shoot(hand);
            OpenNextStep();
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
