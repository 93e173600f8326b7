namespace Varno.Shared;

public class ExpandCardStorageReq : VarnoGameRequest
{
    public sbyte Amount;
}

public class ExpandCardStorageRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}

public class ProtectedCardReq : VarnoGameRequest
{
    public int CardSeqID;
    public sbyte SetStatus;
}

public class ProtectedCardRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
}

public class FavoriteCardReq : VarnoGameRequest
{
    public int CardSeqID;
    public sbyte SetStatus;
}

public class FavoriteCardRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
}

public class CardSellReq : VarnoGameRequest
{
    public List<int> CardSeqIDList = [];
}

public class CardSellRes : VarnoGameResponse
{
    public List<int> CardSeqIDList = [];
    public NetItemInfo? ItemInfo;
}

public class CardFusionReq : VarnoGameRequest
{
    public int CardSeqID;
    public List<int> MaterialCardSeqID = [];
}

public class CardFusionRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
    public List<int> CardSeqIDList = [];
}

public class CardEnhanceByItemReq : VarnoGameRequest
{
    public int CardSeqID;
    public List<ItemConsumptionInfo> ItemConsumptionList = [];
}

public class CardEnhanceByItemRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
    public List<NetItemInfo> ItemList = [];
}

public class EquipCardReq : VarnoGameRequest
{
    public int CharacterID;
    public sbyte CharacterCardSlot;
    public int CardSeqID;
}

public class EquipCardRes : VarnoGameResponse
{
    public List<NetCharacterCardSlotInfo> CharacterCardSlotInfoList = [];
}

public class SetCardDeployReq : VarnoGameRequest
{
    public int DeployId;
    public List<int> CardSeqIDList = [];
}

public class SetCardDeployRes : VarnoGameResponse
{
    public List<NetCardDeployInfo> CardDeployInfoList = [];
}

public class SetCardDeployNameReq : VarnoGameRequest
{
    public int DeployId;
    public string SlotName = "";
}

public class SetCardDeployNameRes : VarnoGameResponse
{
    public int DeployId;
    public string SlotName = "";
}

public class ExpandCardDeploySlotReq : VarnoGameRequest
{
    public sbyte Amount;
}

public class ExpandCardDeploySlotRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}

public class EquipCardDeployReq : VarnoGameRequest
{
    public int CharacterID;
    public List<int> CardSeqIDList = [];
}

public class EquipCardDeployRes : VarnoGameResponse
{
    public List<NetCharacterCardSlotInfo> CharacterCardSlotInfoList = [];
}

public class CardResetReq : VarnoGameRequest
{
    public List<int> CardSeqIDList = [];
}

public class CardResetRes : VarnoGameResponse
{
    public List<NetCardInfo> CardInfoList = [];
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}
