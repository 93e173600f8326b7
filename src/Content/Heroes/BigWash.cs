namespace Varno.Content.Heroes;

/// <summary>Pulls everybody in, and whirls. Her pegs bite later.</summary>
public class BigWash : HeroController
{
    private const float Reach = 3, Whirls = 0.13f, Lasts = 0.8f, Rests = 0.52f;

    protected override void Skills()
    {
        Brings("Line", Occasion.Arrives, from: 0.55f);
        On(Occasion.LeavesAsWinner, 0.6f, () => PlaySkillSE("mad_wash01"));
        Skill(0).Aims().KeepsFacing().Plays("spins").Holds("Line").Starts(() =>
        {
            Says(0);
            // Hits push along their way: these come from outside.
            ShootLink(Here + Reach * Ahead, -Ahead);
            ShootLink(Here - Reach * Ahead, Ahead);
        }).After(Whirls, () =>
        {
            EnableColliderBullet();
            Effect("fxuse_bigwash_000", Hero.Transform);
        }).Ends(Lasts).KeysEndItAfter(Rests, BreakBy.AnyKey).Finally(DisableColliderBullet);
        CallsNow(1);
    }
}
