namespace Varno.Game.Friends;

public static class FriendScreens
{
    public static readonly ScreenId<IFriendScreen> Friends = new("UI_FriendMain");
    public static readonly ScreenId<IChatScreen> Chat = new("UI_Channel");
    public static readonly ScreenId<IProfileScreen> Profile = new("UI_PlayerInfoMain");
    public static readonly ScreenId<IRankingScreen> Rankings = new("UI_RankingMain");
    public static readonly ScreenId<IInviteScreen> Invite = new("UI_FriendInvite");
}

public interface IFriendScreen { void Setup(); }

/// <summary>Asks another player to become a friend.</summary>
public interface IInviteScreen { void Setup(string playerId); }

public interface IChatScreen
{
    /// <summary>All channels, beginning with one of them; or the members of the player's room among themselves.</summary>
    void Setup(ChatChannel first);
    /// <summary>The player and one other.</summary>
    void Setup(string playerId, string name);
}

/// <summary>What a player shows to others.</summary>
public interface IProfileScreen { void Setup(string playerId); }

/// <summary>The rankings, opened at an event's; 0 for none.</summary>
public interface IRankingScreen { void Setup(int eventId); }
