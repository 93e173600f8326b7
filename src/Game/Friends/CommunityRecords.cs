namespace Varno.Game.Friends;

/// <summary>A friend. Below 30 <see cref="Busy"/> is a <see cref="UserStatus"/>, else the Unix time at which the friend left; so it is in all these records.</summary>
public class SocketFriendInfo
{
    public string FriendPlayerID = "";
    public int Busy;
}

/// <summary>Somebody whom the player doesn't want to hear.</summary>
public sealed class SocketBlackInfo
{
    public string BlackPlayerID = "";
    public int Busy;
}

/// <summary>Somebody who asks the player to be a friend.</summary>
public sealed class SocketFriendInviteReceiveInfo
{
    public string TargetPlayerID = "", InviteMessage = "";
    public int Busy;
}

/// <summary>Somebody whom the player met lately.</summary>
public sealed class SocketContactInfo
{
    public string PlayerID = "";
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
    public int m_Rank, m_Score;
}
