namespace Varno.Game.Friends;

/// <summary>What the client knows of other players. The helpers of friends, chat, rankings and guilds fill it, the screens read it.</summary>
public sealed partial class VarnoCommunityManager
{
    // By the player's id.
    public readonly Dictionary<string, SocketPlayerHUD> dicHUD = [];
    public readonly Dictionary<string, SocketFriendInfo> dicFriend = [];
    public readonly HashSet<string> FriendsFollowed = [];
    public readonly Dictionary<string, SocketBlackInfo> dicBlack = [];
    /// <summary>Whom the player asked to be a friend.</summary>
    public readonly HashSet<string> FriendsAsked = [];
    public readonly Dictionary<string, SocketFriendInviteReceiveInfo> dicFriendInviteReceive = [];
    /// <summary>Friends who got energy from the player today.</summary>
    public readonly HashSet<string> EnergyGiven = [];
    /// <summary>Friends whose energy waits for the player.</summary>
    public readonly HashSet<string> EnergyWaiting = [];
    public readonly Dictionary<string, SocketContactInfo> dicContact = [];
    /// <summary>From when on players can be asked into a room again, also into another one, in Unix time.</summary>
    public readonly Dictionary<string, long> InvitedUntil = [];
    /// <summary>Those who wrote something that the player hasn't read.</summary>
    public readonly Dictionary<string, bool> dicFriendChatIconFlag = [];
    public readonly Dictionary<ChatChannel, List<SocketChatLogInfo>> dicChatLog = [];

    public Dictionary<RankType, List<SocketRankingInfo>> dicRankingList = [], dicFriendRankingList = [], dicPersonalRankingList = [];
    public Dictionary<RankType, SocketRankingTypeInfo> dicPlayerRank = [], dicPlayerFriendRank = [];

    /// <summary>How many of today's gifts the player has taken.</summary>
    public int RewardUsedCount { get; set; }

    public Dictionary<int, SocketGuildInfo> SocketGuildInfoCache { get; set; } = [];
    public Dictionary<string, SocketGuildMemberInfo> SocketGuildMemberInfoCache { get; set; } = [];

    /// <summary>Lines of somebody who is blocked are hidden, and wait unread until he no longer is. So do all while the player wants no chat.</summary>
    public bool OnGetFriendChatIconFlag(string pid) => Save.Setting.Community && dicFriendChatIconFlag.GetValueOrDefault(pid) && !dicBlack.ContainsKey(pid);

    public void RefreshSocketGuildInfoCache(List<SocketGuildInfo>? list) => SocketGuildInfoCache = ByKey(list, guild => guild.GuildId);
    public void RefreshSocketGuildMemberInfoCache(List<SocketGuildMemberInfo>? list) => SocketGuildMemberInfoCache = ByKey(list, member => member.PlayerId);

    // Of two with the same key the later one is newer.
    private static Dictionary<TKey, T> ByKey<TKey, T>(List<T>? list, Func<T, TKey> key) where TKey : notnull
    {
        var map = new Dictionary<TKey, T>();
        foreach (T entry in list ?? []) map[key(entry)] = entry;
        return map;
    }
}
