namespace Varno.Shared;

/// <summary>Who hears a chat line.</summary>
public enum ChatChannel
{
    None = 0, SystemChannel = 1, ZoneChannel = 2, CrossZoneChannel = 3, GuildChannel = 4, TeamChannel = 5, FriendChannel = 7,
}
