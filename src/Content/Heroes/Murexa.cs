namespace Varno.Content.Heroes;

/// <summary>CH105. Her smoke marks somebody. While the mark lasts it carries her there, and she strikes. It also stands guard.</summary>
public class Murexa : HeroController
{
    private const float Breathes = 0.15f, Rests = 0.4f, Strikes = 0.5f;

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.4f, 1);
        Skill(0, onRelease: true).Aims().Pays(Cost.ByHand).Starts(() => Says(0)).ActsAt(Breathes, () =>
        {
            Shoot(hand);
            TellFreeUse();
        }).Breaks(Rests, BreakBy.AnyKey);
        Skill(0, step: 1).Aims().KeepsFacing().Plays("crouched").Starts(() =>
        {
            Says(0);
            Effect("fxuse_murexa_000", _refEntity.Transform.Position);
        })
            .Next("flies").ClosesIn()
            .Next("cuts").Hits().Starts(() =>
            {
                Effect("fxuse_murexa_000", _refEntity.Transform.Position);
                GoOn();
            }).Ends(Strikes).Breaks(Rests, BreakBy.AnyKey);
        Skill(1).KeepsFacing().Plays("breathes").Starts(() => Says(1)).ActsAt(Breathes, () =>
        {
            Surround();
            BuffSelf();
            Pay();
        }).Breaks(Rests, BreakBy.AnyKey);
    }
}
