namespace Varno.Content.Mobs;

/// <summary>A Butterdish Beetle who is late and takes the door of light.</summary>
public class EM185_Controller : EM062_Controller
{
    public EM185_Controller() => Entrance = (DoorOfLight, 1);
}
