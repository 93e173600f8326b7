namespace Varno.Shared;

/// <summary>Asks: retrieve giver list.</summary>
public class RetrieveGiverListReq : VarnoGameRequest<RetrieveGiverListRes>;

/// <summary>Answers: retrieve giver list.</summary>
public class RetrieveGiverListRes : VarnoGameResponse
{
    public List<string> FriendPlaerIDList = [];
}

/// <summary>Asks: retrieve friend gift ap.</summary>
public class RetrieveFriendGiftAPReq : VarnoGameRequest<RetrieveFriendGiftAPRes>
{
    public List<string> FriendPlaerIDList = [];
}

/// <summary>Answers: retrieve friend gift ap.</summary>
public class RetrieveFriendGiftAPRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

/// <summary>Asks: give friend ap.</summary>
public class GiveFriendAPReq : VarnoGameRequest<GiveFriendAPRes>
{
    public List<string> FriendIDList = [];
}

/// <summary>Answers: give friend ap.</summary>
public class GiveFriendAPRes : VarnoGameResponse;
