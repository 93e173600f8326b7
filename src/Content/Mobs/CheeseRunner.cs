namespace Varno.Content.Mobs;

/// <summary>EM179. Rolls until a wall throws it up and back.</summary>
public class CheeseRunner : HoopHopper
{
    protected override int Hop() => 0;
}
