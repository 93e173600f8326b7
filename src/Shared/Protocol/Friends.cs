/*
 * Carries gifts of AP between friends: listing the givers, taking their gifts and giving to
 * others. The ids from the first response have the form that the taking request expects.
 */
namespace Varno.Shared;

public class RetrieveGiverListReq : VarnoGameRequest<RetrieveGiverListRes>;

public class RetrieveGiverListRes : VarnoGameResponse
{
    /// <summary>
    /// Spelled the same way in the taking request but FriendIDList in the giving one; use each name
    /// as it stands.
    /// </summary>
    public List<string> FriendPlaerIDList = [];
}

public class RetrieveFriendGiftAPReq : VarnoGameRequest<RetrieveFriendGiftAPRes>
{
    public List<string> FriendPlaerIDList = [];
}

public class RetrieveFriendGiftAPRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

public class GiveFriendAPReq : VarnoGameRequest<GiveFriendAPRes>
{
    public List<string> FriendIDList = [];
}

public class GiveFriendAPRes : VarnoGameResponse;
