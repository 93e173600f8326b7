namespace Varno.Battle;

/// <summary>What the stage asks for beside its end.</summary>
public sealed partial class StageUpdate
{
    private readonly StageQuests _quests = new();

    public void AddStageQuest(int nID, int nType, int[] nParams) => _quests.Add(nID, nType, nParams);
    public void RemoveStageQuest(int nID) => _quests.Remove(nID);

    /// <summary>Whatever happens in the fight may count for a quest.</summary>
    public void TriggerStageQuest(PerBuffManager? shooter, PerBuffManager? target, int nEventID) => _quests.Trigger(shooter, target, nEventID);

    private void CountCall(StageEventCall call)
    {
        if (call.nID != 0) TriggerStageQuest(null, null, call.nID);
    }
}
