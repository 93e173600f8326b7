using Varno.Game.Friends;
using Varno.Game.Stages;

namespace Varno.Game.Rooms;

/// <summary>The way from a gathering on the match server into the battle's room, and from there into the stage.</summary>
public sealed partial class VarnoBattleServerManager
{
    /// <summary>All who were to come are in; from now on somebody only comes back.</summary>
    private bool _isGathered;
    /// <summary>The way back into this battle, and whether the game server has let the player in.</summary>
    private ReturnGameData _way = new();
    private bool _hasBegun;

    private static string Me => GameServerService.Instance.PlayerIdentify;
    private static StageHelper Stages => StageHelper.Instance;

    /// <summary>Enters a room whose members play a stage together.</summary>
    public void ReadyToGoPVE(string ip, int port, string roomId, short stageType, int stageid) => BattleServerLogin(ip, port, () =>
    {
        string setting = VarnoMatchManager.Instance.SelfSealedBattleSetting;
        var way = new ReturnGameData { bIsPvE = true, sIP = ip, nPort = port, sRoomID = roomId, nStageType = stageType, nStageID = stageid };
        Enter(way, CB.RSCreateJoinPVELockedRoom, FlatBufferCBHelper.CreateRQCreateJoinPVELockedRoom(stageType, stageid, roomId, setting), _ => { });
    });

    /// <summary>Enters a room whose members fight each other. A refusal calls <paramref name="failcb"/> with its code.</summary>
    public void ReadyToGoPVP(int pvptier, PVPMatchType pvptype, string ip, int port, string roomId, Action<int>? failcb) => BattleServerLogin(ip, port, () =>
    {
        VarnoMatchManager match = VarnoMatchManager.Instance;
        var way = new ReturnGameData { bIsPvP = true, sIP = ip, nPort = port, sRoomID = roomId, nPvPtier = pvptier, ePvPType = pvptype, nStageID = match.StageID };
        Prefs.Set(GameTypeKey, (int)match.PvpGameType);
        Prefs.Set(MatchTypeKey, (int)match.LastRqPvpMatchType);
        Enter(way, CB.RSCreateJoinPVPLockedRoom, FlatBufferCBHelper.CreateRQCreateJoinPVPLockedRoom(pvptier, (int)pvptype, roomId, match.SelfSealedBattleSetting), code => failcb?.Invoke(code));
    });

    private void Enter(ReturnGameData way, CB answered, SendProtocol request, Action<int> refused)
    {
        AddHandler();
        (bWaitConnect, _isGathered, Kept) = (false, false, (0, ""));
        SignalDispatcher.Instance.AddHandler(answered, message =>
        {
            if (message is RSCreateJoinPVELockedRoom coop) Entered(coop.Result, refused);
            else if (message is RSCreateJoinPVPLockedRoom duel) Entered(duel.Result, refused);
        }, isOnce: true);
        goStageData = new(way.bIsPvP ? BattleType.PVP : BattleType.PVE, way.nStageID, way.sRoomID);
        Stages.nLastStageID = way.nStageID;
        (way.SelfSealedBattleSetting, way.dSaveTime, way.bCMode, way.bHasBegun, way.sMatch) = (VarnoMatchManager.Instance.SelfSealedBattleSetting, UnixNow, bCurrentCoopChallengeMode, _hasBegun, ListedMatch);
        KeepWayBack(JsonHelper.Serialize(_way = way));
        strRoomID = way.sRoomID;
        Client.SendProtocol(request);
    }

    private void Entered(int code, Action<int> refused)
    {
        if (code == (int)Code.BATTLE_LOCKEDROOM_SUCCESS)
        {
            VarnoMatchManager.Instance.MatchServerLogout();
            return;
        }
        if (bIsReConnect)
        {
            GiveUp();
            return;
        }
        if ((Code)code == Code.BATTLE_LOCKEDROOM_CLOSING) VarnoGameManager.Instance.ShowConfirmMsg("BATTLEROOM_CLOSING");
        else if ((Code)code == Code.BATTLE_LOCKEDROOM_ALREADY_REMOVED) VarnoGameManager.Instance.ShowConfirmMsg("BATTLEROOM_REMOVED");
        else VarnoGameManager.Instance.ShowErrorMsg(code, false);
        // The one who is told still has to know what this was.
        refused(code);
        LeaveForGood();
    }

    /// <summary>Nobody is led back into a battle that he has left.</summary>
    public void LeaveForGood()
    {
        KeepWayBack("");
        BattleServerLogout();
    }

    /// <summary>All are in, or somebody has come back.</summary>
    private void OnNTEveryoneJoinedLockedRoom(object? message)
    {
        if (message is not NTEveryoneJoinedLockedRoom notice || goStageData is not { } battle) return;
        StepLimit = ServerStatusHelper.Instance.IsLockStepOn() ? notice.LockStepTimeFrame / 1000f : 0;
        if (_isGathered || VarnoSceneManager.Instance.IsBattleScene)
        {
            bool isBack = !_isGathered;
            Gathered();
            LastCheckReturnCB = null;
            AddMemberInfo(notice, true);
            foreach (Raw_MemberInfo away in ListMemberInfo.FindAll(m => !Names(notice, m.PlayerId))) SetPlayerInGame(away.PlayerId, false);
            SetHost(notice.Ownerid ?? "");
            if (isBack && bIsReConnect && IBattle.Current.IsReady) IBattle.Current.Rejoin();
            return;
        }
        bool isPvp = battle.battleType == BattleType.PVP;
        // Nobody fights alone.
        if (!Data.STAGE_TABLE_DICT.TryGetValue(battle.stageId, out STAGE_TABLE? stage) || isPvp && notice.PlayeridLength < 2)
        {
            if (bIsReConnect) GiveUp();
            else LeaveForGood();
            return;
        }
        bool isSeason = isPvp && StageEntry.IsSeason(stage);
        Gathered();
        Stages.nLastStageRuleID_Status = RuleOf(stage);
        ListMemberInfo.Clear();
        AddMemberInfo(notice, false);
        VarnoCommunityManager.Instance.OnSetPlayerContact(notice);
        StageRun.Current = new() { StageKey = stage.s_STAGE, Difficulty = stage.n_DIFFICULTY, IsCoop = !isPvp, IsPvp = isPvp };
        SetHost(notice.Ownerid ?? "");
        if (_hasBegun) GoIn();
        else if (isSeason) BeginSeasonBattle(GoIn);
        // Whoever isn't let in makes room for the others.
        else Net.StageStartReq(stage.n_ID, stage.s_STAGE, Stages.GetStageCrc(stage.n_ID), _ => GoIn(), completed: isLetIn =>
        {
            if (!isLetIn) TurnedAway();
        });
    }

    private void Gathered() => (_isGathered, bWaitConnect, nCheckReturnTimes) = (true, false, 0);

    private static bool Names(NTEveryoneJoinedLockedRoom notice, string player)
    {
        for (int i = 0; i < notice.PlayeridLength; i++)
            if (notice.Playerid(i) == player) return true;
        return false;
    }

    private void GoIn()
    {
        (_way.bHasBegun, _hasBegun, LastCheckReturnCB) = (true, true, null);
        KeepWayBack(JsonHelper.Serialize(_way));
        // Also for whoever has started his game anew.
        if (_way.bIsPvE) Stages.nStageEndGoUI = StageHelper.STAGE_END_GO.COOPSTAGESELECT;
        StageDoor.GoIn(_way.nStageID);
    }

    /// <summary>Adds those who are new, and takes those back in who were away.</summary>
    private void AddMemberInfo(NTEveryoneJoinedLockedRoom notice, bool tells)
    {
        List<string> late = [];
        for (int i = 0; i < notice.PlayeridLength; i++)
        {
            string id = notice.Playerid(i), name = PlayerHelper.Instance.NameOf(notice.NickName(i));
            if (Member(id) is { } known)
            {
                if (known.bInGame) continue;
                (known.bInGame, known.bLoadEnd, known.fLastCheckConnectTime) = (true, true, 0);
                // Whoever is back himself only reads who isn't there.
                if (id == Me || !bIsReConnect) ReportWay("CORP_JOIN_ROOM", name);
            }
            else if (PlayerHelper.Instance.ParserUnsealedBattleSetting(notice.Unsealedbattlesetting(i), out NetSealBattleSettingInfo? setting))
            {
                ListMemberInfo.Add(new(id, name, notice.Realm(i), setting));
                if (!tells) continue;
                ReportWay("CORP_JOIN_ROOM", name);
                late.Add(id);
            }
            else Log.Error($"what {name} brings into the battle can't be read");
        }
        // Whoever comes back first still stands in his own team's place.
        if (IsPvp) ListMemberInfo.Sort((a, b) => a.Team.CompareTo(b.Team));
        late.ForEach(IBattle.Current.Welcome);
    }

    /// <summary>Everybody reads who comes and who drops out. When the battle is over all go, and each reads his own result.</summary>
    private static void ReportWay(string key, string who)
    {
        if (!IBattle.Current.IsOver) Report(key, who);
    }

    /// <summary>One line for everybody to read during the battle.</summary>
    public static void Report(string key, string who, string whom = "")
    {
        if (UI.Has(RoomScreens.Report)) UI.FindOrOpen(RoomScreens.Report, report => report.SetMsg(who, whom, key));
    }

    /// <summary>The colours of the teams.</summary>
    private static readonly string[] TeamColours = ["12C2FFFF", "FF3B3CFF"];

    /// <summary>Everybody reads who has beaten whom, each in the colour of his team.</summary>
    public void ShowPvpReport(string killer, string killed, string id)
    {
        // Whoever falls by himself has been beaten by nobody. A friend may have the same name as a rival.
        if (IsPvp && killer.Length > 0) Report("PVP_KILL_REPORT_MSG", Coloured(killer, ListMemberInfo.Find(m => m.Nickname == killer && m.Team != Member(id)?.Team)), Coloured(killed, Member(id)));
    }

    /// <summary>And who has taken the flag.</summary>
    public void ShowFlagReport(string id) => Report("PVP_FLAG_REPORT_MSG", Coloured(GetPlayerName(id), Member(id)));

    private string Coloured(string name, Raw_MemberInfo? member) => member is { Team: 0 or 1 } ? $"<color=#{TeamColours[SideOf(member.Team + 1) - 1]}>{name}</color>" : name;
}
