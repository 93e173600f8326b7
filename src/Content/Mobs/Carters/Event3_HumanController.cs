namespace Varno.Content.Mobs;

/// <summary>A Carter who steps out of a door of light, a moment after it has opened.</summary>
public class Event3_HumanController : EnemyHumanController
{
    public Event3_HumanController() => Entrance = (DoorOfLight, 1);
}
