using System.Globalization;
using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Rooms;

/// <summary>The room in which Menders gather for a shared stage.</summary>
public sealed class CoopRoomMainUI : RoomUI, ICoopRoomScreen
{
    private const float SwitchHeight = 68;

    [Bound] private SceneObject[] pages = [];
    [Bound] private CoopStageInfo stageInfo = null!;
    [Bound] private BonusInfoSub bonusSub = null!;
    [Bound] private SceneObject ChallengeModeParent = null!, chatBtn = null!;
    [Bound] private Toggle challenge = null!;

    private static VarnoBattleServerManager Battle => VarnoBattleServerManager.Instance;

    protected override bool IsDuel => false;
    protected override (NetCBData, CallbackObj)[] MoreHandlers => [(Match.OnNTPVEPrepareRoomStartCB, OnStart), (Match.OnNTChangeRoomSettingCB, OnRoomSetting)];

    public void Setup(STAGE_TABLE stage, bool isMaster, string roomId, NetSealBattleSettingInfo? own, Callback? refresh)
    {
        closeCB += refresh;
        if (isMaster) Battle.bCurrentCoopChallengeMode &= stage.n_SECRET != 0;
        Enter(stage, isMaster, roomId, own);
        chatBtn.IsOn = Save.Setting.Community && UI.Has(FriendScreens.Chat);
        StandBefore(stage.s_BG);
        // Only whoever opened the room knows what it asks for; guests are in already.
        _ = int.TryParse(Match.sCondition.TrimEnd(','), CultureInfo.InvariantCulture, out int fromLevel);
        stageInfo.Setup(stage, bonusSub, fromLevel);
        OnTab(0);
    }

    /// <summary>Only whoever has cleared the stage may make it harder: a room that somebody else takes over is as hard as any other. Whoever has played so last time goes on so.</summary>
    protected override void SetMaster(bool isMaster)
    {
        base.SetMaster(isMaster);
        bool mayChoose = !isMaster || Net.dicStage.ContainsKey(StageTable.n_ID), shows = StageTable.n_SECRET != 0 && mayChoose;
        // The list above gets the room of a switch that isn't there.
        if (shows != ChallengeModeParent.IsOn) stageInfo.SceneObject.Rect!.OffsetMin += new Vector2(0, shows ? SwitchHeight : -SwitchHeight);
        ChallengeModeParent.IsOn = shows;
        challenge.SetQuietly(Battle.bCurrentCoopChallengeMode);
        if (isMaster && Battle.bCurrentCoopChallengeMode) OnChallengeChange(mayChoose);
    }

    public void OnTab(int tab)
    {
        for (int i = 0; i < pages.Length; i++) pages[i].IsOn = i == tab;
        if (pages[^1].IsOn) invites.UpdateInviteInfo();
    }

    /// <summary>The rule of the challenge belongs to the whole room, so its owner decides.</summary>
    public void OnChallengeChange(bool bEnable)
    {
        if (IsRoomMaster)
        {
            Battle.bCurrentCoopChallengeMode = bEnable;
            Client.SendProtocol(FlatBufferCMHelper.CreateRQChangeRoomSetting((short)StageTable.n_TYPE, StageTable.n_ID, Match.bIsPublic, Match.sCondition, Match.sRoomName, bEnable));
            return;
        }
        challenge.SetQuietly(!bEnable);
        VarnoGameManager.Instance.ShowConfirmMsg("ROOM_OWNER_ONLY");
    }

    protected override void ShowReady(bool isReady)
    {
        base.ShowReady(isReady);
        challenge.Interactable = IsRoomMaster || !isReady;
    }

    private void OnRoomSetting(object? message)
    {
        if (message is not NTChangeRoomSetting setting) return;
        Battle.bCurrentCoopChallengeMode = setting.Ischallenge;
        challenge.SetQuietly(setting.Ischallenge);
    }

    protected override void SendStart()
    {
        SignalDispatcher.Instance.AddHandler(CM.RSPVEPrepareRoomStart, message =>
        {
            if (message is RSPVEPrepareRoomStart answer && Exists(this)) Started(answer.Result);
        }, isOnce: true);
        Client.SendProtocol(FlatBufferCMHelper.CreateRQPVEPrepareRoomStart());
    }

    private void OnStart(object? message)
    {
        if (message is not NTPVEPrepareRoomStart start || !Data.STAGE_TABLE_DICT.TryGetValue(start.Stageid, out STAGE_TABLE? stage)) return;
        Go();
        Battle.bCurrentCoopChallengeMode = start.Challenge;
        if (!Match.SingleMatch)
        {
            Battle.ReadyToGoPVE(start.Ip, start.Port, start.Roomid, start.Stagetype, start.Stageid);
            return;
        }
        // The match server has let the player in already; nobody else comes.
        StageHelper stages = StageHelper.Instance;
        (stages.nLastStageID, stages.nLastStageRuleID_Status, stages.nStageEndGoUI) = (stage.n_ID, Battle.RuleOf(stage), StageHelper.STAGE_END_GO.COOPSTAGESELECT);
        Match.MatchServerLogout();
        StageDoor.Enter(stage, stage.s_STAGE);
    }

    /// <summary>Whoever puts the game away would keep the others waiting.</summary>
    protected override void OnAppPaused(bool paused)
    {
        if (!paused || IsLeaving) return;
        Leave();
        VarnoGameManager.Instance.ShowConfirmMsg("ROOM_KICKED", OnClickCloseBtn);
    }

    public void OnClickChat() => UI.Open(FriendScreens.Chat, chat => chat.Setup(ChatChannel.TeamChannel));
}
