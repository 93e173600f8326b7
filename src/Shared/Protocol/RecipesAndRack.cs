/*
 * Pairs requests and replies for transferring DNA and for upgrading and arming benches.
 */
namespace Varno.Shared;

public class TransferDNAReq : VarnoGameRequest<TransferDNARes>
{
    public List<NetDNATransferUnit> TransferDNAList = [];
}

public class TransferDNARes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

public class UpgradeBenchSlotReq : VarnoGameRequest<UpgradeBenchSlotRes>
{
    public int BenchID;
}

public class UpgradeBenchSlotRes : VarnoGameResponse
{
    /// <summary>
    /// One bench, null until set, whereas SetBenchWeaponRes returns a list; code that applies both
    /// must cope with a missing bench here and an empty list there.
    /// </summary>
    public NetBenchInfo? BenchWeaponInfo;
    public List<NetItemInfo> ItemList = [];
}

public class SetBenchWeaponReq : VarnoGameRequest<SetBenchWeaponRes>
{
    public int BenchSlot;
    public int WeaponID;
}

public class SetBenchWeaponRes : VarnoGameResponse
{
    public List<NetBenchInfo> BenchWeaponInfoList = [];
}
