namespace Varno.Content.Heroes;

/// <summary>Dravik. Charges until he whistles. His tea cosy first keeps people off, and then it flies.</summary>
public class Zaffer : HeroController
{
    private const float PutsOn = 0.35f, ThrowsAt = 0.3f, Rests = 0.5f;

    protected override void Skills()
    {
        Guards(1);
        Transform hand = ShootPoint(1, 0.4f, 1);
        Buster(0, Voice.SKILL1, new("SkillSE_ZAFFER", "zaf_charge_lp", "zaf_charge_stop"));
        Skill(1, onRelease: true).KeepsFacing().Pays(Cost.AtClosing).Starts(() => Says(1)).ActsAt(PutsOn, () =>
        {
            Surround();
            TellUse();
            GoOn();
        }).Breaks(Rests, BreakBy.AnyKey);
        Skill(1, step: 1, onRelease: true).Aims().Starts(() => PlayVoiceSE(Voice.SKILL3)).ActsAt(ThrowsAt, () =>
        {
            Shoot(hand);
            GoOn();
        }).Breaks(Rests, BreakBy.AnyKey);
    }
}
