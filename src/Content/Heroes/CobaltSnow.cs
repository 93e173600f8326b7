namespace Varno.Content.Heroes;

/// <summary>Plants a fir that waits for visitors. Another one goes along with somebody until its star has come down.</summary>
public class CobaltSnow : HeroController
{
    private const float Falls = 0.15f, Rests = 0.35f;

    protected override void Skills()
    {
        CallsNow(0);
        Skill(1).Aims(inReach: true).KeepsFacing().GathersLight().Plays("breathes").Speaks().After(Falls, () => ShootThere(onStreet: true)).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
