namespace Varno.Shared;

public class RetrieveChipListReq : VarnoGameRequest;

public class RetrieveChipListRes : VarnoGameResponse
{
    public List<NetChipInfo> ChipList = [];
}

public class UnlockChipReq : VarnoGameRequest
{
    public int ChipID;
}

public class UnlockChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}

public class UpgradeLevelChipReq : VarnoGameRequest
{
    public int ChipID;
    public List<ItemConsumptionInfo> ItemConsumptionList = [];
}

public class UpgradeLevelChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}

public class UpgradeStarChipReq : VarnoGameRequest
{
    public int ChipID;
}

public class UpgradeStarChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}

public class AnalyseChipReq : VarnoGameRequest
{
    public int ChipID;
}

public class AnalyseChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}
