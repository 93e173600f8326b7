namespace Varno.Battle;

/// <summary>Lets floors fall one after another, the lowest first. Then it may go along with one of its parts, and what has fallen stays behind.</summary>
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
        yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(Data.fDelayTime));
        if (!EngineObject.Exists(Map)) yield break;
        MutliAni? more = Map.Lists.listMutliAni.FirstOrDefault();
        bool bringsBack = ((more?.nIntParam1 ?? 0) & 1) != 0;
        Transform? guide = more is { aniName.Length: > 0 } ? Map.Transform.Find(more.aniName) : null;
        Vector3 was = guide?.Position ?? default;
        FallingFloor[] floors = [.. Map.SceneObject.GetAllBelow<FallingFloor>(includeOff: true).OrderBy(f => f.Transform.Position.Y)];
        foreach (FallingFloor floor in floors)
        {
            if (!EngineObject.Exists(floor)) continue;
            if (Data.bLoop) (floor.bNeedAttack, floor.nSkillID) = (true, Data.nType);
            floor.bRebornEvent |= bringsBack;
            floor.TriggerFall();
            if (Data.fMoveTime > 0) yield return Wait.RealSeconds(Data.fMoveTime);
        }
        while (EngineObject.Exists(guide) && EngineObject.Exists(Map))
        {
            Vector3 way = guide!.Position - was;
            was = guide.Position;
            Map.Transform.Position += way;
            foreach (FallingFloor floor in floors)
                if (EngineObject.Exists(floor)) floor.Shift(-way);
            yield return CoroutineDefine._waitForEndOfFrame;
        }
    }
}
