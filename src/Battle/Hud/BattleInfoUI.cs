using Varno.Game.Events;

namespace Varno.Battle;

/// <summary>What a battle shows around the fight.</summary>
public partial class BattleInfoUI : VarnoUIBase, ICatchesUp
{
    public static readonly ScreenId<BattleInfoUI> Id = new("UI_BattleInfo");

    public STAGE_TABLE? NowStageTable;
    /// <summary>Festivals that make heroes stronger in this stage.</summary>
    public List<EVENT_TABLE> tNowEvent = [];
    public bool IsBossAppear, IsPlayClearBgm;
    /// <summary>What the timer shows, in seconds.</summary>
    public float fCountDownTimerValue => clock.Value;
    /// <inheritdoc cref="StageClock.IsAlmostOver"/>
    internal bool IsAlmostOver => clock.IsAlmostOver;
    public void AddVarnoCharacter(VarnoCharacter c)
    {
        heroes.Add(c);
        if (!c.IsLocalPlayer) return;
        SwitchOptionBtn(true, 0);
        sign.Begin();
    }

    public void RemoveVarnoCharacter(VarnoCharacter c) => heroes.Remove(c);
    public void ShowStageCountDownTime(float fNowTime) => clock.CountDown(fNowTime);
    public void AddStageTimerTime(float fAddTime)
    {
        clock.Give(fAddTime);
        MapObjEvent.GiveTime(fAddTime);
    }

    public void StopRace(float used) => clock.StopAt(used);
    public void ShowTeleportCD(float fWaitTime) => clock.ShowTeleport(fWaitTime);
    public void ShowCountDown(float fV) => clock.ShowOther(fV);
    public void CloseShowCountDown() => clock.HideOther();
    public void ShowFlagModeUI(int nNeedValue) => flags.Begin(nNeedValue);
    public void NetSetFlagScore(int nTV0, int nTV1, int nWinValue) => flags.Take(nTV0, nTV1, nWinValue);

    /// <summary>Passes the time, the points, and all else that is counted here.</summary>
    public void Pass(StateText state)
    {
        clock.Pass(state);
        flags.Pass(state);
        (nCampaignTotalScore, nGetCampaignScore) = (state.Pass(nCampaignTotalScore), state.Pass(nGetCampaignScore));
        int[] counted = [.. _counts.Keys];
        for (int i = 0, count = state.Count(counted.Length); i < count; i++)
        {
            int counter = state.Pass(i < counted.Length ? counted[i] : 0);
            _counts[counter] = state.Pass(GetCountScore(counter));
        }
    }

    /// <summary>The pause button or somebody's portrait lies there.</summary>
    internal bool Covers(Vector2 screen) => option.IsOn && FoeHints.Holds(option.Rect!, screen) || heroes.Covers(screen);

    /// <summary>The open one; none outside a battle.</summary>
    public static BattleInfoUI? Instance { get; private set; }

    static BattleInfoUI() => Statics.OnReset(() => Instance = null);

    [Bound] private readonly HeroPanels heroes = null!;
    [Bound] private readonly StageClock clock = null!;
    [Bound] private readonly BossBars bosses = null!;
    [Bound] private readonly FlagBar flags = null!;
    /// <summary>The local player's energy.</summary>
    [Bound(Optional = true)] public Image? playersp;

    protected override void OnCreated()
    {
        base.OnCreated();
        (Instance, _EscapeEvent) = (this, EscapeEvent.CUSTOM);
        NowStageTable = Stage ?? new();
        tNowEvent = ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_BONUS, VarnoGameManager.Instance.ServerUnixTimeNowUTC);
        tNowEvent.RemoveAll(e => e.n_BONUS_TYPE != (int)BonusType.BONUS_SPFORCES || e.n_TYPE_Y != NowStageTable.n_MAIN || e.n_TYPE_X != NowStageTable.n_TYPE);
        ListenToSignals();
        InputManager.Instance.GamepadLost += WaitForPlayer;
    }

    protected override void OnRemoved()
    {
        if (InputManager.HasInstance) InputManager.Instance.GamepadLost -= WaitForPlayer;
        HoldSounds(false);
        AudioManager.Instance.IsBossAppear = false;
        GameTime.Scale = 1;
        if (ReferenceEquals(Instance, this)) Instance = null;
        base.OnRemoved();
    }

    /// <summary>A boss has come. Where everybody fights one together he is never beaten, and only the damage counts.</summary>
    public void InitBar(StageObjBase tSOB, int nline, int MaxValue, int NowValue, string sModel, bool bDeadHidden)
    {
        // Before one whom nothing hurts everybody runs on.
        if (tSOB is not EnemyControllerBase { EnemyData.n_TYPE: CameraControl.Hunts }) sign.Turn(new() { nType = FightSign.Battle });
        if (TakesShares) bosses.AddUnbeatable(tSOB);
        else
        {
            bosses.Add(tSOB, nline, MaxValue, sModel, bDeadHidden);
            IsBossAppear = AudioManager.Instance.IsBossAppear = true;
        }
    }

    /// <summary>A crusade in which damage is all that counts.</summary>
    private bool IsContributed => (StageType)(NowStageTable?.n_TYPE ?? 0) is StageType.Crusade && StageRun.Current.Mode == StageMode.Contribute;

    public void SetHiddenBossBar(bool bHidden) => bosses.Show(!bHidden);

    public void SwitchStageCountDownTime(bool bOn) => clock.Run(bOn);
}
