namespace Varno.Content.Heroes;

/// <summary>He waves at somebody, and the wave goes there. After a dash his mitten flies.</summary>
public class Muffel : HeroController
{
    private const float WaveTime = 0.233f, ThrowsAt = 0.18f, ThrowTime = 0.66f, Rests = 0.37f;

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.5f, 1);
        Skill(0).Aims().Starts(() =>
        {
            Says(0);
            Shoot(hand);
        }).Ends(WaveTime);
        DashStrike(1, opensCombo: true).Starts(() => Says(1));
        Skill(1, step: 1).Aims().Starts(() => PlayVoiceSE(Voice.SKILL3)).Acts(ThrowsAt, () =>
        {
            Shoot(hand, Ahead);
            GoOn();
        }).Ends(ThrowTime).Breaks(Rests, BreakBy.AnyKey);
    }

    /// <summary>He only waves at people who can see it.</summary>
    protected override bool CheckCanTriggerSkill(int slot) => (slot != 0 || SeesTarget(0)) && base.CheckCanTriggerSkill(slot);
}
