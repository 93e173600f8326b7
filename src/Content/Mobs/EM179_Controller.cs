namespace Varno.Content.Mobs;

/// <summary>Rolls until a wall throws it up and back.</summary>
public class EM179_Controller : EM014_Controller
{
    protected override int Hop() => 0;
}
