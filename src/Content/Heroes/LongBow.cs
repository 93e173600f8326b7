namespace Varno.Content.Heroes;

/// <summary>The apron string lashes twice. What used to be a broom flies far.</summary>
public class LongBow : HeroController
{
    private const float Swings = 0.4f, Rests = 0.1f;

    protected override void Skills()
    {
        Skill(0).Aims().KeepsFacing().Plays("cuts").Starts(() =>
        {
            Says(0);
            StrikeAhead();
        }).Ends(Swings).Breaks(Rests, BreakBy.OtherKeys);
        Throws(1, 0.2f, 0.6f, 0.3f).Holds("Bow");
    }

    /// <summary>The second lash follows, unless somebody has stopped the first.</summary>
    protected override void SetSkillEnd()
    {
        if (Hero.CurrentActiveSkill == 0) ShootLink(Here + Ahead);
        base.SetSkillEnd();
    }
}
