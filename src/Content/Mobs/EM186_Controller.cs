namespace Varno.Content.Mobs;

/// <summary>A Mitten Boxer who is late and takes the door of light.</summary>
public class EM186_Controller : EM041_Controller
{
    public EM186_Controller() => Entrance = (DoorOfLight, 1);
}
