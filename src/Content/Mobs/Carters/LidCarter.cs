namespace Varno.Content.Mobs;

/// <summary>A Carter who runs with a lid before him, and shoots from close by.</summary>
public class LidCarter : Carter
{
    protected override WeaponType Holds => WeaponType.Spray;
}
