namespace Varno.Battle;

/// <summary>What the stage asks for beside its end.</summary>
public sealed partial class StageUpdate
{
    public void TriggerStageQuest(SKILL_TABLE? skill, PerBuffManager? shooter, PerBuffManager? target, int nEventID) => Later.Call();
}
