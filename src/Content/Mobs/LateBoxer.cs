namespace Varno.Content.Mobs;

/// <summary>A Mitten Boxer who is late and takes the door of light.</summary>
public class LateBoxer : MittenBoxer
{
    public LateBoxer() => Entrance = (DoorOfLight, 1);
}
