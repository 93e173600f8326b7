/*
 * Four requests that fetch a player's data after login in portions, each tied to its own answer.
 * The first brings items, characters and cards, the second weapons and equipment, the third
 * progress, mail and research, and the fourth gacha, shop and event data. The lists start empty,
 * so an absent portion looks the same as a player who has nothing; check IsAccepted before
 * replacing stored data. Nothing in these types enforces an order between the four.
 */
namespace Varno.Shared;

public class LoginRetrieveCollector1Req : VarnoGameRequest<LoginRetrieveCollector1Res>
{
    public sbyte HasDeviceInfo;
    /// <summary>
    /// Null until set, with HasDeviceInfo sent beside it as a separate value; the two don't keep
    /// each other in step, so set both together.
    /// </summary>
    public NetDeviceInfo? DeviceInfo;
}

public class LoginRetrieveCollector1Res : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public List<NetCharacterInfo> CharacterList = [];
    /// <summary>
    /// Skills, skins and DNA arrive apart from their characters and are matched to CharacterList by
    /// CharacterID.
    /// </summary>
    public List<NetCharacterSkillInfo> CharacterSkillList = [];
    public List<NetCharacterSkinInfo> CharacterSkinList = [];
    public List<NetPetInfo> PetList = [];
    public List<NetCardInfo> CardList = [];
    public List<NetCharacterCardSlotInfo> CharacterCardSlotInfoList = [];
    public List<NetCardDeployInfo> CardDeployInfoList = [];
    public List<NetCardDeployNameInfo> CardDeployNameInfoList = [];
    public List<NetCharacterDNAInfo> CharacterDNAInfoList = [];
    public List<NetCharacterDNALinkInfo> CharacterDNALinkInfoList = [];
    public string RawExtData = "";
}

public class LoginRetrieveCollector2Req : VarnoGameRequest<LoginRetrieveCollector2Res>;

public class LoginRetrieveCollector2Res : VarnoGameResponse
{
    public List<NetWeaponInfo> WeaponList = [];
    public List<NetWeaponExpertInfo> WeaponExpertList = [];
    public List<NetWeaponSkillInfo> WeaponSkillList = [];
    public List<NetEquipmentInfo> EquipmentList = [];
    public List<NetPlayerEquipInfo> PlayerEquipList = [];
    public List<NetFinalStrikeInfo> FSList = [];
    public List<NetChipInfo> ChipList = [];
    public List<NetChargeInfo> ChargeInfoList = [];
    public List<int> TutorialList = [];
    public List<NetPlayerServiceInfo> PlayerServiceInfoList = [];
    /// <summary>
    /// Holds NetBenchInfo, whereas the field of the same name in NetSealBattleSettingInfo holds
    /// NetWeaponInfo. There, the NetBenchInfo records are in BenchSlotInfoList.
    /// </summary>
    public List<NetBenchInfo> BenchWeaponInfoList = [];
    public List<NetWeaponLiRKSkillInfo> WeaponLiRKSkillList = [];
    public string RawExtData = "";
}

public class LoginRetrieveCollector3Req : VarnoGameRequest<LoginRetrieveCollector3Res>;

public class LoginRetrieveCollector3Res : VarnoGameResponse
{
    public List<NetStageInfo> StageClearList = [];
    public List<NetGalleryInfo> GalleryList = [];
    public List<NetGalleryExpInfo> GalleryExpList = [];
    /// <summary>
    /// A short, so it ends at 32,767, while RetrieveNewMailCountRes.Count is an int. The letters
    /// themselves come through RetrieveMailListReq, apart from those in ReservedMailList.
    /// </summary>
    public short MailListCount;
    public List<NetMailInfo> ReservedMailList = [];
    public List<NetExtraSystemContext> SystemContextList = [];
    public List<NetMissionInfo> CompletedMissionList = [];
    public List<NetResearchInfo> ResearchInfoList = [];
    public List<NetResearchRecord> ResearchRecordList = [];
    public List<NetFreeResearchInfo> FreeResearchInfoList = [];
    public List<NetStageSecretInfo> StageSecretList = [];
    public List<NetTowerBossInfo> TowerBossInfoList = [];
    public List<NetGalleryMainIdInfo> GalleryCardList = [];
    public string RawExtData = "";
}

public class LoginRetrieveCollector4Req : VarnoGameRequest<LoginRetrieveCollector4Res>
{
    public string PushToken = "";
    public string IDFA = "";
}

public class LoginRetrieveCollector4Res : VarnoGameResponse
{
    public List<NetGachaEventRecord> GachaEventRecordList = [];
    public List<NetGachaGuaranteeRecord> GachaGuaranteeRecordList = [];
    public List<NetMultiPlayerGachaInfo> MultiPlayGachaRecordList = [];
    public List<NetShopRecord> ShopRecordList = [];
    public List<NetBoxGachaStatus> BoxGachaStatusList = [];
    public List<NetBREventInfo> BREventInfoList = [];
    public List<NetBannerEx> ExBannerList = [];
    /// <summary>
    /// Whole rows that describe items, not the player's stacks; those are in
    /// LoginRetrieveCollector1Res.ItemList.
    /// </summary>
    public List<NetItemInfoEx> ExItemList = [];
    public List<NetGachaInfoEx> ExGachaInfoList = [];
    public List<NetGachaEventInfoEx> ExGachaEventInfoList = [];
    public List<NetShopInfoEx> ExShopInfoList = [];
    public List<NetEventEx> ExEventList = [];
    public string RawExtData = "";
}
