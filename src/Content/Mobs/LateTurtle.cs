namespace Varno.Content.Mobs;

/// <summary>A Tile Turtle who is late and takes the door of light.</summary>
public class LateTurtle : TileTurtle
{
    public LateTurtle() => Entrance = (DoorOfLight, 1);
}
