namespace Varno.Shared;

/// <summary>Asks: retrieve chip list.</summary>
public class RetrieveChipListReq : VarnoGameRequest<RetrieveChipListRes>;

/// <summary>Answers: retrieve chip list.</summary>
public class RetrieveChipListRes : VarnoGameResponse
{
    public List<NetChipInfo> ChipList = [];
}

/// <summary>Asks: unlock chip.</summary>
public class UnlockChipReq : VarnoGameRequest<UnlockChipRes>
{
    public int ChipID;
}

/// <summary>Answers: unlock chip.</summary>
public class UnlockChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: upgrade level chip.</summary>
public class UpgradeLevelChipReq : VarnoGameRequest<UpgradeLevelChipRes>
{
    public int ChipID;
    public List<ItemConsumptionInfo> ItemConsumptionList = [];
}

/// <summary>Answers: upgrade level chip.</summary>
public class UpgradeLevelChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: upgrade star chip.</summary>
public class UpgradeStarChipReq : VarnoGameRequest<UpgradeStarChipRes>
{
    public int ChipID;
}

/// <summary>Answers: upgrade star chip.</summary>
public class UpgradeStarChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: analyse chip.</summary>
public class AnalyseChipReq : VarnoGameRequest<AnalyseChipRes>
{
    public int ChipID;
}

/// <summary>Answers: analyse chip.</summary>
public class AnalyseChipRes : VarnoGameResponse
{
    public NetChipInfo? ChipInfo;
    public List<NetItemInfo> ItemList = [];
}
