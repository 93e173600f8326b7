namespace Varno.Content.Heroes;

/// <summary>CH130. A dark blot, and a rush. Whoever she meets finds the ink all around, and sends her into a frenzy: for as long as it lasts the ink stays with her.</summary>
public class OverfiredSinopa : HeroController
{
    private const float Bursts = 0.26f, Lasts = 1, Rests = 0.9f;
    /// <summary>In ticks.</summary>
    private const int Misses = 12, MissesInAir = 9;

    private int _misses;

    private bool _rages;

    protected override void Skills()
    {
        Throws(0, 0.292f, 0.833f, 0.62f);
        Skill(1, onRelease: true).Aims().KeepsFacing().Plays("crouched").Starts(() => Says(1))
            .Next("flies").Rushes()
            .Next("bursts").OnlyIf(() => HasMet).Acts(Bursts, () => ShootLink(Caught)).Ends(Lasts).Breaks(Rests)
            // Whoever meets nobody stands there for a moment.
            .Next("slows").OnlyIf(() => !HasMet).Starts(() => _misses = Grounded ? Misses : MissesInAir).Until(() => Passed >= _misses);
    }

    protected override void OnLogicUpdate()
    {
        if (_refEntity.PlayerSkills[1] is not { FastBulletDatas: [_, _, var ink] }) return;
        bool rages = _refEntity.selfBuffManager.CheckHasEffectByCONDITIONID(ink.n_CONDITION_ID);
        if (rages && !_rages) Surround(1, ink);
        _rages = rages;
    }
}
