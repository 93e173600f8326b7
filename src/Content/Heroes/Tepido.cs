namespace Varno.Content.Heroes;

/// <summary>Left is hot: a burning rush and a blow at its end. Right is cold: two cuts of water.</summary>
public class Tepido : HeroController
{
    private const float Hits = 0.38f, HitTime = 1, HitRests = 0.55f, First = 0.14f, Second = 0.26f, CutTime = 0.833f, CutRests = 0.52f, Faster = 5.2f, ArmsLength = 1.1f;

    protected override void Skills()
    {
        Transform taps = ShootPoint(1, 0.4f, 1);
        Skill(0, onRelease: true).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("crouched").GathersLight().Speaks()
            .Next("flies").Shows("fxuse_tepido_000").Rushes(faster: Faster)
            .Next("hews").Starts(() => StepBack(ArmsLength)).After(Hits, () => ShootLink(HasMet ? Caught : Here + Ahead)).Ends(HitTime).KeysEndItAfter(HitRests, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().Plays("slices").Holds("Left jet", "Right jet").Speaks().After(First, () => ShootOne(taps.Position, Hero.ShootDirection))
            .After(Second, () => ShootLink(taps.Position, Hero.ShootDirection)).Ends(CutTime).KeysEndItAfter(CutRests, BreakBy.AnyKey);
    }
}
