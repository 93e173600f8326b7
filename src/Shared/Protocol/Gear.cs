/*
 * Carries the equipment operations: composing, equipping, powering up and decomposing. Owned
 * pieces are named by EquipmentID, while composing starts from an EquipItemID.
 */
namespace Varno.Shared;

public class ComposeEquipmentReq : VarnoGameRequest<ComposeEquipmentRes>
{
    /// <summary>
    /// The response's EquipmentInfo carries this id and an EquipmentID; the latter is what the
    /// other equipment requests take.
    /// </summary>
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
    /// <summary>
    /// A list although one piece is named, so a piece that is taken off can be reported with the
    /// one put on.
    /// </summary>
    public List<NetEquipmentInfo> EquipmentList = [];
}

public class PowerUpEquipmentReq : VarnoGameRequest<PowerUpEquipmentRes>
{
    public int EquipmentID;
    public short EnhanceLv;
}

public class PowerUpEquipmentRes : VarnoGameResponse
{
    /// <summary>
    /// The level comes back per Slot, not per piece: NetEquipmentInfo has no EnhanceLv.
    /// </summary>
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
