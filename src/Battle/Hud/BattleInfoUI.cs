namespace Varno.Battle;

/// <summary>What a battle shows around the fight.</summary>
public partial class BattleInfoUI : VarnoUIBase
{
    public static readonly ScreenId<BattleInfoUI> Id = new("UI_BattleInfo");

    public STAGE_TABLE? NowStageTable;
    public List<EVENT_TABLE> tNowEvent = [];
    public bool IsBossAppear, IsCanTeleportOut, IsPlayClearBgm;
    public int nGetCampaignScore;
    /// <summary>What the timer shows, in seconds.</summary>
    public float fCountDownTimerValue => clock.Value;
    public int GetCountScore(int nID) => Later.Call<int>();
    public void AddVarnoCharacter(VarnoCharacter c)
    {
        heroes.Add(c);
        if (c.IsLocalPlayer) SwitchOptionBtn(true, 0);
    }

    public void RemoveVarnoCharacter(VarnoCharacter c) => heroes.Remove(c);
    public void InitBar(StageObjBase tSOB, int nline, int MaxValue, int NowValue, string sModle, bool bDeadHiden) => Later.Call();
    public void SetHiddenBossBar(bool bHidden) => Later.Call();
    public bool CheckPlayerCanReborn(string id) => Later.Call<bool>();
    public void UnRegisterRebornPlayerList(string id) => Later.Call();
    public void ShowStageCountDownTime(float fNowTime) => clock.CountDown(fNowTime);
    public void ReStageCountDownTime() => clock.Tell();
    public void AddStageTimerTime(float fAddTime) => clock.Give(fAddTime);
    public void ShowTeleportCD(float fWaitTime, Vector3? tPos = null) => clock.ShowTeleport(fWaitTime);
    public void ShowCountDown(float fV) => clock.ShowOther(fV);
    public void BattleEnd(int nWinType) => Later.Call();
    public void UpdateKillScoreUI(int nGetScore) => Later.Call();
    public void UpdateCountScoreUI(int nID, int nGetScore) => Later.Call();
    public void NetSetFlagScore(int nTV0, int nTV1, int nWinValue) => Later.Call();
    public void ReSendSyncFlagScore() => Later.Call();

    /// <summary>The open one; none outside a battle.</summary>
    public static BattleInfoUI? Instance { get; private set; }

    static BattleInfoUI() => Statics.OnReset(() => Instance = null);

    [Bound] private readonly HeroPanels heroes = null!;
    [Bound] private readonly StageClock clock = null!;
    /// <summary>The local player's energy.</summary>
    [Bound(Optional = true)] public Image? playersp;

    protected override void OnCreated()
    {
        base.OnCreated();
        Instance = this;
    }

    protected override void OnRemoved()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
        base.OnRemoved();
    }

    public void SwitchStageCountDownTime(bool bOn) => clock.Run(bOn);
    public void InitEnemyInfo(int nStageID) => Later.Call();
    /// <summary>What the stage counts beside the fight.</summary>
    public void ShowStageCounter() => Later.Call();
}
