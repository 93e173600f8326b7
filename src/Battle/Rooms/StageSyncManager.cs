namespace Varno.Battle;

/// <summary>Keeps a stage the same for all who play it together.</summary>
public partial class StageSyncManager : SceneSingleton<StageSyncManager>
{
    public float HostAvgDelayTime;
    public bool bLoadingStage, bIgnoreReadyGo, bPauseAllPlayerInput;
    public int nNeedWaitLoadCount, nLastSendBattleWinType;
    public void LoadPlayerEnd(string sPlayerID) => Later.Call();
    public void ShowReadyGo(Action? cb) => Later.Call();
    public void WaitAvgDelayRun(string sNetSyncID, int nSetKey, string sOther) => Later.Call();
    public void WaitAvgPetDelayRun(string sNetSyncID, int nSetKey, string sOther) => Later.Call();
    public void WaitAvgBulletDelayRun(string sNetSyncID, int nSetKey, string sOther) => Later.Call();
    public void SendChangeHost(string sPlayerID) => Later.Call();
    public void SendPlayerCheckConnect(string sPlayerID, int nPauseMode) => Later.Call();
    public bool CheckAtkTime(SKILL_TABLE skill, Transform target) => Later.Call<bool>();
    public IEnumerator<Wait?> UnSlowStageCoroutine(float fWaitTime)
    {
        Later.Call();
        yield break;
    }
    public void HostSendBattleEndToOther(int nWinType, bool bIsSeason, string sPlayerID) => Later.Call();
    public void SendStageEndAndOpenPvpEndUI(int nWinType, bool bIsSeason, Action? cb) => Later.Call();
    public void RequestGetBattleEndMsg() => Later.Call();

    /// <summary>Begins to listen to what the stage and its other players tell.</summary>
    public void InitStageEvents() => Later.Call();
}
