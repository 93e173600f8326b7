namespace Varno.Content.Mobs;

/// <summary>A Carter who has stood in line since yesterday, with a gun in his bag.</summary>
public class SweetCarter : Carter
{
    protected override bool Waits => true;
}
