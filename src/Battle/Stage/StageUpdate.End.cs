namespace Varno.Battle;

/// <summary>How a stage ends.</summary>
public sealed partial class StageUpdate
{
    private readonly StageVictory _victory;

    /// <summary>How often the local player's hero has come into the stage.</summary>
    public int nReBornCount { get; internal set; }
    internal bool IsSlow => _slowed.Count > 0;

    private bool _isLeaving;

    private void ShowStageRewardUI() => _victory.Begin();

    /// <summary>The others in the room needn't wait for this player.</summary>
    internal static void SayGoodbye()
    {
        ReqChangeHost();
        Tell(StageWord.GivesUp, Me, evenAsGuest: true);
    }

    /// <summary>Stops the stage, tells the server how it ended, and goes home. The others in the room play on: one of them leads at once.</summary>
    internal void Leave()
    {
        if (_isLeaving) return;
        _isLeaving = true;
        SayGoodbye();
        IsEnd = true;
        StopStageAllEvent();
        // What a pause has held would hum once more under the loading page.
        AudioManager.Instance.StopSE();
        AudioManager.Instance.StopAllExceptSE();
        StageHelper helper = StageHelper.Instance;
        var report = new StageEndReq
        {
            StageID = helper.nLastStageID, Result = (sbyte)helper.eLastStageResult, Power = helper.nLastOCPower, Score = Room.GetMainPlayerPower(), KillCount = (short)Room.GetMainPlayerKillEnemyNum(),
            TowerBossInfoList = Room.GetTowerBossInfoList(),
        };
        if (helper.nLastStageID == 0) GoOut();
        else VarnoGameManager.Instance.StageEndReq(report, _ => GoOut());

        static void GoOut()
        {
            VarnoGameManager.Instance.IsGamePause = false;
            Room.LeaveForGood();
            BattleInfoUI.Instance?.OnClickCloseBtn();
            GoHome();
        }
    }
}
