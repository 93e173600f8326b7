namespace Varno.Shared;

/// <summary>Asks: transfer dna.</summary>
public class TransferDNAReq : VarnoGameRequest<TransferDNARes>
{
    public List<NetDNATransferUnit> TransferDNAList = [];
}

/// <summary>Answers: transfer dna.</summary>
public class TransferDNARes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: upgrade bench slot.</summary>
public class UpgradeBenchSlotReq : VarnoGameRequest<UpgradeBenchSlotRes>
{
    public int BenchID;
}

/// <summary>Answers: upgrade bench slot.</summary>
public class UpgradeBenchSlotRes : VarnoGameResponse
{
    public NetBenchInfo? BenchWeaponInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: set bench weapon.</summary>
public class SetBenchWeaponReq : VarnoGameRequest<SetBenchWeaponRes>
{
    public int BenchSlot;
    public int WeaponID;
}

/// <summary>Answers: set bench weapon.</summary>
public class SetBenchWeaponRes : VarnoGameResponse
{
    public List<NetBenchInfo> BenchWeaponInfoList = [];
}
