namespace Varno.Content.Mobs;

/// <summary>A Samovar Sergeant who is late and takes the door of light.</summary>
public class EM187_Controller : EM068_Controller
{
    public EM187_Controller() => Entrance = (DoorOfLight, 1);
}
