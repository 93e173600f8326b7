namespace Varno.Shared;

public class RetrievePlayerEquipInfoReq : VarnoGameRequest<RetrievePlayerEquipInfoRes>;

public class RetrievePlayerEquipInfoRes : VarnoGameResponse
{
    public List<NetPlayerEquipInfo> PlayerEquipList = [];
}

public class EquipmentListReq : VarnoGameRequest<EquipmentListRes>;

public class EquipmentListRes : VarnoGameResponse
{
    public List<NetEquipmentInfo> EquipmentList = [];
}

public class ComposeEquipmentReq : VarnoGameRequest<ComposeEquipmentRes>
{
    public int EquipItemID;
}

public class ComposeEquipmentRes : VarnoGameResponse
{
    public NetEquipmentInfo? EquipmentInfo;
    public List<NetItemInfo> ItemList = [];
}

public class EquipEquipmentReq : VarnoGameRequest<EquipEquipmentRes>
{
    public int EquipmentID;
}

public class EquipEquipmentRes : VarnoGameResponse
{
    public List<NetEquipmentInfo> EquipmentList = [];
}

public class PowerUpEquipmentReq : VarnoGameRequest<PowerUpEquipmentRes>
{
    public int EquipmentID;
    public short EnhanceLv;
}

public class PowerUpEquipmentRes : VarnoGameResponse
{
    public List<NetPlayerEquipInfo> PlayerEquipList = [];
    public List<NetItemInfo> ItemList = [];
}

public class DecomposeEquipmentReq : VarnoGameRequest<DecomposeEquipmentRes>
{
    public List<int> EquipmentIDList = [];
}

public class DecomposeEquipmentRes : VarnoGameResponse
{
    public NetRewardsEntity? RewardEntities;
    public List<NetEquipmentInfo> EquipmentList = [];
}
