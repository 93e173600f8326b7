namespace Varno.Battle;

/// <summary>Calls the stage's event points by id.</summary>
public class StageEventCall
{
    public int nID;
    public StageLib.STAGE_EVENT nStageEvent;
    public Transform? tTransform;
}

/// <summary>Takes a player out of the dead areas.</summary>
public class RemoveDeadAreaEvent
{
    public VarnoCharacter? tOC;
}
