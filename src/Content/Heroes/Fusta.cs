namespace Varno.Content.Heroes;

/// <summary>Spins along the floor. One step back with a shot, and one ahead with a kick.</summary>
public class Fusta : HeroController
{
    private const float Winds = 0.167f, Spins = 0.417f, Faster = 2.5f, Rests = 0.16f, Step = 0.5f, Steps = 0.08f, Returns = 0.1f, BackTime = 0.43f, AheadTime = 0.33f;

    protected override void Skills()
    {
        Transform hand = ShootPoint(1, 0.4f, 0.9f);
        Skill(0).KeepsFacing().Plays("winds").Speaks().Ends(Winds)
            .Next("spins").Hits().Starts(() =>
            {
                Effect("fxuse_fusta_000", Hero.Transform);
                // A top stays up, even without a floor.
                Hero.IgnoreGravity = true;
            }).Always(() => Slide(Faster)).Ends(Spins).Finally(() => Slide(0))
            .Next("slows").Starts(() => PlaySkillSE("fus_rests")).KeysEndItAfter(0, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().Plays("hops").Starts(() =>
        {
            Says(1);
            Slide(-Step);
        }).After(Steps, () =>
        {
            Slide(0);
            ShootOne(hand.Position, Hero.ShootDirection);
        }).Ends(BackTime)
            .Next("kicks").Hits(byLink: true).Starts(() =>
            {
                PlayVoiceSE(Voice.SKILL3);
                Effect("fxuse_fusta_001", Hero.Transform.Position);
                Slide(Step);
            }).After(Returns, () => Slide(0)).Ends(AheadTime).KeysEndItAfter(Rests, BreakBy.AnyKey).Finally(() => Slide(0));
    }

    /// <param name="times">Of the speed of a dash; below 0 backward.</param>
    private void Slide(float times) => Hero.SetHorizontalSpeed((int)(times * (int)Hero.direction * Motion.DashSpeed));
}
