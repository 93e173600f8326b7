namespace Varno.Content.Mobs;

/// <summary>A Carter who has stood in line since yesterday, with a gun in his bag.</summary>
public class SweetCarter : Carter
{
    protected override bool Waits => true;

    /// <summary>Now it has to go quickly: he shoots and loads twice as fast as others.</summary>
    public override void LogicUpdate()
    {
        if (Activate) EnemyWeapons[Hand].LastUseTimer += GameLogicUpdateManager.m_fFrameLenMS;
        base.LogicUpdate();
    }
}
