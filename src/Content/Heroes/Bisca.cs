namespace Varno.Content.Heroes;

/// <summary>Throws the ring that held the tiers, and cuts a cake that stands two steps ahead.</summary>
public class Bisca : HeroController
{
    private const float ThrowsAt = 0.267f, ThrowTime = 0.667f, Rests = 0.4f, Cuts = 0.225f, CutTime = 0.9f, Bows = 0.75f, Table = 2;

    protected override void Skills()
    {
        Brings("Flower", Occasion.Arrives, to: 0.95f);
        Brings("Knife", Occasion.Wins, to: 0.42f);
        Transform chest = ShootPoint(0, 0.4f, 0.9f);
        Skill(0).Aims().Holds("Ring").Speaks().After(ThrowsAt, () => Shoot(chest)).After(ThrowsAt, EmptyHand).Ends(ThrowTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
        // The cake stands there before she cuts it.
        Strikes(1, "cuts", Cuts, Bows, Table).Holds("Knife").Starts(() => FxManager.Instance.Play("fxuse_bisca_000", Here + Table * Ahead, Facing)).Ends(CutTime);
    }
}
