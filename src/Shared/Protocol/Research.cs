namespace Varno.Shared;

/// <summary>Asks: unlock research slot.</summary>
public class UnlockResearchSlotReq : VarnoGameRequest<UnlockResearchSlotRes>
{
    public int Slot;
}

/// <summary>Answers: unlock research slot.</summary>
public class UnlockResearchSlotRes : VarnoGameResponse
{
    public NetResearchInfo? ResearchInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: receive free research.</summary>
public class ReceiveFreeResearchReq : VarnoGameRequest<ReceiveFreeResearchRes>
{
    public int ResearchID;
}

/// <summary>Answers: receive free research.</summary>
public class ReceiveFreeResearchRes : VarnoGameResponse
{
    public NetFreeResearchInfo? FreeResearchInfo;
    public NetPlayerInfo? PlayerInfo;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: research start.</summary>
public class ResearchStartReq : VarnoGameRequest<ResearchStartRes>
{
    public int ResearchID;
    public sbyte Slot;
}

/// <summary>Answers: research start.</summary>
public class ResearchStartRes : VarnoGameResponse
{
    public NetResearchInfo? ResearchInfo;
    public NetResearchRecord? ResearchRecord;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: receive research.</summary>
public class ReceiveResearchReq : VarnoGameRequest<ReceiveResearchRes>
{
    public int Slot;
    public sbyte IsBoost;
}

/// <summary>Answers: receive research.</summary>
public class ReceiveResearchRes : VarnoGameResponse
{
    public NetResearchInfo? ResearchInfo;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}
