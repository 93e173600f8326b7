namespace Varno.Shared;

public class RetrieveGiverListReq : VarnoGameRequest;

public class RetrieveGiverListRes : VarnoGameResponse
{
    public List<string> FriendPlaerIDList = [];
}

public class RetrieveFriendGiftAPReq : VarnoGameRequest
{
    public List<string> FriendPlaerIDList = [];
}

public class RetrieveFriendGiftAPRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

public class GiveFriendAPReq : VarnoGameRequest
{
    public List<string> FriendIDList = [];
}

public class GiveFriendAPRes : VarnoGameResponse;
