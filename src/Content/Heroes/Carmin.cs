namespace Varno.Content.Heroes;

/// <summary>Throws a bouquet, or rings the bell above her: a whole field of bells grows ahead.</summary>
public class Carmin : HeroController
{
    private const float ThrowsAt = 0.3f, Rings = 0.1f, Rests = 0.58f, Field = 3, BellHigh = 3, BellLow = 2;

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.5f, 1);
        Skill(0, onRelease: true).Aims().Speaks().At(ThrowsAt, () => Shoot(hand)).KeysEndItAfter(0, BreakBy.OtherKeys);
        Skill(1).OnGround().AimsUnlessDashing().KeepsFacing().Speaks().At(Rings, () =>
        {
            Effect("fxuse_carmin_000", Here + (Crouches ? BellLow : BellHigh) * Vector3.UnitY);
            Vector3 field = Street.FarAlong(Here, Field * (int)Hero.direction);
            ShootOne(field);
            ShootLink(field);
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
