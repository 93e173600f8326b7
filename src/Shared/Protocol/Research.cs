/*
 * Carries the calls for research, which takes two ways. Timed research occupies a slot: it is
 * started with a research ID and a slot, and received by slot alone. Free research has no slot and
 * is received by its ResearchID.
 */
namespace Varno.Shared;

public class UnlockResearchSlotReq : VarnoGameRequest<UnlockResearchSlotRes>
{
    public int Slot;
}

public class UnlockResearchSlotRes : VarnoGameResponse
{
    public NetResearchInfo? ResearchInfo;
    public List<NetItemInfo> ItemList = [];
}

public class ReceiveFreeResearchReq : VarnoGameRequest<ReceiveFreeResearchRes>
{
    public int ResearchID;
}

public class ReceiveFreeResearchRes : VarnoGameResponse
{
    public NetFreeResearchInfo? FreeResearchInfo;
    public NetPlayerInfo? PlayerInfo;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

public class ResearchStartReq : VarnoGameRequest<ResearchStartRes>
{
    public int ResearchID;
    /// <summary>
    /// An sbyte, while the other requests and NetResearchInfo use int: slots above 127 can't be
    /// named here, and an int slot needs a cast.
    /// </summary>
    public sbyte Slot;
}

public class ResearchStartRes : VarnoGameResponse
{
    public NetResearchInfo? ResearchInfo;
    public NetResearchRecord? ResearchRecord;
    public List<NetItemInfo> ItemList = [];
}

public class ReceiveResearchReq : VarnoGameRequest<ReceiveResearchRes>
{
    /// <summary>
    /// The slot stands for the research running in it, so the caller needs no ResearchID.
    /// </summary>
    public int Slot;
    public sbyte IsBoost;
}

public class ReceiveResearchRes : VarnoGameResponse
{
    public NetResearchInfo? ResearchInfo;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}
