using static Varno.Battle.HumanBase.AnimateId;

namespace Varno.Content.Heroes;

/// <summary>A hot shot where he points, and a rise like a flame that burns whoever is above.</summary>
public class Kermes : HeroController
{
    private const float Winds = 0.1f, Rises = 0.35f, Bends = 0.15f, Rests = 0.35f;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int Forward = 5000, Upward = 12000;

    [Part("L WeaponPoint")] private readonly Transform _hand = null!;

    protected override void Skills()
    {
        Skill(0, onRelease: true).Aims().PlaysAimed("skill").Speaks().After(Winds, () =>
        {
            Play360ShootEft("fxuse_ch055_fire_000", _hand.Position);
            Shoot(_hand);
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);

        Skill(1).OnGround().Aims().KeepsFacing().Plays("rise_start").Speaks().Ends(Winds)
            .Next("rise").Hits().Starts(() =>
            {
                Effect("fxduring_ch055_fire_001", Hero.Transform);
                Hero.IgnoreGravity = true;
            }).Each(() => Hero.SetSpeed((int)Hero.direction * Forward, Upward)).Ends(Rises).Finally(Halt)
            // A flame bends over before it goes out.
            .Next(ANI_FALL, ANI_FALL, ANI_FALL).KeepsFalling().Starts(() => Hero.SetHorizontalSpeed((int)Hero.direction * Forward)).Ends(Bends).Finally(Halt);

        void Halt() => Hero.SetSpeed(0, 0);
    }
}
