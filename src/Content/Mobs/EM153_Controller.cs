namespace Varno.Content.Mobs;

/// <summary>A Lamp Moth that comes through a lit window which wasn't there before.</summary>
public class EM153_Controller : batController
{
    public EM153_Controller() => Entrance = (DoorOfLight, 1);
}
