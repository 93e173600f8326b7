namespace Varno.Content.Mobs;

/// <summary>A Butterdish Beetle who is late and takes the door of light.</summary>
public class LateBeetle : ButterdishBeetle
{
    public LateBeetle() => Entrance = (DoorOfLight, 1);
}
