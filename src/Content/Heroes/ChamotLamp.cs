namespace Varno.Content.Heroes;

/// <summary>The lid flies off the pipe. Hot chestnuts leave his knee and look for somebody.</summary>
public class ChamotLamp : HeroController
{
    [Part("sub_weapon_shootpoint")] private readonly Transform _pipe = null!;

    protected override void Skills()
    {
        Skill(0, onRelease: true).Aims().PlaysAimed("pipe").Speaks().After(0, () => Shoot(_pipe)).Ends(0.5f).KeysEndItAfter(0.4f, BreakBy.AnyKey);
        Calls(1, 0.05f, 0.5f, 0.4f, 0.6f, 0.7f).Aims();
    }
}
