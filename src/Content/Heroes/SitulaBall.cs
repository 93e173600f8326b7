namespace Varno.Content.Heroes;

/// <summary>A ring of glass balls flies where she points. With a quick shot one stays in the air and waits.</summary>
public class SitulaBall : HeroController
{
    private const float Shoots = 0.23f, Quick = 0.1f, Rests = 0.54f;

    protected override void Skills()
    {
        Brings("Spear");
        Transform tower = ShootPoint(0, 0.5f, 1.1f), gate = ShootPoint(1, 0.5f, 0.9f);
        Skill(0, onRelease: true).Aims().Holds("Spear").Speaks().At(Shoots, () => Shoot(tower)).KeysEndItAfter(0, BreakBy.OtherKeys);
        Skill(1, onRelease: true).Aims().Holds("Spear").Speaks().At(Quick, () =>
        {
            Shoot(gate);
            SummonLink(gate.Position);
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
