namespace Varno.Content.Heroes;

/// <summary>Shoots a burning coal from the pipe on his shoulder, and one from his knee that hops along the street.</summary>
public class Chamot : HeroController
{
    [Part("sub_weapon_shootpoint")] private readonly Transform _pipe = null!;
    [Part("sub_L_knee_shootpoint")] private readonly Transform _knee = null!;

    protected override void Skills()
    {
        Skill(0, onRelease: true).Aims().PlaysAimed("pipe").Starts(() =>
        {
            Says(1);
            Shoot(_pipe);
        });
        Skill(1, onRelease: true).Aims().KeepsFacing().KeepsFalling().Starts(() =>
        {
            Hero.SetSpeed(0, 0);
            Says(0);
            Shoot(_knee);
        });
    }
}
