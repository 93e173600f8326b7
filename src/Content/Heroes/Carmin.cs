namespace Varno.Content.Heroes;

/// <summary>Throws a bouquet, or lets a whole field of bells grow ahead of her.</summary>
public class Carmin : HeroController
{
    private const float ThrowsAt = 0.3f, Rings = 0.1f, Rests = 0.58f, Field = 3;

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.5f, 1);
        Skill(0, onRelease: true).Aims().Starts(() => Says(0)).ActsAt(ThrowsAt, () => Shoot(hand)).Breaks(0.4f, BreakBy.OtherKeys);
        Skill(1).OnGround().AimsUnlessDashing().KeepsFacing().Starts(() => Says(1)).ActsAt(Rings, () =>
        {
            Vector3 field = Here + Field * Ahead;
            ShootOne(field);
            ShootLink(field);
        }).Breaks(Rests, BreakBy.AnyKey);
    }
}
