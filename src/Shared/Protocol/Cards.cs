/*
 * Carries the card operations: storage, protection, selling, fusion, enhancement, equipping,
 * deployments and reset. Each request names its response as the type argument of its base class,
 * so the two types have to change together. Requests point at cards by CardSeqID alone, and the
 * responses hand back card, slot or item records, or bare ids, from which a client can update what
 * it holds.
 */
namespace Varno.Shared;

public class ExpandCardStorageReq : VarnoGameRequest<ExpandCardStorageRes>
{
    /// <summary>
    /// The sbyte caps one request at 127.
    /// </summary>
    public sbyte Amount;
}

public class ExpandCardStorageRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}

public class ProtectedCardReq : VarnoGameRequest<ProtectedCardRes>
{
    public int CardSeqID;
    /// <summary>
    /// Has the same type as NetCardInfo.Protected, which comes back in the response's CardInfo.
    /// </summary>
    public sbyte SetStatus;
}

public class ProtectedCardRes : VarnoGameResponse
{
    /// <summary>
    /// Stays null until it is set, while the lists in these messages start empty; test it before
    /// use.
    /// </summary>
    public NetCardInfo? CardInfo;
}

public class FavoriteCardReq : VarnoGameRequest<FavoriteCardRes>
{
    public int CardSeqID;
    /// <summary>
    /// Has the same type as NetCardInfo.Favorite, which comes back in the response's CardInfo.
    /// </summary>
    public sbyte SetStatus;
}

public class FavoriteCardRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
}

public class CardSellReq : VarnoGameRequest<CardSellRes>
{
    public List<int> CardSeqIDList = [];
}

public class CardSellRes : VarnoGameResponse
{
    /// <summary>
    /// Holds ids, not cards, so a client that keeps NetCardInfo records has to look them up by
    /// CardSeqID.
    /// </summary>
    public List<int> CardSeqIDList = [];
    public NetItemInfo? ItemInfo;
}

public class CardFusionReq : VarnoGameRequest<CardFusionRes>
{
    public int CardSeqID;
    /// <summary>
    /// A list in spite of its singular name. The card being worked on is named apart from it, in
    /// CardSeqID.
    /// </summary>
    public List<int> MaterialCardSeqID = [];
}

public class CardFusionRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
    public List<int> CardSeqIDList = [];
}

public class CardEnhanceByItemReq : VarnoGameRequest<CardEnhanceByItemRes>
{
    public int CardSeqID;
    public List<ItemConsumptionInfo> ItemConsumptionList = [];
}

public class CardEnhanceByItemRes : VarnoGameResponse
{
    public NetCardInfo? CardInfo;
    public List<NetItemInfo> ItemList = [];
}

public class EquipCardReq : VarnoGameRequest<EquipCardRes>
{
    public int CharacterID;
    public sbyte CharacterCardSlot;
    public int CardSeqID;
}

public class EquipCardRes : VarnoGameResponse
{
    /// <summary>
    /// A list although the request names one slot, which leaves room to report both the slot a card
    /// enters and one it leaves.
    /// </summary>
    public List<NetCharacterCardSlotInfo> CharacterCardSlotInfoList = [];
}

public class SetCardDeployReq : VarnoGameRequest<SetCardDeployRes>
{
    public int DeployId;
    /// <summary>
    /// No slot numbers go with the ids, although NetCardDeployInfo has a CardSlot, so keep the
    /// order of the list when building it.
    /// </summary>
    public List<int> CardSeqIDList = [];
}

public class SetCardDeployRes : VarnoGameResponse
{
    public List<NetCardDeployInfo> CardDeployInfoList = [];
}

public class SetCardDeployNameReq : VarnoGameRequest<SetCardDeployNameRes>
{
    public int DeployId;
    public string SlotName = "";
}

public class SetCardDeployNameRes : VarnoGameResponse
{
    public int DeployId;
    public string SlotName = "";
}

public class ExpandCardDeploySlotReq : VarnoGameRequest<ExpandCardDeploySlotRes>
{
    public sbyte Amount;
}

public class ExpandCardDeploySlotRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}

public class EquipCardDeployReq : VarnoGameRequest<EquipCardDeployRes>
{
    public int CharacterID;
    /// <summary>
    /// The cards themselves are sent and no DeployId, so this request does not say which stored
    /// deployment they came from.
    /// </summary>
    public List<int> CardSeqIDList = [];
}

public class EquipCardDeployRes : VarnoGameResponse
{
    public List<NetCharacterCardSlotInfo> CharacterCardSlotInfoList = [];
}

public class CardResetReq : VarnoGameRequest<CardResetRes>
{
    public List<int> CardSeqIDList = [];
}

public class CardResetRes : VarnoGameResponse
{
    public List<NetCardInfo> CardInfoList = [];
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}
