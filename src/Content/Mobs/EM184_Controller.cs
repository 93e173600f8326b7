namespace Varno.Content.Mobs;

/// <summary>A Tile Turtle who is late and takes the door of light.</summary>
public class EM184_Controller : EM061_Controller
{
    public EM184_Controller() => Entrance = (DoorOfLight, 1);
}
