namespace Varno.Content.Mobs;

/// <summary>Rolls until a wall throws it up and back.</summary>
public class CheeseRunner : HoopHopper
{
    protected override int Hop() => 0;
}
