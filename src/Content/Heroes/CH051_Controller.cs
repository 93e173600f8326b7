namespace Varno.Content.Heroes;

/// <summary>Bangs that march along the floor, one a tick, and one large one that takes its time.</summary>
public class CH051_Controller : HeroController
{
    private const float First = 2, Pops = 0.36f, Glows = 0.1f;

    [Part("L BusterPoint")] private readonly Transform _left = null!;
    [Part("R BusterPoint")] private readonly Transform _right = null!;

    private Vector3 _from, _way;
    private int _bangs;

    protected override void Skills()
    {
        Transform chest = ShootPoint(1, 0.4f, 0.9f);
        Skill(0).KeepsFacing().Starts(() =>
        {
            PlayVoiceSE(Voice.SKILL1);
            // Whoever backs off has his foe behind him.
            _way = WalkedBack ? -Ahead : Ahead;
            (_from, _bangs) = (_refEntity.Transform.Position + _way * First, 0);
            Effect("fxuse_popping_000", _left);
            Effect("fxuse_popping_000", _right);
        }).Each(Bang).Breaks(Pops, BreakBy.OtherKeys);
        Skill(1, onRelease: true).Aims().Starts(() => PlayVoiceSE(Voice.SKILL2)).ActsAt(Glows, () => Effect("fxuse_popping_001", chest)).ActsAt(Pops, () =>
        {
            Effect("fxuse_popping_002", chest.Position);
            Shoot(chest);
        }).Breaks(Pops, BreakBy.OtherKeys);
    }

    private void Bang()
    {
        if (_bangs < Row.n_NUM_SHOOT) Shoot(_from + _way * (Row.f_DISTANCE * _bangs++));
    }
}
