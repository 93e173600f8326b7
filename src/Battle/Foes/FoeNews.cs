namespace Varno.Battle;

/// <summary>What a foe is told: its own decisions, when all players begin them, and orders of the stage's script.</summary>
internal sealed class FoeNews(EnemyControllerBase foe)
{
    private static GenericEventManager Events => GenericEventManager.Instance;

    /// <summary>What it has decided while nobody else needs to hear of it, the oldest first.</summary>
    private readonly Queue<(int Status, StageNetSyncObj.NetSyncData Said)> _decided = [];

    private VInt3 _taken;
    /// <summary>How far a lift or a push has taken it since its last decision.</summary>
    public VInt3 TakenSince => foe.Controller.Taken - _taken;

    public void Listen()
    {
        Events.AttachEvent<SceneObject, StageCtrlInsTruction>(EventManager.ID.STAGE_OBJ_CTRL, foe.ObjCtrl);
        Events.AttachEvent<Callback, Callback>(EventManager.ID.STAGE_OBJ_CTRL_PLAYSHOWANI, ShowUp);
        Events.AttachEvent<string, int, string>(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, Act);
    }

    public void Forget()
    {
        Events.DetachEvent<SceneObject, StageCtrlInsTruction>(EventManager.ID.STAGE_OBJ_CTRL, foe.ObjCtrl);
        Events.DetachEvent<Callback, Callback>(EventManager.ID.STAGE_OBJ_CTRL_PLAYSHOWANI, ShowUp);
        Events.DetachEvent<string, int, string>(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, Act);
        while (_decided.TryDequeue(out (int, StageNetSyncObj.NetSyncData Said) late)) StageResManager.BackObjToPool(late.Said);
    }

    /// <summary>An order is for all foes.</summary>
    public void Obey(StageCtrlInsTruction order)
    {
        switch ((STAGE_CTRL_EVENT)order.tStageCtrl)
        {
            case STAGE_CTRL_EVENT.CTRL_CLEAR_MOB when foe.IsAlive(): foe.bNeedDead = true; break;
            case STAGE_CTRL_EVENT.CTRL_UNLOCK_ALLENEMY: foe.Unlock(); break;
            case STAGE_CTRL_EVENT.CTRL_LOCK_ALLENEMY: foe.enemylock(); break;
        }
    }

    private void Act(string id, int status, string other)
    {
        if (id == foe.sNetSerialID) foe.UpdateStatus(status, other, null);
    }

    private void ShowUp(Callback shown, Callback known)
    {
        if (foe.Hp <= 0) return;
        if (foe.IsBoss) known?.Invoke();
        foe.BossIntro(() => shown?.Invoke());
    }

    /// <summary>Sends a decision. Everybody begins it when it has reached the others, this client too.</summary>
    public void Decide(int status, int number, string? text)
    {
        if (status == -1)
        {
            Log.Error("MainStatus值為空");
            return;
        }
        StageNetSyncObj.NetSyncData said = StageResManager.GetObjFromPool<StageNetSyncObj.NetSyncData>();
        said.Clear();
        (said.nParam0, said.sParam0, said.nCalled) = (number, text, foe.NextNumbers());
        VInt3 own = foe.Controller.LogicPosition;
        // With nobody there it goes on looking ahead.
        foe.TargetPos = (foe.Target ??= foe.Eyes?.GetClosestPlayer()) is { } prey && EngineObject.Exists(prey) ? new(prey.Transform.Position) : own + new VInt3((int)foe.direction * 1000, 0, 0);
        (said.TargetPosX, said.TargetPosY, said.TargetPosZ) = (foe.TargetPos.x, foe.TargetPos.y, foe.TargetPos.z);
        said.sTarget = foe.Target?.sNetSerialID;
        (said.SelfPosX, said.SelfPosY, said.SelfPosZ, said.nSide) = (own.x, own.y, own.z, (int)foe.direction);
        (foe.bWaitNetStatus, _taken) = (true, foe.Controller.Taken);
        if (!StageUpdate.gbIsNetGame)
        {
            _decided.Enqueue((status, said));
            return;
        }
        StageUpdate.RegisterSendAndRun(foe.sNetSerialID, status, JsonHelper.Serialize(said), foe.IsForAll(status));
        StageResManager.BackObjToPool(said);
    }

    /// <summary>Begins what was decided alone; never in the middle of a tick.</summary>
    public void BeginDecided()
    {
        for (int i = _decided.Count; i > 0 && _decided.TryDequeue(out (int Status, StageNetSyncObj.NetSyncData Said) next); i--)
        {
            foe.Hear(next.Status, next.Said);
            StageResManager.BackObjToPool(next.Said);
        }
    }
}
