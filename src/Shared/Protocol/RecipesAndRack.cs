namespace Varno.Shared;

public class TransferDNAReq : VarnoGameRequest
{
    public List<NetDNATransferUnit> TransferDNAList = [];
}

public class TransferDNARes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

public class UpgradeBenchSlotReq : VarnoGameRequest
{
    public int BenchID;
}

public class UpgradeBenchSlotRes : VarnoGameResponse
{
    public NetBenchInfo? BenchWeaponInfo;
    public List<NetItemInfo> ItemList = [];
}

public class SetBenchWeaponReq : VarnoGameRequest
{
    public int BenchSlot;
    public int WeaponID;
}

public class SetBenchWeaponRes : VarnoGameResponse
{
    public List<NetBenchInfo> BenchWeaponInfoList = [];
}
