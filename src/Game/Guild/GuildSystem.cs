using System.Diagnostics.CodeAnalysis;

namespace Varno.Game.Guild;

/// <summary>
/// The player's guild as the servers last told of it. Screens read it here, ask the servers through it, and hear here what has come of it.
/// </summary>
public sealed partial class GuildSystem : Singleton<GuildSystem>
{
    public const int GUILD_ID_UNDEFINED = 0, GUILD_PRIVILEGE_UNDEFINED = -1;

    private NetGuildInfo? _guildInfo;
    private List<NetMemberInfo> _members = [];
    private List<NetGuildJoinMessageInfo> _invitingGuilds = [];

    public GuildSystem() => ListenToCommunity();

    /// <summary>Only while the player is in the guild's house.</summary>
    public GuildMainSceneController? MainSceneController { get; set; }

    /// <summary>0 without a guild.</summary>
    public int GuildId { get; private set; }
    public bool HasGuild => GuildId > 0;

    // What the red marks tell: a guild has invited the player, players have applied whom the player may take in, the donation box holds something for the player.
    public bool HasInviteGuild { get; private set; }
    /// <summary>When the game has last asked for that, in seconds of the clock.</summary>
    public long StateAsked { get; private set; }
    public bool HasApplyPlayer => ApplyPlayerListCache.Count > 0 && HasPower(GuildHeaderPower.Apply);
    public bool HasZuquakReward { get; private set; }

    // Whoever has done it: something about the guild has changed, it has a higher rank, the list of members is another one.
    public readonly News<Action> OnGuildChangedEvent = new(), OnGuildRisenEvent = new(), OnMembersChangedEvent = new();

    /// <summary>The guild's rank up to which the player has seen its rise.</summary>
    public int GuildRankRead { get; private set; }

    /// <summary>What the guild's rank allows.</summary>
    public GuildSetting? GuildSetting { get; private set; }
    /// <summary>The player among the members.</summary>
    public NetMemberInfo? SelfMemberInfo { get; private set; }

    /// <summary>None until it has come, and without a guild.</summary>
    public NetGuildInfo? GuildInfoCache
    {
        get => _guildInfo;
        private set
        {
            bool isFirst = _guildInfo is null, hasRisen = _guildInfo is { } before && before.GuildID == value?.GuildID && before.Rank < value.Rank;
            _guildInfo = value;
            EnterGuild(value?.GuildID ?? GUILD_ID_UNDEFINED);
            if (value is not null && isFirst) ReqCheckReplaceLeader();
            TellOfGuild(hasRisen);
        }
    }

    /// <summary>Those with a post come first, then the stronger ones, then those who are there.</summary>
    public List<NetMemberInfo> MemberInfoListCache
    {
        get => _members;
        private set
        {
            _members = [.. value.Order(MemberInfoComparer.Instance)];
            SelfMemberInfo = _members.Find(m => m.MemberId == Self);
            if (_members.Count > 0 && Self.Length > 0 && SelfMemberInfo is null) Log.Error("Failed to get NetMemberInfo of Self");
            OnMembersChangedEvent.Tell?.Invoke();
        }
    }

    /// <summary>Guilds that have invited the player.</summary>
    public List<NetGuildJoinMessageInfo> InviteGuildListCache
    {
        get => _invitingGuilds;
        private set => HasInviteGuild = (_invitingGuilds = value).Count > 0;
    }

    /// <summary>Guilds that the player wants to join.</summary>
    public List<NetGuildJoinMessageInfo> ApplyGuildListCache { get; private set; } = [];
    /// <summary>The newest line comes first.</summary>
    public List<NetGuildLog> LogListCache { get; private set; } = [];

    /// <summary>Players who want to join.</summary>
    public List<NetPlayerJoinMessageInfo> ApplyPlayerListCache { get; private set; } = [];

    /// <summary>Players whom the guild has invited.</summary>
    public List<NetPlayerJoinMessageInfo> InvitePlayerListCache { get; private set; } = [];

    /// <summary>How many guilds the last search has found, and those of them that have come so far.</summary>
    public int SearchGuildListCount { get; set; }
    public List<NetGuildInfo> SearchGuildListCache { get; } = [];

    /// <summary>By player: below 30 a <see cref="UserStatus"/>, else the Unix time at which the player left.</summary>
    public Dictionary<string, int> PlayerBusyStatusCache { get; } = [];

    /// <summary>The lessons in the guild's house.</summary>
    public List<GuildTutorialInfo> TutorialInfoList =>
        [.. Data.TUTORIAL_TABLE_DICT.Values.Where(row => row.s_TRIGGER_KEY.StartsWith("Guild_", StringComparison.Ordinal)).OrderBy(row => row.n_ID).Select(row => new GuildTutorialInfo(row))];

    /// <summary>A new guild has a rank, a siege and a chimney of its own.</summary>
    private void EnterGuild(int id)
    {
        bool isNew = id > 0 && id != GuildId;
        GuildId = id;
        if (!isNew) return;
        KeepGuild(id);
        // Whoever has joined one is on no other guild's list any more.
        InviteGuildListCache = [];
        ReqGetGuildRankRead();
        // The login asks for it by itself, once there are tables.
        if (VarnoGameManager.Instance.IsLogin) CrusadeSystem.Instance.RetrieveCrusadeInfo();
        PowerTowerSystem.Instance.ReqGetPowerPillarInfo();
    }

    /// <summary>Whoever has lost his guild when he comes back hears of it at home.</summary>
    public static void KeepGuild(int id)
    {
        if (Save.GuildID == id) return;
        Save.GuildID = id;
        VarnoPlayerLocalData.Instance.Save();
    }

    /// <summary>The player is in no guild any more. Invitations that have come meanwhile stay.</summary>
    public void ClearCacheData()
    {
        HasZuquakReward = false;
        GuildInfoCache = null;
        GuildSetting = null;
        MemberInfoListCache = [];
        InvitePlayerListCache = [];
        ApplyGuildListCache = [];
        ApplyPlayerListCache = [];
        LogListCache = [];
    }

    /// <summary>Forgets the account that was logged in.</summary>
    public void Reset()
    {
        ClearCacheData();
        InviteGuildListCache = [];
        SearchGuildListCache.Clear();
        PlayerBusyStatusCache.Clear();
        SearchGuildListCount = GuildRankRead = 0;
    }

    public void ReplaceMemberInfo(List<NetMemberInfo> changed)
    {
        Dictionary<string, NetMemberInfo> news = changed.ToDictionary(m => m.MemberId);
        MemberInfoListCache = [.. _members.Select(m => news.GetValueOrDefault(m.MemberId, m))];
    }

    public bool TryGetMemberInfo(string id, [NotNullWhen(true)] out NetMemberInfo? member) => (member = _members.Find(m => m.MemberId == id)) is not null;

    /// <summary>The letter of a rank; nothing for a rank that doesn't exist.</summary>
    public static string GetGuildRankString(int rank) =>
        rank is >= 1 and <= 7 ? Texts.GetStr("GUILD_CLASS_" + (rank == 7 ? "SS" : "EDCBAS"[rank - 1])) : "";

    /// <summary>What the player may do in the guild.</summary>
    public void CheckGuildPrivilege(out bool isLeader, out bool isHeader, out GuildHeaderPower headerPower)
    {
        var post = (GuildPrivilege)(HasGuild ? SelfMemberInfo?.Privilege ?? (int)GuildPrivilege.GuildMember : (int)GuildPrivilege.GuildMember);
        (isLeader, isHeader) = (post == GuildPrivilege.GuildLeader, post < GuildPrivilege.GuildMember);
        headerPower = HasGuild ? (GuildHeaderPower)(GuildInfoCache?.HeaderPower ?? 0) : GuildHeaderPower.None;
    }

    /// <summary>Whether the player may do something for which officers need the leader's word.</summary>
    public bool HasPower(GuildHeaderPower power)
    {
        CheckGuildPrivilege(out bool isLeader, out bool isHeader, out GuildHeaderPower granted);
        return isLeader || isHeader && granted.HasFlag(power);
    }

    /// <summary>Takes over what has been put into the guild, or built from it.</summary>
    internal void Take(int money, int? score = null, int? chimney = null, int? rank = null, int? box = null)
    {
        if (_guildInfo is not { } guild) return;
        bool hasRisen = rank > guild.Rank;
        (guild.Money, guild.Score, guild.PowerTower, guild.Rank, guild.ZuquakMoney) = (money, score ?? guild.Score, chimney ?? guild.PowerTower, rank ?? guild.Rank, box ?? guild.ZuquakMoney);
        TellOfGuild(hasRisen);
    }

    private void TellOfGuild(bool hasRisen)
    {
        RefreshGuildSetting();
        OnGuildChangedEvent.Tell?.Invoke();
        if (hasRisen) OnGuildRisenEvent.Tell?.Invoke();
    }

    /// <summary>Brings the settings up to the guild's rank.</summary>
    public void RefreshGuildSetting()
    {
        if (!HasGuild || GuildInfoCache is not { Rank: var rank } || GuildSetting?.GuildRank == rank) return;
        if (GuildSetting.TryGetSettingByGuildRank(rank, out GuildSetting? setting, true)) GuildSetting = setting;
        else Log.Error($"Failed to get {nameof(GuildSetting)} of Rank {rank}");
    }

    private void Hint(bool isPushed = false) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_GUILD_HINT, isPushed);

    /// <summary>The order in which members are listed.</summary>
    public sealed class MemberInfoComparer : IComparer<NetMemberInfo>
    {
        public static readonly MemberInfoComparer Instance = new();

        public int Compare(NetMemberInfo? a, NetMemberInfo? b) => Key(a!).CompareTo(Key(b!));

        /// <summary>Who isn't known comes last, and so does, of equal ones, who hasn't been seen.</summary>
        private static (int, int, int) Key(NetMemberInfo member)
        {
            if (!Community.dicHUD.TryGetValue(member.MemberId, out SocketPlayerHUD? known)) return (member.Privilege, int.MaxValue, 0);
            // 0 is no state: nobody knows when that member left.
            int busy = GuildSystem.Instance.PlayerBusyStatusCache.GetValueOrDefault(member.MemberId, int.MaxValue);
            return (member.Privilege, -known.m_Level, busy == 0 ? PlayerHelper.FirstTime : busy);
        }
    }
}

/// <summary>A lesson in the guild's house.</summary>
public sealed class GuildTutorialInfo(TUTORIAL_TABLE row)
{
    public int TutorialID => row.n_ID;
    public string TriggerKey => row.s_TRIGGER_KEY;
    public bool IsMain => TriggerKey == "Guild_Main";
    /// <summary>It comes with a house that stands on the square only from then on.</summary>
    public bool IsBuildingShowUp => TriggerKey.StartsWith("Guild_GU", StringComparison.OrdinalIgnoreCase);
    public bool IsOf(string house) => IsBuildingShowUp && ("Guild_" + house).StartsWith(TriggerKey, StringComparison.Ordinal);
}
