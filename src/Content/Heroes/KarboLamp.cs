namespace Varno.Content.Heroes;

/// <summary>Bats go up and come down on somebody. A pale flame goes ahead.</summary>
public class KarboLamp : HeroController
{
    private const float Rise = 0.1f, Rests = 0.3f;

    protected override void Skills()
    {
        Skill(0).Aims().KeepsFacing().Plays("breathes").Speaks().After(Rise, () => ShootOne(Here + Vector3.UnitY, Vector3.UnitY)).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Throws(1, 0, 0.6f, 0.5f, onRelease: false);
    }
}
