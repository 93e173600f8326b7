namespace Varno.Content.Mobs;

/// <summary>A Carter who has stood in line since yesterday, with a gun in his bag.</summary>
public class Valentine2021HumanController : EnemyHumanController
{
    protected override bool Waits => true;
}
