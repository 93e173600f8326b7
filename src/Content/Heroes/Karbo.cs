namespace Varno.Content.Heroes;

/// <summary>KoubouthQEL1. Puts out whoever stands in the way, twice if he is quick. Behind his cape nothing reaches him, and his cone shoots by itself.</summary>
public class Karbo : HeroController
{
    private const float Dash = 0.2f, Cut = 0.3f, Faster = 4, Shoots = 0.3f, Rests = 0.6f;

    protected override void Skills()
    {
        Transform cone = ShootPoint(1, 0.2f, 1.7f);
        // The first cut is free: who waits too long for the second one begins anew.
        Strike(0, Cost.ByHand);
        Strike(1, Cost.AtShot);
        Skill(1).KeepsFacing().Plays("crouched").Holds("Guard").Starts(() =>
        {
            Says(1);
            BuffSelf();
        }).Acts(Shoots, () => Shoot(cone)).Ends(Rests);
    }

    private void Strike(int step, Cost cost) => Skill(0, step).Aims().KeepsFacing().Pays(cost).Plays("flies").Starts(() => Says(0)).Hits()
        .Each(() => _refEntity.SetSpeed((int)(Faster * (int)_refEntity.direction * Motion.DashSpeed), 0)).Ends(Dash).Leaves(() => _refEntity.SetSpeed(0, 0))
        .Next("cuts").Starts(() =>
        {
            Effect("fxuse_karbo_000", _refEntity.Transform);
            if (cost == Cost.ByHand) TellUse();
            GoOn();
        }).Ends(Cut).Breaks(Dash, BreakBy.AnyKey);
}
