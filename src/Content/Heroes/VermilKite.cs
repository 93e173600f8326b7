namespace Varno.Content.Heroes;

/// <summary>A taut string, a comet at its end, and a kite that keeps the rest away. The wind that it has caught waits a moment, and blows.</summary>
public class VermilKite : HeroController
{
    private const float Catches = 0.25f;

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, Vermil.Charge);
        Shields(1, comes: 0).At(Catches, () =>
        {
            Vector3 way = WayOf(Row);
            ShootLink(Middle + way, way);
        });
    }
}
