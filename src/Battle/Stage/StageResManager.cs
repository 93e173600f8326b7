namespace Varno.Battle;

/// <summary>Loads what a stage needs, and offers routines that stand still with the game.</summary>
public static partial class StageResManager
{
    /// <summary>What runs the scene's stage; none outside a battle.</summary>
    public static StageUpdate? GetStageUpdate() => StageUpdate.Running;
}
