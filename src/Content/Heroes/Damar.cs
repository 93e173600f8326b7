namespace Varno.Content.Heroes;

/// <summary>Hops and rushes through foes, and throws the ring from his neck.</summary>
public class Damar : HeroController
{
    private const float ThrowsAt = 0.25f, Rests = 0.25f;

    protected override void Skills()
    {
        Transform neck = ShootPoint(1, 0.4f, 1.1f);
        DashStrike(0, opensCombo: true).Starts(Serves);
        // Whoever is behind him by now gets the second course.
        DashStrike(0, step: 1).Starts(Serves);
        Skill(1, onRelease: true).Aims().PlaysAimed("skill").Speaks().At(ThrowsAt, () =>
        {
            Play360ShootEft("fxuse_ring_000", neck.Position);
            Shoot(neck);
        }).KeysEndItAfter(Rests, BreakBy.OtherKeys);

        void Serves() => Effect("fxduring_napkin_000", Hero.Transform);
    }
}
