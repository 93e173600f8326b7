namespace Varno.Content.Heroes;

/// <summary>He waves at somebody, and the wave goes there. After a dash his mitten flies.</summary>
public class Muffel : HeroController
{
    private const float WaveTime = 0.233f, ThrowsAt = 0.18f, ThrowTime = 0.66f, Rests = 0.37f;

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.5f, 1);
        Skill(0).Aims(inReach: true).Starts(() =>
        {
            Says(0);
            Shoot(hand);
        }).Ends(WaveTime);
        DashStrike(1, opensCombo: true);
        SkillPhase throws = Throw("skill_stand_mid"), swings = Throw("thrust");
        // In a room everybody must see the same.
        Press(1, () => Start(1, StageUpdate.gbIsNetGame || VarnoBattleUtility.Random(0, 2) == 0 ? throws : swings), step: 1);

        SkillPhase Throw(string clip)
        {
            SkillPhase first = Keyless(1).Aims().KeepsFacing().Plays(clip).Starts(() =>
            {
                PlayVoiceSE(Voice.SKILL3);
                TurnToMet();
            });
            first.After(ThrowsAt, () =>
            {
                Shoot(hand, Ahead);
                OpenNextStep();
            }).Ends(ThrowTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
            return first;
        }
    }

    /// <summary>He only waves at people who can see it.</summary>
    protected override bool CheckCanTriggerSkill(int slot) => (slot != 0 || SeesOpenTarget(0)) && base.CheckCanTriggerSkill(slot);
}
