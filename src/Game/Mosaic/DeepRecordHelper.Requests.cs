using Varno.Game.Tutorial;

namespace Varno.Game.Mosaic;

/// <summary>Asks the server: for the floor, for the tiles that the player steps on, and for the logs.</summary>
public sealed partial class DeepRecordHelper
{
    /// <summary>Enters the Mosaic: the floor for whoever is on the way, else the choice of a crew. Within ten minutes nobody is asked again.</summary>
    public void RetrieveRecordGridInfoReq(bool playSE)
    {
        if (playSE) VarnoUIBase.PlayUISE(SystemSE.TAB);
        // Without a crew there is no floor to go back to, so then the server decides each time.
        if (Status == DeepRecordStatus.View && !IsExpired && !IsNeedToRefresh())
        {
            OpenDeepRecordMainUI(false);
            return;
        }
        Net.Send(new RetrieveRecordGridInfoReq(), res =>
        {
            if (res.Code == (int)Code.RECORDGRID_PLAYER_STATUS_ACTIVITY)
            {
                Take(res, DeepRecordStatus.View);
                OpenDeepRecordMainUI(true);
                return;
            }
            IsSwept = res.Code == (int)Code.RECORDGRID_PLAYER_STATUS_RESET;
            if (IsSwept)
            {
                ListMovePoint.Clear();
                // The old crew may be on show.
                UI.Find(MosaicScreens.Crew)?.CloseWhenOpen();
            }
            Take(res, DeepRecordStatus.Edit);
            OpenDeepRecordTeamSetUI();
            if (IsSwept) LeaveOldFloor();
        }, refused: res =>
        {
            ForceReset();
            Game.ShowErrorMsg(res.Code, false);
        });
    }

    private void Take(RetrieveRecordGridInfoRes res, DeepRecordStatus status)
    {
        (Status, PlayerInfo, OtherPlayerList, MapInfo) = (status, res.PlayerInfo, res.OtherPlayerList, res.MapInfo);
        // The next floor may be as large as the last one, whose marks would stay.
        if (status == DeepRecordStatus.Edit) FinishPoints = null;
        UpdateApiRefreshTime();
    }

    private void LeaveOldFloor()
    {
        if (UI.Find(MosaicScreens.Floor) is not { } floor) return;
        if (TutorialUI.IsTutorialing())
        {
            TutorialUI.ForceCloseTutorial();
            Game.ShowConfirmMsg("EVENT_OUTDATE", () => UIManager.Instance.BackToHometop(true, true, ForceReset));
            return;
        }
        ClearLog();
        floor.OnClickCloseBtn();
    }

    /// <summary>Tells the server where the player has gone over finished tiles. What it refuses goes along with the next challenge.</summary>
    public void SaveMovement()
    {
        if (ListMovePoint.Count == 0) return;
        Net.Send(new ChallengeRecordGridReq { TargetPosition = ListMovePoint }, res =>
        {
            ListMovePoint.Clear();
            if (PlayerInfo is { } own) own.CurrentPositionInfo = res.PlayerInfo.CurrentPositionInfo;
            OtherPlayerList = res.OtherPlayerList;
            UI.Find(MosaicScreens.Floor)?.UpdateRecordVal();
        }, refused: _ => { });
    }

    /// <summary>Challenges the last tile of the way.</summary>
    public void ChallengeRecordGridReq(Callback<ChallengeRecordGridRes>? p_cb) => Net.Send(new ChallengeRecordGridReq { TargetPosition = ListMovePoint }, res =>
    {
        ListMovePoint.Clear();
        Merge(res.PlayerInfo, res.OtherPlayerList, res.MapInfo);
        PlayerMoveCount++;
        p_cb.CheckTargetToInvoke(res);
    }, refused: res => Game.ShowErrorMsg(res.Code, true));

    /// <summary>Challenges every tile of the way in turn. The way stays: the floor still shows it.</summary>
    public void ChallengeMultiRecordGridReq(Callback<ChallengeMultiRecordGridRes>? p_cb) => Net.Send(new ChallengeMultiRecordGridReq { TargetPosition = ListMovePoint }, res =>
    {
        Merge(res.PlayerInfo, res.OtherPlayerList, res.MapInfo);
        ListMultiMoveLog.Clear();
        ListMultiMoveLog.AddRange(res.RecordGridLog);
        PlayerMoveCount += ListMultiMoveLog.Count;
        RefreshFlag = GridRefreshEvent.All;
        p_cb.CheckTargetToInvoke(res);
    }, refused: res => Game.ShowErrorMsg(res.Code, true));

    private void Merge(NetRecordGridPlayerInfo news, List<NetRecordGridOtherPlayerInfo> others, NetRecordGridMapInfo map)
    {
        PlayerInfo ??= new();
        (PlayerInfo.CurrentPositionInfo, PlayerInfo.ActionPoint, PlayerInfo.BattlePoint) = (news.CurrentPositionInfo, news.ActionPoint, news.BattlePoint);
        (PlayerInfo.ExplorePoint, PlayerInfo.ExtraSuccessRate, PlayerInfo.Rank) = (news.ExplorePoint, news.ExtraSuccessRate, news.Rank);
        PlayerInfo.RandomEventList = news.RandomEventList;
        foreach (NetCommonCoordinateInfo tile in news.FinishPositionList)
        {
            PlayerInfo.FinishPositionList.Add(tile);
            RefreshFinishPoint(tile.X, tile.Y);
        }
        OtherPlayerList = others;
        // All tiles that somebody holds: those that are missing are free again.
        if (MapInfo is { } floor) floor.EventList = map.EventList;
    }

    public void RetrieveRecordGridBattleLogReq(Callback? p_cb) => Fetch(GridRefreshEvent.Battle, p_cb, done =>
        Net.Send(new RetrieveRecordGridBattleLogReq { Offset = ListBattleLog.Count }, res => done(() => ListBattleLog.InsertRange(0, res.RecordGridLog))));

    public void RetrieveRecordGridAbilityLogReq(Callback? p_cb) => Fetch(GridRefreshEvent.Ability, p_cb, done =>
        Net.Send(new RetrieveRecordGridAbilityLogReq { Offset = ListAbilityLog.Count }, res => done(() => ListAbilityLog.InsertRange(0, res.RecordGridLog))));

    /// <summary>What comes new counts its moves already; what is held is counted down here.</summary>
    public void RetrieveRecordGridRandomLogReq(Callback? p_cb)
    {
        if (!RefreshFlag.HasFlag(GridRefreshEvent.Random)) CountDown();
        Fetch(GridRefreshEvent.Random, p_cb, done => Net.Send(new RetrieveRecordGridRandomLogReq { Offset = ListRandomLog.Count }, res =>
        {
            CountDown();
            done(() => ListRandomLog.InsertRange(0, res.RecordGridLog));
        }));
    }

    private void Fetch(GridRefreshEvent log, Callback? p_cb, Action<Action<Action>> ask)
    {
        if (!RefreshFlag.HasFlag(log)) p_cb.CheckTargetToInvoke();
        else ask(insert =>
        {
            RefreshFlag &= ~log;
            insert();
            p_cb.CheckTargetToInvoke();
        });
    }

    private void CountDown()
    {
        foreach (NetRecordGridRandomLogInfo surprise in ListRandomLog) surprise.Count = Math.Max(0, surprise.Count - PlayerMoveCount);
        PlayerMoveCount = 0;
    }
}
