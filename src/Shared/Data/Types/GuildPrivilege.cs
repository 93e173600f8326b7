namespace Varno.Shared;

/// <summary>The posts of a guild, one bit each.</summary>
[Flags]
public enum GuildPrivilege
{
    None = 0, GuildLeader = 1, GuildDeputy = 2, GuildHeader1 = 8, GuildHeader2 = 16, GuildMember = 1024,
}
