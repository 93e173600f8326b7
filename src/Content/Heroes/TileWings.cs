namespace Varno.Content.Heroes;

/// <summary>A fork that charges, and wings of roof tiles that carry him through whoever is in the way.</summary>
public class TileWings : HeroController
{
    [Part("Folded")] private readonly Transform _folded = null!;

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, Vermil.Charge);
        DashStrike(1).Holds("Wings").Starts(() =>
        {
            Effect("fxduring_jatraemul_000", Hero.Transform);
            Fold(false);
        }).Finally(() => Fold(true));
    }

    private void Fold(bool isOn)
    {
        if (_folded is not null) _folded.SceneObject.IsOn = isOn;
    }
}
