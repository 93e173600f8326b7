namespace Varno.Game.Friends;

/// <summary>
/// Fetches the rankings one kind after the other: the best of the zone, then the best among friends, and beside them the places around the player.
/// A pass is shown only when it is complete.
/// </summary>
public sealed class RankingHelper : ManagedSingleton<RankingHelper>
{
    private const int LastPlace = 99, PassPace = 100, RestingPace = 1000, FriendsOnly = 0;
    private const RankType LAST_RANK_TYPE = RankType.TopPVETop;

    private readonly Dictionary<RankType, List<SocketRankingInfo>> dicRankingList = [], dicFriendRankingList = [], dicPersonalRankingList = [];
    private readonly Dictionary<RankType, SocketRankingTypeInfo> dicPlayerRank = [], dicPlayerFriendRank = [];
    private RankType CurrentRankType, CurrentPersonalRankType;
    private bool FriendFlag;

    /// <summary>A pass has brought new places.</summary>
    public event Action? Renewed;

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static int Zone => GameServerService.Instance.ServiceZoneID;

    public override void Initialize() => Listen();
    public override void Dispose() { }

    // The title scene forgets all handlers, so each pass begins with this.
    private void Listen()
    {
        SignalDispatcher.Instance.AddHandler(CC.RSTopRankGetList, OnCreateRSTopRankGetListCallback);
        SignalDispatcher.Instance.AddHandler(CC.RSTopRankMyNearGetList, OnCreateRSTopRankMyNearGetListCallback);
    }

    public void RetrieveRankingList()
    {
        Listen();
        CCSocketClient.Instance.SetSyncNetworkFrequency(PassPace);
        (FriendFlag, CurrentRankType) = (false, RankType.TopID);
        dicRankingList.Clear();
        dicPlayerRank.Clear();
        OnRetrieveRankingListLoop();
    }

    private void OnRetrieveRankingListLoop()
    {
        if (++CurrentRankType > LAST_RANK_TYPE) RetrieveFriendRankingList();
        else Send(FlatBufferCCHelper.CreateRQTopRankGetList(FriendFlag ? FriendsOnly : Zone, (int)CurrentRankType, 0, LastPlace));
    }

    private void RetrieveFriendRankingList()
    {
        if (!FriendFlag)
        {
            (FriendFlag, CurrentRankType) = (true, RankType.TopID);
            dicFriendRankingList.Clear();
            dicPlayerFriendRank.Clear();
            OnRetrieveRankingListLoop();
            return;
        }
        (Community.dicRankingList, Community.dicPlayerRank) = (new(dicRankingList), new(dicPlayerRank));
        (Community.dicFriendRankingList, Community.dicPlayerFriendRank) = (new(dicFriendRankingList), new(dicPlayerFriendRank));
        // The rush is over.
        CCSocketClient.Instance.SetSyncNetworkFrequency(RestingPace);
        Community.RankingUIFlag = true;
        Renewed?.Invoke();
    }

    private void OnCreateRSTopRankGetListCallback(object? res)
    {
        if (res is not RSTopRankGetList { Result: (int)Code.COMMUNITY_TOP_RANK_GET_LIST_SUCCESS } rs) return;
        var kind = (RankType)rs.RankType;
        (FriendFlag ? dicPlayerFriendRank : dicPlayerRank)[kind] = new() { m_Rank = rs.PlayerRank, m_Score = rs.PlayerScore };
        int count = Shortest(rs.PlayerIDLength, rs.ScoreListLength, rs.ValueListLength, rs.PlayerHUDLength);
        (FriendFlag ? dicFriendRankingList : dicRankingList)[kind] = Rows(count, 0, rs.PlayerID, rs.ScoreList, rs.ValueList, rs.PlayerHUD);
        OnRetrieveRankingListLoop();
    }

    public void RetrievePersonalRankingList()
    {
        Listen();
        dicPersonalRankingList.Clear();
        CurrentPersonalRankType = RankType.TopID;
        OnRetrievePersonalRankingListLoop();
    }

    private void OnRetrievePersonalRankingListLoop()
    {
        if (++CurrentPersonalRankType > LAST_RANK_TYPE) Community.dicPersonalRankingList = new(dicPersonalRankingList);
        else Send(FlatBufferCCHelper.CreateRQTopRankMyNearGetList(Zone, (int)CurrentPersonalRankType));
    }

    private void OnCreateRSTopRankMyNearGetListCallback(object? res)
    {
        if (res is not RSTopRankMyNearGetList { Result: (int)Code.COMMUNITY_TOP_RANK_GET_LIST_SUCCESS } rs) return;
        int count = Shortest(rs.PlayerIDLength, rs.ScoreListLength, rs.ValueListLength, rs.PlayerHUDLength);
        dicPersonalRankingList[(RankType)rs.RankType] = Rows(count, rs.Start, rs.PlayerID, rs.ScoreList, rs.ValueList, rs.PlayerHUD);
        OnRetrievePersonalRankingListLoop();
    }

    private static void Send(SendProtocol question) => CCSocketClient.Instance.SendProtocol(question);

    private static int Shortest(params ReadOnlySpan<int> lengths)
    {
        int least = int.MaxValue;
        foreach (int length in lengths) least = Math.Min(least, length);
        return least;
    }

    /// <summary>The rows of an answer. Players of whom no summary is known are left out; the others keep their places.</summary>
    private static List<SocketRankingInfo> Rows(int count, int start, Func<int, string> ids, Func<int, int> scores, Func<int, int> values, Func<int, string> huds)
    {
        var rows = new List<SocketRankingInfo>(count);
        for (int i = 0; i < count; i++)
        {
            SocketHelper.Instance.UpdateHUD(ids(i), huds(i));
            if (Community.dicHUD.TryGetValue(ids(i), out SocketPlayerHUD? hud))
                rows.Add(new() { m_Rank = start + i, m_PlayerId = ids(i), m_Score = scores(i), m_BestWeaponModelID = values(i), m_MainWeaponModelID = hud.m_MainWeaponID });
        }
        return rows;
    }
}
