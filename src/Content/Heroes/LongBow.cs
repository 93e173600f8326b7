namespace Varno.Content.Heroes;

/// <summary>The apron string lashes twice. What used to be a broom flies far.</summary>
public class LongBow : HeroController
{
    private const float Lashes = 0.5f, Rests = 0.2f;

    [Part("Band")] private readonly Transform _band = null!;

    protected override void Skills()
    {
        // The string is tied round her head until she needs it.
        Skill(0).Aims().KeepsFacing().Plays("lashes").Holds("String").Finally(() => _band.SceneObject.IsOn = true).Starts(() =>
        {
            _band.SceneObject.IsOn = false;
            Says(0);
            StrikeAhead();
        }).After(Lashes, () => ShootLink(Here + Ahead)).KeysEndItAfter(Lashes, BreakBy.AnyKey);
        Throws(1, 0, 0.6f, Rests).Holds("Bow");
    }
}
