namespace Varno.Content.Mobs;

/// <summary>Rolls slowly until a wall throws it up and back.</summary>
public class wheelController : EM179_Controller
{
    public wheelController() => WheelSpeed = 3000;
}
