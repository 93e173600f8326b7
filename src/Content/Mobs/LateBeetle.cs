namespace Varno.Content.Mobs;

/// <summary>EM185. A Butterdish Beetle who is late and takes the door of light.</summary>
public class LateBeetle : ButterdishBeetle
{
    public LateBeetle() => Entrance = (DoorOfLight, 1);
}
