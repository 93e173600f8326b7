namespace Varno.Content.Mobs;

/// <summary>A Carter who steps out of a door of light, a moment after it has opened.</summary>
public class LampCarter : Carter
{
    public LampCarter() => Entrance = (DoorOfLight, 1);

    protected override bool ComesWhole => true;
}
