/*
 * Carries guild errands through their course: listing them, starting one, collecting it and
 * refreshing a slot. After the listing, requests name an errand by its Slot and not by WantedID,
 * and the responses return the errand's new record.
 */
namespace Varno.Shared;

public class RetrieveWantedInfoReq : VarnoGameRequest<RetrieveWantedInfoRes>;

public class RetrieveWantedInfoRes : VarnoGameResponse
{
    public List<NetWantedInfo> WantedInfoList = [];
    public sbyte HelpCount;
}

public class WantedStartReq : VarnoGameRequest<WantedStartRes>
{
    public sbyte Slot;
    public List<int> CharacterIDs = [];
    /// <summary>
    /// Optional: null sends only the characters in CharacterIDs.
    /// </summary>
    public NetWantedHelpInfo? WantedHelpInfo;
}

public class WantedStartRes : VarnoGameResponse
{
    public NetWantedInfo? WantedInfo;
    public NetPlayerInfo? PlayerInfo;
    /// <summary>
    /// Returned on starting as well as on listing, because a start can use a helper; refresh the
    /// stored count from here.
    /// </summary>
    public sbyte HelpCount;
}

public class ReceiveWantedReq : VarnoGameRequest<ReceiveWantedRes>
{
    public sbyte Slot;
    public sbyte IsBoost;
}

public class ReceiveWantedRes : VarnoGameResponse
{
    public NetWantedInfo? WantedInfo;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
    /// <summary>
    /// A number that grades the outcome, apart from the rewards, which may be null.
    /// </summary>
    public sbyte SuccessType;
    public int GuildScore;
}

public class RefreshWantedSlotReq : VarnoGameRequest<RefreshWantedSlotRes>
{
    public sbyte Slot;
}

public class RefreshWantedSlotRes : VarnoGameResponse
{
    public NetWantedInfo? WantedInfo;
    public List<NetItemInfo> ItemList = [];
}
