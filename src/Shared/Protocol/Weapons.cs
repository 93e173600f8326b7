/*
 * Messages that change weapons and the chips in them. Each request names its response type through
 * the generic argument of VarnoGameRequest, so the two are changed as a pair. Requests carry IDs
 * and choices, while responses carry records of the resulting state. Single records are null until
 * they are filled in, whereas lists start out empty, so a reader checks the former for null and
 * the latter for entries.
 */
namespace Varno.Shared;

public class WeaponWieldReq : VarnoGameRequest<WeaponWieldRes>
{
    public int WeaponID;
    public sbyte WieldPart;
}

public class WeaponWieldRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
    public List<NetBenchInfo> BenchWeaponInfoList = [];
}

public class WeaponUnlockReq : VarnoGameRequest<WeaponUnlockRes>
{
    public int WeaponID;
}

public class WeaponUnlockRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public List<NetWeaponExpertInfo> WeaponExpertList = [];
    public List<NetItemInfo> ItemList = [];
}

public class WeaponAddExpReq : VarnoGameRequest<WeaponAddExpRes>
{
    public int WeaponID;
    public List<ItemConsumptionInfo> ItemConsumptionList = [];
}

public class WeaponAddExpRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public List<NetItemInfo> ItemList = [];
}

public class WeaponUpgradeStarReq : VarnoGameRequest<WeaponUpgradeStarRes>
{
    public int WeaponID;
    public int UpgradeId;
}

public class WeaponUpgradeStarRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public List<NetItemInfo> ItemList = [];
}

public class WeaponUnlockSkillSlotReq : VarnoGameRequest<WeaponUnlockSkillSlotRes>
{
    public int WeaponID;
    /// <summary>
    /// Narrower than NetWeaponSkillInfo.Slot, which is an int: copying from here to there widens
    /// implicitly, the other way takes a cast.
    /// </summary>
    public sbyte SkillSlot;
}

public class WeaponUnlockSkillSlotRes : VarnoGameResponse
{
    public NetWeaponSkillInfo? WeaponSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

public class WeaponExpertUpReq : VarnoGameRequest<WeaponExpertUpRes>
{
    public int WeaponID;
    /// <summary>
    /// Signed here but an unsigned byte in NetWeaponExpertInfo, so comparing is fine but assigning
    /// between them takes a cast, and only 0 to 127 means the same in both.
    /// </summary>
    public sbyte ExpertType;
    /// <summary>
    /// A list, so one request can name several upgrades of the same expert type.
    /// </summary>
    public List<int> UpgradeIDList = [];
}

public class WeaponExpertUpRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public NetWeaponExpertInfo? WeaponExpertInfo;
    public List<NetItemInfo> ItemList = [];
}

public class WeaponExpertTransferReq : VarnoGameRequest<WeaponExpertTransferRes>
{
    public int WeaponID;
    public int TransferAmount;
}

public class WeaponExpertTransferRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public List<NetItemInfo> ItemList = [];
}

public class WeaponSkillUpReq : VarnoGameRequest<WeaponSkillUpRes>
{
    public int WeaponID;
    public sbyte SkillSlot;
    /// <summary>
    /// Signed, while NetWeaponSkillInfo.Level is a byte; a level above 127 would not fit here.
    /// </summary>
    public sbyte TargetSkillLevel;
}

public class WeaponSkillUpRes : VarnoGameResponse
{
    public NetWeaponSkillInfo? WeaponSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

public class WeaponChipSetReq : VarnoGameRequest<WeaponChipSetRes>
{
    public int WeaponID;
    public int ChipID;
    public sbyte SetState;
}

public class WeaponChipSetRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
}

/// <summary>
/// Works from the chip's side: one chip with lists of weapons to add and to remove, where
/// WeaponChipSetReq names one weapon and one chip. The answer is therefore a list of weapons.
/// </summary>
public class EquipChipReq : VarnoGameRequest<EquipChipRes>
{
    public int ChipID;
    public List<NetWeaponIDInfo> AddWeaponIDList = [];
    public List<NetWeaponIDInfo> RemoveWeaponIDList = [];
}

public class EquipChipRes : VarnoGameResponse
{
    public List<NetWeaponInfo> WeaponList = [];
}

public class WeaponResetReq : VarnoGameRequest<WeaponResetRes>
{
    public int WeaponID;
    public sbyte ResetType;
}

public class WeaponResetRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    /// <summary>
    /// A reset answers with lists of expert and skill records, unlike the upgrade messages, which
    /// return one such record at a time.
    /// </summary>
    public List<NetWeaponExpertInfo> WeaponExpertList = [];
    public List<NetWeaponSkillInfo> WeaponSkillList = [];
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

public class PullWeaponLiRKSkillReq : VarnoGameRequest<PullWeaponLiRKSkillRes>
{
    public int WeaponID;
    public sbyte UseSpecialItem;
}

public class PullWeaponLiRKSkillRes : VarnoGameResponse
{
    /// <summary>
    /// Has the same type as in ConfirmWeaponLiRKSkillRes, and holds SkillID and PulledSkillID side
    /// by side, so both can be shown before a choice is sent.
    /// </summary>
    public NetWeaponLiRKSkillInfo? LiRKSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

public class ConfirmWeaponLiRKSkillReq : VarnoGameRequest<ConfirmWeaponLiRKSkillRes>
{
    public int WeaponID;
    public sbyte ConfirmUseNewSkill;
}

public class ConfirmWeaponLiRKSkillRes : VarnoGameResponse
{
    public NetWeaponLiRKSkillInfo? LiRKSkillInfo;
}

/// <summary>
/// Sends no wanted state, only the weapon; the resulting mark is read from Favorite in the returned
/// record.
/// </summary>
public class FavoriteWeaponReq : VarnoGameRequest<FavoriteWeaponRes>
{
    public int WeaponID;
}

public class FavoriteWeaponRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
}
