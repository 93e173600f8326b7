namespace Varno.Shared;

/// <summary>Asks: retrieve wanted info.</summary>
public class RetrieveWantedInfoReq : VarnoGameRequest<RetrieveWantedInfoRes>;

/// <summary>Answers: retrieve wanted info.</summary>
public class RetrieveWantedInfoRes : VarnoGameResponse
{
    public List<NetWantedInfo> WantedInfoList = [];
    public sbyte HelpCount;
}

/// <summary>Asks: wanted start.</summary>
public class WantedStartReq : VarnoGameRequest<WantedStartRes>
{
    public sbyte Slot;
    public List<int> CharacterIDs = [];
    public NetWantedHelpInfo? WantedHelpInfo;
}

/// <summary>Answers: wanted start.</summary>
public class WantedStartRes : VarnoGameResponse
{
    public NetWantedInfo? WantedInfo;
    public NetPlayerInfo? PlayerInfo;
    public sbyte HelpCount;
}

/// <summary>Asks: receive wanted.</summary>
public class ReceiveWantedReq : VarnoGameRequest<ReceiveWantedRes>
{
    public sbyte Slot;
    public sbyte IsBoost;
}

/// <summary>Answers: receive wanted.</summary>
public class ReceiveWantedRes : VarnoGameResponse
{
    public NetWantedInfo? WantedInfo;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
    public sbyte SuccessType;
    public int GuildScore;
}

/// <summary>Asks: refresh wanted slot.</summary>
public class RefreshWantedSlotReq : VarnoGameRequest<RefreshWantedSlotRes>
{
    public sbyte Slot;
}

/// <summary>Answers: refresh wanted slot.</summary>
public class RefreshWantedSlotRes : VarnoGameResponse
{
    public NetWantedInfo? WantedInfo;
    public List<NetItemInfo> ItemList = [];
}
