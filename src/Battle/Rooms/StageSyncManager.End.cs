using System.Globalization;

namespace Varno.Battle;

/// <summary>The end of a battle between players: the host has the word, everybody tells the server his own result. And what happens when somebody leaves the window for a moment.</summary>
public sealed partial class StageSyncManager
{
    private const int StageEvents = 3, Decided = 14, AsksResult = 20;
    private const float BetweenQuestions = 3;

    private double _awaySince;

    /// <summary>What the host has told last; -1 for nothing yet.</summary>
    public int nLastSendBattleWinType { get; set; } = -1;

    private static bool IsSeason => Data.STAGE_TABLE_DICT.TryGetValue(StageHelper.Instance.nLastStageID, out STAGE_TABLE? stage) && StageEntry.IsSeason(stage);

    /// <summary>The battle is decided: all hear how everybody has fought, and then who has won.</summary>
    public void HostSendBattleEndToOther(int nWinType)
    {
        nLastSendBattleWinType = nWinType;
        TellDecision("");
    }

    /// <summary>The same once more, for one who has asked.</summary>
    internal void TellDecision(string who)
    {
        StageUpdate.Running?.Events.TellResults(who);
        StageUpdate.SyncStageObj(StageEvents, Decided, string.Create(CultureInfo.InvariantCulture, $"{Room.GetMainPlayerTeam()},{nLastSendBattleWinType},{(IsSeason ? 1 : 0)}"));
    }

    /// <summary>Asks the host until his word comes. Whoever leads meanwhile decides himself.</summary>
    public void RequestGetBattleEndMsg()
    {
        StageUpdate.Running?.StartRoutine(Ask());

        IEnumerator<Wait?> Ask()
        {
            for (float left = BetweenQuestions; !_hasReported; left -= GameTime.RealDelta)
            {
                if (StageUpdate.bIsHost)
                {
                    HostSendBattleEndToOther(Room.nWinType);
                    SendStageEndAndOpenPvpEndUI(Room.nWinType, IsSeason);
                    yield break;
                }
                if (left <= 0)
                {
                    StageUpdate.SyncStageObj(StageEvents, AsksResult, Me, true);
                    left = BetweenQuestions;
                }
                yield return CoroutineDefine._waitForEndOfFrame;
            }
        }
    }

    private bool _hasReported;

    /// <summary>Tells the server how the battle has ended for this player, and shows it. Only the first word counts.</summary>
    public void SendStageEndAndOpenPvpEndUI(int nWinType, bool bIsSeason)
    {
        if (_hasReported || StageUpdate.Running is not { } stage) return;
        // Some hear it before they have seen it.
        if (!stage.IsEnd) StageUpdate.StopStageAllEvent();
        _hasReported = stage.IsEnd = true;
        AudioManager.Instance.StopSE();
        Room.nWinType = nWinType;
        // Whoever fights for the season must have beaten somebody three times.
        if (bIsSeason && !Room.CheckSeasonKillEnemyNum()) nWinType = Room.nWinType = BattleInfoUI.Drawn;
        if (StageUpdate.GetMainPlayerVC() is null && !bIsSeason)
        {
            VarnoGameManager.Instance.IsGamePause = true;
            StageHelper.Instance.eLastStageResult = StageResult.Lose;
            UI.Open(CommonUI.Urgent, box => box.SetupConfirmByKey("BATTLE_END_TITLE", "BATTLE_END_TIP", "COMMON_OK", stage.Leave));
            return;
        }
        var report = new StageEndReq
        {
            StageID = StageHelper.Instance.nLastStageID, PVPMatchType = (sbyte)VarnoMatchManager.Instance.PvpMatchType,
            Result = (sbyte)(nWinType switch { BattleInfoUI.Drawn => StageResult.Draw, BattleInfoUI.Won => StageResult.Win, _ => StageResult.Lose }),
            Power = StageHelper.Instance.nLastOCPower, Score = Room.GetMainPlayerPower(), KillCount = (short)Room.GetMainPlayerKillEnemyNum(),
        };
        if (bIsSeason) Room.ReportSeasonBattle(() => VarnoGameManager.Instance.StageEndReq(report, _ => Room.EndSeasonBattle(nWinType == BattleInfoUI.Won, Show)));
        else VarnoGameManager.Instance.StageEndReq(report, _ => Show());

        void Show()
        {
            UI.Open(RoomScreens.DuelResult, screen => screen.Setup(nWinType));
            BattleInfoUI.Instance?.OnClickCloseBtn();
        }
    }

    /// <summary>Another stage: nothing is decided.</summary>
    internal void ForgetResult() => (nLastSendBattleWinType, _hasReported) = (-1, false);

    /// <summary>In a room the battle goes on while a player is away: somebody else leads, and he catches up when he comes back.</summary>
    protected override void OnAppPaused(bool paused)
    {
        if (!StageUpdate.gbIsNetGame || StageUpdate.Running is not { } stage) return;
        // Somebody must still tell the others who has won.
        if (paused) StageUpdate.ReqChangeHost();
        if (stage.IsEnd) return;
        if (paused)
        {
            SendPlayerCheckConnect(Me, (int)Contact.Away);
            _awaySince = GameTime.RealNow;
            StageUpdate.bWaitReconnect |= !StageUpdate.bIsHost && Room.ListMemberInfo.Count > 0;
            return;
        }
        StageUpdate.BackAllBulletByDisconnect();
        InputManager.Instance.ClearManualInput();
        if (StageUpdate.GetMainPlayerVC() is { } hero)
        {
            hero.PlayerReleaseLeftCB();
            hero.PlayerReleaseRightCB();
            hero.PlayerReleaseDownCB();
            hero.Shots.DropSkill();
        }
        if (StageUpdate.gbStageReady) stage.fStageUseTime += (float)(GameTime.RealNow - _awaySince);
        stage.SendReConnectMsg();
    }
}
