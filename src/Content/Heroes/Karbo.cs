namespace Varno.Content.Heroes;

/// <summary>Puts out whoever stands in the way, twice if he is quick. Behind his cape nothing reaches him, and his cone shoots by itself.</summary>
public class Karbo : HeroController
{
    private const float Draws = 0.15f, Cut = 0.3f, Rests = 0.2f;
    /// <summary>The first shot comes with the cape, so that nobody hides behind it for nothing.</summary>
    private const int Shoots = 1;

    private Transform _cone = null!;
    private int _next;

    protected override void Skills()
    {
        // The cone goes up ahead of him, and comes back when he does.
        Brings("Guard", Occasion.Arrives, to: 0.4f);
        Brings("Guard", Occasion.Leaves, from: 0.4f);
        _cone = ShootPoint(1, 0.2f, 1.7f);
        Strike(0, Cost.ByHand);
        Strike(1, Cost.AtShot);
        // He stands behind it until the cone is empty or he wants something else.
        Skill(1).KeepsFacing().KeepsFalling().Pays(Cost.ByHand).Plays("crouched").Holds("Guard").Parries(() => { }).Starts(() =>
        {
            Says(1);
            Hero.SetSpeed(0, 0);
            _next = Shoots;
        }).Each(Glow).Until(() => Passed > _next && Running.MagazineRemain < 1 || Passed > 1 && Hero.Keys is var keys
            && (keys.HasJustPressed(ButtonId.SHOOT) || keys.HasJustPressed(ButtonId.SKILL0) || keys.HasJustPressed(ButtonId.SKILL1)));
    }

    private void Strike(int step, Cost cost) => Skill(0, step, onRelease: true).Aims().KeepsFacing().Pays(cost).Plays("winds").Starts(() => Says(0)).Ends(Draws)
        .Next("flies").RunsUp()
        .Next("cuts").Hits().Starts(() =>
        {
            Effect("fxuse_karbo_000", Hero.Transform);
            GoOn();
        }).Ends(Cut).Breaks(Rests, BreakBy.AnyKey);

    /// <summary>The cone shoots by itself, at its own pace, and wherever somebody is.</summary>
    private void Glow()
    {
        if (Passed < _next || Running.MagazineRemain < 1) return;
        _next = Passed + (int)(Row.n_FIRE_SPEED / GameLogicUpdateManager.m_fFrameLenMS);
        Shoot(_cone, Hero.UseAutoAim ? Hero.Aim.CalibrateAimDirection(_cone.Position, Hero.IAimTargetLogicUpdate) : Hero.ShootDirection);
        VarnoBattleUtility.UpdateSkillCD(Running);
        TellUse();
    }
}
