namespace Varno.Content.Heroes;

/// <summary>A paint roller that turns where the wall is done, and a whole bucket.</summary>
public class WholeWall : HeroController
{
    private const float Rolls = 0.1f, Rests = 0.24f;

    protected override void Skills()
    {
        HidesHealthAtFirst();
        Transform arm = ShootPoint(0, 0.6f, 0.6f);
        Skill(0).KeepsLooking().Plays("bowls").Speaks().At(Rolls, () => Shoot(arm)).KeysEndItAfter(Rests, BreakBy.AnyKey);
        // He fills the bucket first, and pays for the paint then.
        Throws(1, 0.3f, 0.7f, 0.45f).Pays(Cost.AtStart).GathersLight();
    }
}
