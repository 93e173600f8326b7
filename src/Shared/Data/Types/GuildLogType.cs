namespace Varno.Shared;

/// <summary>What a line of a guild's log tells of.</summary>
public enum GuildLogType : short
{
    NONE, GuildLogAdd, GuildLogLeave, GuildLogKickout, GuildLogMoney, GuildLogPillarOpen, GuildLogPillarClose, GuildLogActivity, GuildLogWanted, GuildLogChangeLeader,
}
