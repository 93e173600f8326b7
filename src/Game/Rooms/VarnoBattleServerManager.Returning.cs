
namespace Varno.Game.Rooms;

/// <summary>The way back into a battle that goes on without the player: after a lost link, or after the game was started again.</summary>
public sealed partial class VarnoBattleServerManager
{
    /// <summary>Where that battle is, as it is kept.</summary>
    public sealed class ReturnGameData
    {
        public bool bIsPvP, bIsPvE;
        public string sIP = "";
        public int nPort;
        public string sRoomID = "";
        public short nStageType;
        public int nPvPtier;
        public PVPMatchType ePvPType;
        public int nStageID;
        public string SelfSealedBattleSetting = "";
        /// <summary>In seconds since 1970.</summary>
        public double dSaveTime;
        public bool bCMode;
        /// <summary>The game server has let the player in.</summary>
        public bool bHasBegun;
        /// <summary>The match server that has led there. The servers of a game begin together: if it is at another place now, so is the battle server, and the battle has ended with the old one.</summary>
        public string sMatch = "";
    }

    /// <summary>Seconds for which the way back stays open once nobody keeps it so any more, and between two moments in which the battle does.</summary>
    private const double ReturnLastNetGameTimeOut = 600, BetweenRenewals = 60;
    private const int MostTries = 5;
    /// <summary>Seconds. A server that takes a line and drops it at once would use up all tries in a moment.</summary>
    private const float BetweenTries = 2;
    private const string GameTypeKey = "PvpGameType", MatchTypeKey = "PvpMatchType", SeasonTeamKey = "SeasonCharaterList";

    private Callback? LastCheckReturnCB;
    private int nCheckReturnTimes;

    private static string ListedMatch => ServerConfig.Instance.ServerSetting?.Match is { } server ? $"{server.Host}:{server.Port}" : "";
    private static double UnixNow => (WallClock.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    private static void KeepWayBack(string way)
    {
        Save.RecoveryNetGameData = way;
        VarnoPlayerLocalData.Instance.Save();
    }

    /// <summary>The battle still runs.</summary>
    public void KeepWayOpen()
    {
        if (Save.RecoveryNetGameData.Length == 0 || Math.Abs(UnixNow - _way.dSaveTime) < BetweenRenewals) return;
        _way.dSaveTime = UnixNow;
        KeepWayBack(JsonHelper.Serialize(_way));
    }

    /// <summary>The server has heard how the battle ended: nobody is led back into it.</summary>
    public void ForgetWayBack() => KeepWayBack("");

    /// <summary>Takes the player back into a battle that still runs. Without one, or when the way is closed, it calls back.</summary>
    public void CheckReturnLastNetGame(Callback? callback)
    {
        VarnoMatchManager match = VarnoMatchManager.Instance;
        string kept = VarnoGameManager.Instance.IsLogin ? Save.RecoveryNetGameData : "";
        if (kept.Length == 0)
        {
            callback.CheckTargetToInvoke();
            return;
        }
        if (bWaitConnect) return;
        (match.PvpGameType, match.LastRqPvpMatchType) = ((PVPGameType)Prefs.GetInt(GameTypeKey), (PVPMatchType)Prefs.GetInt(MatchTypeKey));
        (LastCheckReturnCB, nCheckReturnTimes) = (callback, nCheckReturnTimes + 1);
        if (!VarnoSceneManager.Instance.IsBattleScene)
        {
            OnInitSeasonCharacterMaxHPList();
            SeasonCharacterList.Clear();
            if (JsonHelper.TryDeserialize(Prefs.GetString(SeasonTeamKey), out List<int>? team)) SeasonCharacterList.AddRange(team);
        }
        if (!JsonHelper.TryDeserialize(kept, out ReturnGameData? way) || way.sIP.Length == 0 || way.sRoomID.Length == 0 || UnixNow - way.dSaveTime > ReturnLastNetGameTimeOut
            || way.sMatch != ListedMatch || !Data.STAGE_TABLE_DICT.TryGetValue(way.nStageID, out STAGE_TABLE? stage))
        {
            GiveUp();
            return;
        }
        match.StageID = way.nStageID;
        match.SelfSealedBattleSetting = way.SelfSealedBattleSetting;
        bCurrentCoopChallengeMode = way.bCMode;
        (bIsReConnect, bWaitConnect, _hasBegun) = (true, true, way.bHasBegun);
        if (way.bIsPvE)
        {
            ReadyToGoPVE(way.sIP, way.nPort, way.sRoomID, way.nStageType, way.nStageID);
            return;
        }
        match.PvpMatchType = way.ePvPType;
        if (StageEntry.IsSeason(stage)) FindSeasonRank(GoOn);
        else GoOn(true);

        void GoOn(bool isOpen)
        {
            if (isOpen) ReadyToGoPVP(way.nPvPtier, way.ePvPType, way.sIP, way.nPort, way.sRoomID, null);
            else GiveUp();
        }
    }

    /// <summary>There is no way back, or the player doesn't want it: whoever waits for him goes on without that battle.</summary>
    private void GiveUp()
    {
        LastCheckReturnCB ??= StageUpdateOpenPauseCommonOut;
        TurnedAway();
    }

    /// <summary>He leaves the room, and whoever waits for his way back hears of it.</summary>
    private void TurnedAway()
    {
        Callback? waits = LastCheckReturnCB;
        LeaveForGood();
        waits.CheckTargetToInvoke();
    }

    /// <summary>The link is lost. The player tries to come back, a few times at most; meanwhile the others go on without him.</summary>
    public void CheckWhenDisconnect()
    {
        if (LastCheckReturnCB is null) (nCheckReturnTimes, LastCheckReturnCB) = (0, StageUpdateOpenPauseCommonOut);
        else if (nCheckReturnTimes > MostTries)
        {
            GiveUp();
            return;
        }
        if (nCheckReturnTimes == 0) TryAgain();
        else
        {
            int session = _session;
            Tweens.Call(this, BetweenTries, () =>
            {
                if (session == _session) TryAgain();
            }).IgnoreTimeScale();
        }
        if (Member(Me) is not { } own) return;
        VarnoMatchManager.Instance.ListMemberInfo.Remove(own);
        own.bInGame = false;
        if (sHostPlayerID == Me) PassHostOn();

        void TryAgain()
        {
            bWaitConnect = false;
            CheckReturnLastNetGame(LastCheckReturnCB);
        }
    }
}
