namespace Varno.Shared;

/// <summary>Asks: expand card storage.</summary>
public class ExpandCardStorageReq : VarnoGameRequest<ExpandCardStorageRes>
{
    public sbyte Amount;
}

/// <summary>Answers: expand card storage.</summary>
public class ExpandCardStorageRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: protected card.</summary>
public class ProtectedCardReq : VarnoGameRequest<ProtectedCardRes>
{
    public int CardSeqID;
    public sbyte SetStatus;
}

/// <summary>Answers: protected card.</summary>
public class ProtectedCardRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
}

/// <summary>Asks: favorite card.</summary>
public class FavoriteCardReq : VarnoGameRequest<FavoriteCardRes>
{
    public int CardSeqID;
    public sbyte SetStatus;
}

/// <summary>Answers: favorite card.</summary>
public class FavoriteCardRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
}

/// <summary>Asks: card sell.</summary>
public class CardSellReq : VarnoGameRequest<CardSellRes>
{
    public List<int> CardSeqIDList = [];
}

/// <summary>Answers: card sell.</summary>
public class CardSellRes : VarnoGameResponse
{
    public List<int> CardSeqIDList = [];
    public NetItemInfo? ItemInfo;
}

/// <summary>Asks: card fusion.</summary>
public class CardFusionReq : VarnoGameRequest<CardFusionRes>
{
    public int CardSeqID;
    public List<int> MaterialCardSeqID = [];
}

/// <summary>Answers: card fusion.</summary>
public class CardFusionRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
    public List<int> CardSeqIDList = [];
}

/// <summary>Asks: card enhance by item.</summary>
public class CardEnhanceByItemReq : VarnoGameRequest<CardEnhanceByItemRes>
{
    public int CardSeqID;
    public List<ItemConsumptionInfo> ItemConsumptionList = [];
}

/// <summary>Answers: card enhance by item.</summary>
public class CardEnhanceByItemRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: equip card.</summary>
public class EquipCardReq : VarnoGameRequest<EquipCardRes>
{
    public int CharacterID;
    public sbyte CharacterCardSlot;
    public int CardSeqID;
}

/// <summary>Answers: equip card.</summary>
public class EquipCardRes : VarnoGameResponse
{
    public List<NetCharacterCardSlotInfo> CharacterCardSlotInfoList = [];
}

/// <summary>Asks: set card deploy.</summary>
public class SetCardDeployReq : VarnoGameRequest<SetCardDeployRes>
{
    public int DeployId;
    public List<int> CardSeqIDList = [];
}

/// <summary>Answers: set card deploy.</summary>
public class SetCardDeployRes : VarnoGameResponse
{
    public List<NetCardDeployInfo> CardDeployInfoList = [];
}

/// <summary>Asks: set card deploy name.</summary>
public class SetCardDeployNameReq : VarnoGameRequest<SetCardDeployNameRes>
{
    public int DeployId;
    public string SlotName = "";
}

/// <summary>Answers: set card deploy name.</summary>
public class SetCardDeployNameRes : VarnoGameResponse
{
    public int DeployId;
    public string SlotName = "";
}

/// <summary>Asks: expand card deploy slot.</summary>
public class ExpandCardDeploySlotReq : VarnoGameRequest<ExpandCardDeploySlotRes>
{
    public sbyte Amount;
}

/// <summary>Answers: expand card deploy slot.</summary>
public class ExpandCardDeploySlotRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: equip card deploy.</summary>
public class EquipCardDeployReq : VarnoGameRequest<EquipCardDeployRes>
{
    public int CharacterID;
    public List<int> CardSeqIDList = [];
}

/// <summary>Answers: equip card deploy.</summary>
public class EquipCardDeployRes : VarnoGameResponse
{
    public List<NetCharacterCardSlotInfo> CharacterCardSlotInfoList = [];
}

/// <summary>Asks: card reset.</summary>
public class CardResetReq : VarnoGameRequest<CardResetRes>
{
    public List<int> CardSeqIDList = [];
}

/// <summary>Answers: card reset.</summary>
public class CardResetRes : VarnoGameResponse
{
    public List<NetCardInfo> CardInfoList = [];
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}
