/*
 * Records of the player, of rewards, and of devices, charges and settings. NetPlayerInfo names its
 * weapons, final strikes and portrait by ID, and the records behind those IDs come in other lists.
 * NetRewardsEntity and NetSealBattleSettingInfo gather such lists from many kinds of records.
 * Their lists start empty, which means nothing to report.
 */
namespace Varno.Shared;

/// <summary>The player as the game server knows them.</summary>
public class NetPlayerInfo : NetData
{
    public string Nickname = "";
    public int StandbyChara;
    public int MainWeaponID;
    public int SubWeaponID;
    /// <summary>
    /// One final strike for each of the two weapons; FSSetupReq picks between them with WieldPart.
    /// </summary>
    public int MainWeaponFSID;
    public int SubWeaponFSID;
    public int ActionPoint;
    public int ActionPointTimer;
    public int Exp;
    /// <summary>
    /// A second pool of points with its own timer, kept apart from ActionPoint.
    /// </summary>
    public int EventActionPoint;
    public int EventActionPointTimer;
    public int PortraitID;
    public int PlayerCreateTime;
    public int TitleID;
}

/// <summary>
/// All that describes one player's loadout in a single record: characters, weapons, equipment,
/// cards, chips and controls. It holds full records next to the IDs in PlayerInfo, so whoever fills
/// it must keep both in agreement, such as MainWeaponInfo with PlayerInfo.MainWeaponID.
/// </summary>
public class NetSealBattleSettingInfo : NetData
{
    public List<NetCharacterInfo> CharacterList = [];
    /// <summary>
    /// Created as an empty record, so a missing weapon shows as default values and not as null.
    /// </summary>
    public NetWeaponInfo MainWeaponInfo = new();
    public NetWeaponInfo SubWeaponInfo = new();
    public List<NetEquipmentInfo> EquipmentList = [];
    public List<NetCharacterSkillInfo> CharacterSkillList = [];
    public List<NetWeaponExpertInfo> WeaponExpertList = [];
    public List<NetWeaponSkillInfo> WeaponSkillList = [];
    public NetPlayerInfo PlayerInfo = new();
    public NetControllerSetting ControllerInfo = new();
    public int PVPScore;
    public List<NetPlayerEquipInfo> PlayerEquipList = [];
    /// <summary>
    /// The bench slots; the weapons in them follow as full records in BenchWeaponInfoList.
    /// </summary>
    public List<NetBenchInfo> BenchSlotInfoList = [];
    public List<NetWeaponInfo> BenchWeaponInfoList = [];
    public List<NetCardInfo> CardInfoList = [];
    public List<NetCharacterCardSlotInfo> CharacterCardSlotInfoList = [];
    public List<NetWeaponLiRKSkillInfo> WeaponLiRKSkillList = [];
    public List<NetCharacterPassiveSkillInfo> ExtraPassiveSkillInfoList = [];
    public List<NetCharacterSkinInfo> TotalCharacterSkinList = [];
    public List<NetFinalStrikeInfo> TotalFSList = [];
    public List<NetChipInfo> TotalChipList = [];
    public List<int> GalleryLevelList = [];
    /// <summary>What burns in his guild's chimney.</summary>
    public List<int> GuildOreList = [];
}

public class NetRewardInfo : NetData
{
    public sbyte RewardType;
    /// <summary>
    /// The gain, not the new total. With 10 of an item and 5 more, Amount is 5, while Stack in
    /// NetRewardsEntity.ItemList is 15.
    /// </summary>
    public int Amount;
    public int RewardID;
    public int GachaID;
    public sbyte IsGachaBonus;
}

/// <summary>What an answer gives: the new state of everything that changed, and the list to show.</summary>
public class NetRewardsEntity : NetData
{
    /// <summary>
    /// Replace stored stacks with these instead of adding them, or what the player already had is
    /// counted twice.
    /// </summary>
    public List<NetItemInfo> ItemList = [];
    public List<NetWeaponInfo> WeaponList = [];
    public List<NetWeaponExpertInfo> WeaponExpertList = [];
    public List<NetCharacterInfo> CharacterList = [];
    public List<NetCharacterSkillInfo> CharacterSkillList = [];
    public List<NetEquipmentInfo> EquipmentList = [];
    public List<NetChipInfo> ChipList = [];
    public List<NetCardInfo> CardList = [];
    /// <summary>
    /// For showing. Adding these amounts on top of the lists above would count each gain again.
    /// </summary>
    public List<NetRewardInfo> RewardList = [];
}

public class NetResetTimeInfo : NetData
{
    public int PreResetTime;
    public int CurrentResetTime;
}

public class NetDeviceInfo : NetData
{
    public string OperatingSystem = "";
    public string DeviceModel = "";
    public string DeviceName = "";
    public string DeviceUniqueId = "";
    public int SystemMemorySize;
    public int GraphicsMemorySize;
    public string GraphicsDeviceName = "";
    public string GraphicsDeviceVersion = "";
}

public class NetChargeInfo : NetData
{
    /// <summary>
    /// The same kind of value as ChargeEnergyReq.ChargeType, and the key to find the right record
    /// in LoginRetrieveCollector2Res.ChargeInfoList.
    /// </summary>
    public sbyte ChargeType;
    public int Count;
    public int LastChargeTime;
}

public class NetPlayerServiceInfo : NetData
{
    public int ServiceID;
    public int ExpireTime;
}

public class NetControllerSetting : NetData
{
    public sbyte JumpClassic;
    public sbyte AutoCharge;
    public sbyte AutoAim;
    public sbyte SlashClassic;
    public sbyte ManualAim;
    public sbyte AimLine;
    public sbyte DClickDash;
}

public class NetFunctionSwitch : NetData
{
    public int switchID;
    /// <summary>
    /// A list, so one switch can have several values, or none at first.
    /// </summary>
    public List<int> switchType = [];
}

/// <summary>
/// Without fields, so an entry in LoginRetrieveCollector1Res.PetList tells nothing beyond its being
/// there.
/// </summary>
public class NetPetInfo : NetData;
