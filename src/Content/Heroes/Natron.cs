namespace Varno.Content.Heroes;

/// <summary>A pinch of flour that becomes a storm, and a little sieve that floats along.</summary>
public class Natron : HeroController
{
    private const float Sifts = 0.135f, Lasts = 0.5f, Rests = 0.4f;

    protected override void Skills()
    {
        Transform sieve = ShootPoint(0, 0.3f, 1);
        Skill(0).Aims().Speaks().After(Sifts, () =>
        {
            ShootOne(sieve.Position, Hero.ShootDirection);
            ShootLink(Here);
        }).Ends(Lasts).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Calls(1, 0.175f, Lasts, Rests).Aims().GathersLight();
    }
}
