namespace Varno.Content.Mobs;

/// <summary>A Carter who has stood in line since yesterday, with tongs for the chocolate.</summary>
public class Valentine2021HumanSwordController : EnemyHumanSwordController
{
    protected override bool Waits => true;
}
