namespace Varno.Battle;

/// <summary>Lets floors fall one after another, the lowest first.</summary>
internal sealed class FloorDrop(MapObjEvent map) : MapThing(map)
{
    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        // The stage runs it: the event itself is off when nobody is near.
        StageUpdate.Running?.StartRoutine(Drop());
    }

    private IEnumerator<Wait?> Drop()
    {
        yield return Wait.Seconds(Data.fDelayTime);
        if (!EngineObject.Exists(Map)) yield break;
        bool bringsBack = Map.Lists.listMutliAni is [{ nIntParam1: var marks }, ..] && (marks & 1) != 0;
        foreach (FallingFloor floor in Map.SceneObject.GetAllBelow<FallingFloor>(includeOff: true).OrderBy(f => f.Transform.Position.Y))
        {
            if (!EngineObject.Exists(floor)) continue;
            if (Data.bLoop) (floor.bNeedAttack, floor.nSkillID) = (true, Data.nType);
            floor.bRebornEvent |= bringsBack;
            floor.TriggerFall();
            if (Data.fMoveTime > 0) yield return Wait.RealSeconds(Data.fMoveTime);
        }
    }
}
