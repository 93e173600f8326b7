using static Varno.Content.Bosses.Sorr.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Sorr teaches in the evening, too: a bell rings before the rain, and whoever has passed sees her kneel.</summary>
public sealed class SorrEveningSchool : Sorr
{
    private const float Kneels = 1.2f;

    /// <summary>The lesson begins with a bell.</summary>
    protected override void OnSpawned()
    {
        base.OnSpawned();
        Sound("school_bell");
    }

    protected override void Statuses()
    {
        base.Statuses();
        Dies(Dead, "skill_02_start").Enter(() => { (IsInvincible, Motion.IgnoreGravity) = (false, false); Sound("school_over"); }).Then(1);
        On(Dead, 1, "skill_02_loop").For(Kneels).Then(2);
        On(Dead, 2, "dead").At(0.4f, Explode);
    }

    protected override string BeforeRain => "school_bell";
}
