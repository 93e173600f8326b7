namespace Varno.Content.Heroes;

/// <summary>Two strikes, and hardly a move: one goes through everybody ahead, the other stays where it is for a long moment.</summary>
public class TopShelf : HeroController
{
    private const float Faster = 4, DrawTime = 0.1f, RushTime = 0.25f, StopTime = 0.15f, Carves = 0.15f, Carved = 0.85f, Rests = 0.95f, CarveTime = 1.05f;

    protected override void Skills()
    {
        HidesHealthAtFirst();
        Skill(0).KeepsFacing().Holds("Knife").Plays("rush_start").Speaks().Ends(DrawTime)
            .Next("rush").Dashes(Faster, RushTime).Hits().Shows("fxuse_topshelf_000")
            .Next("rush_end").HitsOn().KeepsFalling().Ends(StopTime);
        Skill(1).Aims().KeepsFacing().Holds("Knife").Plays("carve").Speaks().After(Carves, () =>
        {
            Effect("fxuse_topshelf_001", Hero.Transform.Position);
            EnableColliderBullet();
        }).After(Carved, DisableColliderBullet).Ends(CarveTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
