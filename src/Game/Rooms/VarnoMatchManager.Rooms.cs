using Varno.Game.Friends;
using Varno.Game.Stages;
using Varno.Game.Weapons;

namespace Varno.Game.Rooms;

/// <summary>Opens, finds and joins rooms, and takes a match that was found into its battle.</summary>
public sealed partial class VarnoMatchManager
{
    private const short Duel = 2;

    /// <summary>The co-op room as the player has opened it; nothing in a room of somebody else.</summary>
    public bool bIsPublic { get; private set; }
    public string sCondition { get; private set; } = "";
    public string sRoomName { get; private set; } = "";

    private static NetPlayerInfo Me => Net.playerInfo.netPlayerInfo ?? new();

    /// <summary>Goes by the match server that the server list names.</summary>
    public void UseListedServer()
    {
        if (ServerConfig.Instance.ServerSetting?.Match is { } server) (Host, Port) = (server.Host, server.Port);
    }

    private static void Ask(CM answer, Action<object?> handler, SendProtocol request)
    {
        SignalDispatcher.Instance.AddHandler(answer, handler, isOnce: true);
        Client.SendProtocol(request);
    }

    /// <summary>Whether the player may enter, or else hears why not.</summary>
    public static bool MayEnter(STAGE_TABLE? stage)
    {
        if (StageHelper.Instance.IsStageConditionOK(stage, out StageHelper.StageJoinCondition why, 1)) return !CardAlbum.IsOverfull();
        if (stage is not null) StageHelper.Instance.DisplayConditionInfo(stage, why, null);
        return false;
    }

    /// <summary>False when nothing was asked for, and no answer will come.</summary>
    public bool CreateCoopRoom(STAGE_TABLE p_stageData, bool p_isPublic, string p_condition, string p_roomName, short p_capacity, Action<object?> handler)
    {
        if (SelfSealedBattleSetting.Length == 0)
        {
            VarnoGameManager.ShowTipDialog(Texts.GetStr("TIP_WAITFORMATCH"), SystemSE.WINDOW_OPEN3, SystemSE.WINDOW_CLOSE);
            return false;
        }
        SelectStageData = p_stageData;
        if (!MayEnter(p_stageData)) return false;
        Capacity = p_capacity;
        Ask(CM.RSCreatePVEPrepareRoom, handler, FlatBufferCMHelper.CreateRQCreatePVEPrepareRoom(
            (short)p_stageData.n_TYPE, p_stageData.n_ID, Me.Nickname, p_isPublic, p_condition, p_roomName, p_capacity, SelfSealedBattleSetting));
        (bIsPublic, sCondition, sRoomName) = (p_isPublic, p_condition, p_roomName);
        return true;
    }

    /// <summary>Leads into the co-op room that was opened, or tells why there is none.</summary>
    public void OnCreateRoomMainUI(object? res, STAGE_TABLE stageTable, Callback? roomRefreshCB)
    {
        if (res is not RSCreatePVEPrepareRoom answer) return;
        if (answer.Result != (int)Code.MATCH_CREATEROOM_SUCCESS)
        {
            VarnoGameManager.Instance.ShowErrorMsg(answer.Result, false);
            roomRefreshCB.CheckTargetToInvoke();
        }
        else if (PlayerHelper.Instance.ParserUnsealedBattleSetting(answer.Unsealedbattlesetting, out NetSealBattleSettingInfo? setting))
        {
            (Host, Port) = (answer.Ip, answer.Port);
            UI.Open(RoomScreens.CoopRoom, room => room.Setup(stageTable, true, answer.Roomid, setting, roomRefreshCB));
        }
        else VarnoGameManager.Instance.ShowErrorMsg((int)Code.MATCH_CREATEROOM_FAIL, false);
    }

    public void CreatePVPPrepareRoom(PVPMatchType matchType, int stageId, int tier, bool isPublic, string roomName, bool bIsContinue, Action<object?> handler)
    {
        Capacity = Data.STAGE_TABLE_DICT.TryGetValue(stageId, out STAGE_TABLE? stage) && StageEntry.TeamSize(stage) is > 1 and var size ? (short)size : Duel;
        Ask(CM.RSCreatePVPPrepareRoom, handler, FlatBufferCMHelper.CreateRQCreatePVPPrepareRoom(tier, (int)matchType, stageId, SelfSealedBattleSetting, isPublic, roomName, bIsContinue));
    }

    /// <summary>Looks for the room in which a player waits for his last opponent.</summary>
    public void PVPContinueRoomFind(string playerid, Action<object?> handler) => Ask(CM.RSPVPContinueRoomFind, handler, FlatBufferCMHelper.CreateRQPVPContinueRoomFind(playerid));

    // What the lists hold hears whoever shows them. Without a link nothing is asked.

    public void SearchCoopRoomList(STAGE_TABLE p_stageData)
    {
        if (connectingState != ConnectingState.Connected) return;
        SelectStageData = p_stageData;
        Client.SendProtocol(FlatBufferCMHelper.CreateRQPVEPrepareRoomList((short)p_stageData.n_TYPE, p_stageData.n_ID));
    }

    public void SearchCoopRoomListV2(IEnumerable<short> listType, IEnumerable<int> listStageID)
    {
        if (connectingState == ConnectingState.Connected) Client.SendProtocol(FlatBufferCMHelper.CreateRQPVEPrepareRoomListV2([.. listType], [.. listStageID]));
    }

    public void SearchFriendPVPRoomList(STAGE_TABLE p_stageData, int pvpTier, PVPMatchType pvpType)
    {
        if (connectingState != ConnectingState.Connected) return;
        SelectStageData = p_stageData;
        Client.SendProtocol(FlatBufferCMHelper.CreateRQPVPPrepareRoomList(pvpTier, (int)pvpType, StageID));
    }

    /// <summary>Only rooms in which one of these players is.</summary>
    public void SearchFriendPVPTargetRoomList(STAGE_TABLE p_stageData, int pvpTier, PVPMatchType pvpType, IEnumerable<string> targetIDList)
    {
        if (connectingState != ConnectingState.Connected) return;
        SelectStageData = p_stageData;
        Client.SendProtocol(FlatBufferCMHelper.CreateRQPVPPrepareTargetRoomList(pvpTier, (int)pvpType, StageID, [.. targetIDList]));
    }

    /// <summary>Asks to be let into a room, on its own server. False when the player may not enter the stage.</summary>
    public bool JoinRoom(string host, int port, string roomId, short capacity)
    {
        if (!MayEnter(SelectStageData)) return false;
        (Capacity, bIsPublic, sCondition, sRoomName) = (capacity, false, "", "");
        if ((host, port) != (Host, Port))
        {
            MatchServerLogout();
            (Host, Port) = (host, port);
        }
        if (Disconnect) MatchServerLogin(Join, autoSealBattleSetting: true);
        else Join();
        return true;

        void Join() => Client.SendProtocol(FlatBufferCMHelper.CreateRQJoinPrepareRoom(roomId, SelfSealedBattleSetting));
    }

    /// <summary>Notes what is to be played in a yard, and how many meet there. False when its stage doesn't say it.</summary>
    public bool Choose(STAGE_TABLE yard)
    {
        (PvpMatchType, PvpGameType) = (PVPMatchType.None, PVPGameType.None);
        if (yard.s_PATH.Split(',') is not [var type, var game, ..] || !Enum.TryParse(type, out PVPMatchType matchType) || !Enum.TryParse(game, out PVPGameType gameType)) return false;
        (StageID, PvpMatchType, PvpGameType) = (yard.n_ID, matchType, gameType);
        return true;
    }

    /// <summary>Looks for somebody to fight.</summary>
    public void PVPRandomMatching()
    {
        UI.Open(RoomScreens.Match);
        Screens.CloseLoadingUI(null);
    }

    private void OnNTPVPPersonnelMatched(object? res)
    {
        if (res is not NTPVPPersonnelMatched match) return;
        int tier = PvpGameType == PVPGameType.OneVSOneSeason ? PlayerHelper.Instance.GetSeasonTier() : 0;
        VarnoBattleServerManager.Instance.ReadyToGoPVP(tier, PvpMatchType, match.Ip, match.Port, match.Roomid, _ =>
        {
            if (UI.Find(RoomScreens.Match) is not IMatchScreen page) return;
            page.matchSuccess = false;
            page.OnClickCloseBtn();
        });
        if (UI.Find(RoomScreens.Match) is not IMatchScreen open) return;
        open.matchSuccess = true;
        open.RemoveHandler();
    }

    /// <summary>What the player would bring into a battle now.</summary>
    public static NetSealBattleSettingInfo GetSelfNetSealBattleSettingInfo() =>
        Net.GetNetSealBattleSettingInfo([Me.StandbyChara], VarnoPlayerLocalData.Instance.GetControllerSetting(), Me.MainWeaponID, Me.SubWeaponID, false);
}
