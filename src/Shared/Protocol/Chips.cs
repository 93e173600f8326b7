/*
 * Carries the chip operations: unlocking, raising level or star, analysing and resetting. Each
 * request names a chip by ChipID and binds its response type through its base class; each response
 * returns that chip's record, null until set, with a list of items.
 */
namespace Varno.Shared;

public class UnlockChipReq : VarnoGameRequest<UnlockChipRes>
{
    public int ChipID;
}

public class UnlockChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}

public class UpgradeLevelChipReq : VarnoGameRequest<UpgradeLevelChipRes>
{
    public int ChipID;
    /// <summary>
    /// The player chooses what to spend here, whereas the star and analysis requests send only the
    /// ChipID and leave the cost to the receiver.
    /// </summary>
    public List<ItemConsumptionInfo> ItemConsumptionList = [];
}

public class UpgradeLevelChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}

public class UpgradeStarChipReq : VarnoGameRequest<UpgradeStarChipRes>
{
    public int ChipID;
}

public class UpgradeStarChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}

public class AnalyseChipReq : VarnoGameRequest<AnalyseChipRes>
{
    public int ChipID;
}

public class AnalyseChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Takes parts of a chip's growth out, as bits of <see cref="ChipGrowth.Part"/>.</summary>
public class ChipResetReq : VarnoGameRequest<ChipResetRes>
{
    public int ChipID;
    /// <summary>
    /// As a signed byte it has room for the bits 1 to 64; for example, bits 1 and 2 together travel
    /// as 3.
    /// </summary>
    public sbyte ResetType;
}

public class ChipResetRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}
