namespace Varno.Game.Friends;

/// <summary>A friend. Below 30 <see cref="Busy"/> is a <see cref="UserStatus"/>, else the Unix time at which the friend left; so it is in all these records.</summary>
public class SocketFriendInfo
{
    public string FriendPlayerID = "", FriendPlayerHUD = "";
    public UserStatus Status;
    public int Busy;
    /// <summary>1 for those whom the player follows.</summary>
    public int Follow;
}

/// <summary>A friend whom the player follows.</summary>
public sealed class SocketFriendFollowInfo : SocketFriendInfo;

/// <summary>Somebody whom the player doesn't want to hear.</summary>
public sealed class SocketBlackInfo
{
    public string BlackPlayerID = "", FriendPlayerHUD = "";
    public UserStatus Status;
    public int Busy;
}

/// <summary>Somebody whom the player asked to be a friend.</summary>
public sealed class SocketFriendInviteRequestInfo
{
    public string TargetPlayerID = "", FriendPlayerHUD = "";
}

/// <summary>Somebody who asks the player to be a friend.</summary>
public sealed class SocketFriendInviteReceiveInfo
{
    public string TargetPlayerID = "", InviteMessage = "", FriendPlayerHUD = "";
    public int Busy;
}

/// <summary>A friend who got a gift from the player today.</summary>
public sealed class SocketFriendRewardRequestInfo
{
    public string PlayerID = "";
}

/// <summary>A gift that waits for the player.</summary>
public sealed class SocketFriendRewardReceiveInfo
{
    public string PlayerID = "", FriendPlayerHUD = "";
}

/// <summary>Somebody whom the player met lately.</summary>
public sealed class SocketContactInfo
{
    public string PlayerID = "", PlayerHUD = "";
    public int Busy;
}

/// <summary>A line in a chat log.</summary>
public sealed class SocketChatLogInfo
{
    public int Channel;
    public string PlayerID = "", TargetID = "";
    public DateTime UpdateTime = WallClock.Now;
    /// <summary>JSON of <see cref="MessageStruct"/>.</summary>
    public string MessageInfo = "";
    public bool RequestedHUD;
}

/// <summary>A row of a ranking; <see cref="m_Rank"/> counts from 0.</summary>
public sealed class SocketRankingInfo
{
    public int m_Rank, m_Score, m_BestWeaponModelID, m_MainWeaponModelID;
    public string m_PlayerId = "";
}

/// <summary>The player's own place in a ranking.</summary>
public sealed class SocketRankingTypeInfo
{
    public RankType m_RankType;
    public int m_Rank, m_Score, m_TotalCount, m_ServerID;
}
