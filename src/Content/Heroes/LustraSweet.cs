namespace Varno.Content.Heroes;

/// <summary>A rosy beam, and a warm circle for whoever comes too near.</summary>
public class LustraSweet : HeroController
{
    private const float Beams = 0.4f, Rests = 0.67f;

    protected override void Skills()
    {
        Transform heart = ShootPoint(0, 0.5f, 1.1f);
        Skill(0, onRelease: true).Aims().Speaks().Shows("fxuse_lustrasweet_000").At(Beams, () => Shoot(heart)).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Shields(1, comes: 0, onRelease: true);
    }
}
