namespace Varno.Content.Heroes;

/// <summary>A dark blot, and a rush. Whoever she meets finds the ink all around.</summary>
public class SinopaOverfired : HeroController
{
    private const float Bursts = 0.26f, Lasts = 1, Rests = 0.9f;
    /// <summary>In ticks.</summary>
    private const int Misses = 12, MissesInAir = 9;

    private int _misses;

    /// <summary>Her frenzy, which comes over her while she hits people, and the ink that whirls around her meanwhile.</summary>
    private const int Frenzy = 1271, Ink = 22633;

    public override void SlotsReady() => SurroundDuring(Frenzy, Ink);

    protected override void Skills()
    {
        SaysNothingAtFirst();
        Throws(0, 0.292f, 0.833f, 0.62f);
        Skill(1, onRelease: true).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("crouched").Starts(() => Says(1))
            .Next("flies").Trails("rush_sinopaoverfired").Rushes()
            .Next("bursts").OnlyIf(() => HasMet).Acts(Bursts, () => ShootLink(Caught)).Ends(Lasts).Breaks(Rests)
            // Whoever meets nobody stands there for a moment, or flies on a little.
            .Next("slows").OnlyIf(() => !HasMet).Starts(() =>
            {
                GlideOn();
                _misses = Grounded ? Misses : MissesInAir;
            }).Until(() => Passed >= _misses);
    }
}
