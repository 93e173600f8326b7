namespace Varno.Content.Heroes;

/// <summary>CH132. A small ghost that goes where she points, and a lantern that bites.</summary>
public class Garanza : HeroController
{
    private const float Lays = 0.2f, LayTime = 0.5f, Rests = 0.35f, Step = 0.8f, Height = 0.3f;

    protected override void Skills()
    {
        Throws(0, 0.3f, 0.833f, 0.65f).Pays(Cost.AtStart);
        Calls(1, Lays, LayTime, Rests, Step, Height).Plays("crouched");
    }
}
