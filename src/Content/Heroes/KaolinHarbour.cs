namespace Varno.Content.Heroes;

/// <summary>Throws his ice cream, and launches the swim ring straight up.</summary>
public class KaolinHarbour : HeroController
{
    private const float ThrowsAt = 0.15f, Launches = 0.3f, Rests = 0.45f, Above = 2;

    [Part("Ring")] private readonly Transform _ring = null!;

    protected override void Skills()
    {
        Brings("Ice", Occasion.Arrives, to: 0.5f);
        Throws(0, ThrowsAt, 0.65f, 0.2f, 0.8f).Pays(Cost.AtStart).Holds("Ice").After(ThrowsAt, EmptyHand);
        Skill(1).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("breathes").Trails("lifts_kaolinharbour").Speaks().After(Launches, () =>
        {
            ShootOne(Here + Above * Vector3.UnitY, Vector3.UnitY);
            Wear(false);
        }).Finally(() => Wear(true)).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }

    /// <summary>For a moment he has no ring.</summary>
    private void Wear(bool on)
    {
        if (_ring is not null) _ring.SceneObject.IsOn = on;
    }
}
