using static Varno.Content.Bosses.Sorr.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Sorr teaches in the evening, too: a bell rings before the rain, and whoever has passed sees her kneel, once she is down.</summary>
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
        Dies(Dead, "hurt_loop").Enter(() => { (IsInvincible, Motion.IgnoreGravity) = (false, false); Sound("school_over"); }).Until(() => Grounded).Then(1);
        On(Dead, 1, "skill_02_start").Enter(StopX).Then(2);
        On(Dead, 2, "kneels_loop").For(Kneels).Then(3);
        On(Dead, 3, "dead").At(0.4f, Explode);
    }

    protected override string BeforeRain => "school_bell";
}
