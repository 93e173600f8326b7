namespace Varno.Game.Friends;

public static class FriendScreens
{
    public static readonly ScreenId<IFriendScreen> Friends = new("UI_FriendMain");
    public static readonly ScreenId<IChatScreen> Chat = new("UI_Channel");
    public static readonly ScreenId<IProfileScreen> Profile = new("UI_PlayerInfoMain");
    public static readonly ScreenId<IRankingScreen> Rankings = new("UI_RankingMain");
}

public interface IFriendScreen
{
    void Setup();
    /// <summary>Shows the requests anew.</summary>
    void SetInviteReceiveList();
}

/// <summary>The chat, opened at a channel.</summary>
public interface IChatScreen { void Setup(ChatChannel first); }

/// <summary>What a player shows to others.</summary>
public interface IProfileScreen { void Setup(string playerId); }

/// <summary>The rankings, opened at an event's; 0 for none.</summary>
public interface IRankingScreen { void Setup(int eventId); }
