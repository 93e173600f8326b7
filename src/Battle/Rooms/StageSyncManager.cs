namespace Varno.Battle;

/// <summary>Keeps a stage the same for all who play it together, and begins it when everybody is there.</summary>
public sealed partial class StageSyncManager : SceneSingleton<StageSyncManager>
{
    /// <summary>How long news take to the others, in seconds; the host measures it.</summary>
    public float HostAvgDelayTime { get; private set; }
    /// <summary>Heroes come without a count.</summary>
    public bool bIgnoreReadyGo { get; set; }
    public bool bPauseAllPlayerInput { get; set; }
    public int nLastSendBattleWinType { get; set; } = -1;

    /// <summary>Begins to listen to what the stage and its other players tell; once, at the start of the game.</summary>
    public void InitStageEvents()
    {
        GenericEventManager events = GenericEventManager.Instance;
        events.AttachEvent<bool, bool>(EventManager.ID.STAGE_RESTART, StageRqStart);
        events.AttachEvent<EventManager.StageSkillAtkTargetParam>(EventManager.ID.STAGE_SKILL_ATK_TARGET, p => StageSkills.Hit(p));
        events.AttachEvent<SceneObject, StageCtrlInsTruction>(EventManager.ID.STAGE_OBJ_CTRL, ObjCtrl);
    }

    /// <summary>While a script holds the foes nobody is hurt: those who come meanwhile stand still, too, and shots that fly hit nothing and are silent.</summary>
    private static void ObjCtrl(SceneObject? target, StageCtrlInsTruction order)
    {
        bool frees = order.tStageCtrl == (int)STAGE_CTRL_EVENT.CTRL_UNLOCK_ALLENEMY;
        if (!frees && order.tStageCtrl != (int)STAGE_CTRL_EVENT.CTRL_LOCK_ALLENEMY) return;
        StageHelper.Instance.bEnemyActive = frees;
        if (frees && VarnoGameManager.Instance.IsGamePause) return;
        for (int i = StageUpdate.runBulletSets.Count - 1; i >= 0; i--) StageUpdate.runBulletSets[i].PauseUseSE(!frees);
    }

    /// <summary>This client has everything. Alone it begins at once.</summary>
    private void StageRqStart(bool bNetGame, bool bIsHost)
    {
        HostAvgDelayTime = 0;
        if (bNetGame) BeginTogether();
        else GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_ALLOK);
    }

    private void BeginTogether() => Later.Call();

    public void WaitAvgDelayRun(string sNetSyncID, int nSetKey, string sOther) => RunLater(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, sNetSyncID, nSetKey, sOther);
    public void WaitAvgPetDelayRun(string sNetSyncID, int nSetKey, string sOther) => RunLater(EventManager.ID.STAGE_OBJ_CTRL_PET_ACTION, sNetSyncID, nSetKey, sOther);
    public void WaitAvgBulletDelayRun(string sNetSyncID, int nSetKey, string sOther) => RunLater(EventManager.ID.STAGE_OBJ_CTRL_BULLET_ACTION, sNetSyncID, nSetKey, sOther);

    /// <summary>Does what this client has decided when the others do it, and never in the middle of a tick.</summary>
    private void RunLater(EventManager.ID what, string id, int key, string other)
    {
        float delay = HostAvgDelayTime;
        StartRoutine(Run());

        IEnumerator<Wait?> Run()
        {
            yield return delay > 0 ? Wait.RealSeconds(delay) : null;
            GenericEventManager.Instance.NotifyEvent(what, id, key, other);
        }
    }

    /// <summary>A player's hero is built. When all are, they come in.</summary>
    public void LoadPlayerEnd(string sPlayerID)
    {
        if (!VarnoBattleServerManager.Instance.SetPlayerBuilt(sPlayerID)) return;
        if (bIgnoreReadyGo) Spawn();
        else ShowReadyGo(Spawn);
    }

    private void Spawn()
    {
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYERBUILD_PLAYER_SPAWN);
        bIgnoreReadyGo = true;
    }

    /// <summary>"Ready? Go!" Whoever waits for it goes on in any case.</summary>
    public void ShowReadyGo(Action? cb) => ReadyGo.Play(cb);

    public void SendChangeHost(string sPlayerID) => Later.Call();
    public void SendPlayerCheckConnect(string sPlayerID, int nPauseMode) => Later.Call();
    /// <summary>The stage's skill still rests after it has hit that target.</summary>
    public bool CheckAtkTime(SKILL_TABLE skill, Transform target) => StageSkills.IsResting(skill, target);
    public void HostSendBattleEndToOther(int nWinType, bool bIsSeason, string sPlayerID) => Later.Call();
    public void SendStageEndAndOpenPvpEndUI(int nWinType, bool bIsSeason, Action? cb) => Later.Call();
    public void RequestGetBattleEndMsg() => Later.Call();
}
