namespace Varno.Content.Heroes;

/// <summary>Dravik. Charges until he whistles. His tea cosy first keeps people off, and then it flies.</summary>
public class Zaffer : HeroController
{
    private const float PutsOn = 0.35f, ThrowsAt = 0.3f, Rests = 0.5f;

    private CollideBullet? _cosy;

    protected override void Skills()
    {
        Transform hand = ShootPoint(1, 0.4f, 1);
        Buster(0, Voice.SKILL1, new("SkillSE_ZAFFER", "zaf_charge_lp", "zaf_charge_stop"));
        Skill(1, onRelease: true).KeepsFacing().Pays(Cost.AtClosing).Starts(() => Says(1)).ActsAt(PutsOn, () =>
        {
            _cosy = Surround();
            TellUse();
            GoOn();
        }).Breaks(Rests, BreakBy.AnyKey);
        Skill(1, step: 1, onRelease: true).Aims().Starts(() => PlayVoiceSE(Voice.SKILL3)).ActsAt(ThrowsAt, () =>
        {
            _cosy?.BackToPool();
            _cosy = null;
            Shoot(hand);
            GoOn();
        }).Breaks(Rests, BreakBy.AnyKey);
    }
}
