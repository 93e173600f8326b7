namespace Varno.Shared;

/// <summary>Asks: retrieve player equip info.</summary>
public class RetrievePlayerEquipInfoReq : VarnoGameRequest<RetrievePlayerEquipInfoRes>;

/// <summary>Answers: retrieve player equip info.</summary>
public class RetrievePlayerEquipInfoRes : VarnoGameResponse
{
    public List<NetPlayerEquipInfo> PlayerEquipList = [];
}

/// <summary>Asks: equipment list.</summary>
public class EquipmentListReq : VarnoGameRequest<EquipmentListRes>;

/// <summary>Answers: equipment list.</summary>
public class EquipmentListRes : VarnoGameResponse
{
    public List<NetEquipmentInfo> EquipmentList = [];
}

/// <summary>Asks: compose equipment.</summary>
public class ComposeEquipmentReq : VarnoGameRequest<ComposeEquipmentRes>
{
    public int EquipItemID;
}

/// <summary>Answers: compose equipment.</summary>
public class ComposeEquipmentRes : VarnoGameResponse
{
    public NetEquipmentInfo? EquipmentInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: equip equipment.</summary>
public class EquipEquipmentReq : VarnoGameRequest<EquipEquipmentRes>
{
    public int EquipmentID;
}

/// <summary>Answers: equip equipment.</summary>
public class EquipEquipmentRes : VarnoGameResponse
{
    public List<NetEquipmentInfo> EquipmentList = [];
}

/// <summary>Asks: power up equipment.</summary>
public class PowerUpEquipmentReq : VarnoGameRequest<PowerUpEquipmentRes>
{
    public int EquipmentID;
    public short EnhanceLv;
}

/// <summary>Answers: power up equipment.</summary>
public class PowerUpEquipmentRes : VarnoGameResponse
{
    public List<NetPlayerEquipInfo> PlayerEquipList = [];
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: decompose equipment.</summary>
public class DecomposeEquipmentReq : VarnoGameRequest<DecomposeEquipmentRes>
{
    public List<int> EquipmentIDList = [];
}

/// <summary>Answers: decompose equipment.</summary>
public class DecomposeEquipmentRes : VarnoGameResponse
{
    public NetRewardsEntity? RewardEntities;
    public List<NetEquipmentInfo> EquipmentList = [];
}
