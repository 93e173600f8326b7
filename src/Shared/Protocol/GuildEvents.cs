using System.Text.Json.Serialization;

namespace Varno.Shared;

/// <summary>What has happened in a guild, as its members hear it over the community server.</summary>
public enum SocketGuildEventType
{
    MemberJoined, MemberKicked, MemberPrivilegeChanged, HeaderPowerChanged, GuildRemoved, GuildRankup, PowerTowerRankup, PowerPillarChanged, OreChanged,
}

/// <summary>The part that all news of a guild have in common.</summary>
public class GuildEventDataBase
{
    public GuildEventDataBase() { }
    protected GuildEventDataBase(SocketGuildEventType code) => OpCode = code;

    /// <summary>Travels by its name.</summary>
    [JsonConverter(typeof(JsonStringEnumConverter<SocketGuildEventType>))]
    public SocketGuildEventType OpCode;
}

/// <summary>The guild has taken in the player who hears it.</summary>
public sealed class GuildEventMemberJoined() : GuildEventDataBase(SocketGuildEventType.MemberJoined) { public int GuildId; }

public sealed class GuildEventMemberKicked() : GuildEventDataBase(SocketGuildEventType.MemberKicked) { public string MemberId = ""; }

public sealed class GuildEventMemberPrivilegeChanged() : GuildEventDataBase(SocketGuildEventType.MemberPrivilegeChanged)
{
    public GuildEventMemberPrivilegeChangedInfo[] ChangedPrivilegeInfos = [];
}

public sealed class GuildEventMemberPrivilegeChangedInfo
{
    public string MemberId = "";
    public int NewPrivilege;
}

public sealed class GuildEventHeaderPowerChanged() : GuildEventDataBase(SocketGuildEventType.HeaderPowerChanged) { public int NewHeaderPower; }

public sealed class GuildEventGuildRemoved() : GuildEventDataBase(SocketGuildEventType.GuildRemoved);

/// <summary>The guild's rank and funds, after a rise and after a gift.</summary>
public sealed class GuildEventGuildRankup() : GuildEventDataBase(SocketGuildEventType.GuildRankup)
{
    public int GuildRank, Score, Money;
    /// <summary>What lies in today's donation box.</summary>
    public int? ZuquakMoney;
}

public sealed class GuildEventPowerTowerRankup() : GuildEventDataBase(SocketGuildEventType.PowerTowerRankup)
{
    public int PowerTowerRank, Score, Money;
    public List<PowerPillarState> PillarInfoDataList = [];
}

public sealed class GuildEventPowerPillarChanged() : GuildEventDataBase(SocketGuildEventType.PowerPillarChanged)
{
    public int Money;
    public List<PowerPillarState> PillarInfoDataList = [];
}

public sealed class GuildEventOreChanged() : GuildEventDataBase(SocketGuildEventType.OreChanged)
{
    public int Money;
    public List<NetOreInfo> ChangedOreInfoList = [];
}

/// <summary>A pillar of the Great Chimney, and until when its ore burns.</summary>
public class PowerPillarState
{
    public int PillarID { get; set; }
    public int OreID { get; set; }
    public DateTime ExpireTime { get; set; }
}

/// <summary>What others see of a guild.</summary>
public sealed class SocketGuildInfo
{
    public int GuildId;
    public string GuildName = "";
    public int GuildRank, GuildBadge;
}

/// <summary>The guild that a player belongs to.</summary>
public sealed class SocketGuildMemberInfo
{
    public string PlayerId = "";
    public int GuildId, GuildPrivilege;
}
