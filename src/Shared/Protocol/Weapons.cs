namespace Varno.Shared;

/// <summary>Asks: retrieve weapon list.</summary>
public class RetrieveWeaponListReq : VarnoGameRequest<RetrieveWeaponListRes>;

/// <summary>Answers: retrieve weapon list.</summary>
public class RetrieveWeaponListRes : VarnoGameResponse
{
    public List<NetWeaponInfo> WeaponList = [];
    public List<NetWeaponExpertInfo> WeaponExpertList = [];
    public List<NetWeaponSkillInfo> WeaponSkillList = [];
}

/// <summary>Asks: weapon wield.</summary>
public class WeaponWieldReq : VarnoGameRequest<WeaponWieldRes>
{
    public int WeaponID;
    public sbyte WieldPart;
}

/// <summary>Answers: weapon wield.</summary>
public class WeaponWieldRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
    public List<NetBenchInfo> BenchWeaponInfoList = [];
}

/// <summary>Asks: weapon unlock.</summary>
public class WeaponUnlockReq : VarnoGameRequest<WeaponUnlockRes>
{
    public int WeaponID;
}

/// <summary>Answers: weapon unlock.</summary>
public class WeaponUnlockRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public List<NetWeaponExpertInfo> WeaponExpertList = [];
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: weapon add exp.</summary>
public class WeaponAddExpReq : VarnoGameRequest<WeaponAddExpRes>
{
    public int WeaponID;
    public List<ItemConsumptionInfo> ItemConsumptionList = [];
}

/// <summary>Answers: weapon add exp.</summary>
public class WeaponAddExpRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: weapon upgrade star.</summary>
public class WeaponUpgradeStarReq : VarnoGameRequest<WeaponUpgradeStarRes>
{
    public int WeaponID;
    public int UpgradeId;
}

/// <summary>Answers: weapon upgrade star.</summary>
public class WeaponUpgradeStarRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: weapon unlock skill slot.</summary>
public class WeaponUnlockSkillSlotReq : VarnoGameRequest<WeaponUnlockSkillSlotRes>
{
    public int WeaponID;
    public sbyte SkillSlot;
}

/// <summary>Answers: weapon unlock skill slot.</summary>
public class WeaponUnlockSkillSlotRes : VarnoGameResponse
{
    public NetWeaponSkillInfo? WeaponSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: weapon expert up.</summary>
public class WeaponExpertUpReq : VarnoGameRequest<WeaponExpertUpRes>
{
    public int WeaponID;
    public sbyte ExpertType;
    public List<int> UpgradeIDList = [];
}

/// <summary>Answers: weapon expert up.</summary>
public class WeaponExpertUpRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public NetWeaponExpertInfo? WeaponExpertInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: weapon expert transfer.</summary>
public class WeaponExpertTransferReq : VarnoGameRequest<WeaponExpertTransferRes>
{
    public int WeaponID;
    public int TransferAmount;
}

/// <summary>Answers: weapon expert transfer.</summary>
public class WeaponExpertTransferRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: weapon skill up.</summary>
public class WeaponSkillUpReq : VarnoGameRequest<WeaponSkillUpRes>
{
    public int WeaponID;
    public sbyte SkillSlot;
    public sbyte TargetSkillLevel;
}

/// <summary>Answers: weapon skill up.</summary>
public class WeaponSkillUpRes : VarnoGameResponse
{
    public NetWeaponSkillInfo? WeaponSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: weapon chip set.</summary>
public class WeaponChipSetReq : VarnoGameRequest<WeaponChipSetRes>
{
    public int WeaponID;
    public int ChipID;
    public sbyte SetState;
}

/// <summary>Answers: weapon chip set.</summary>
public class WeaponChipSetRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
}

/// <summary>Asks: equip chip.</summary>
public class EquipChipReq : VarnoGameRequest<EquipChipRes>
{
    public int ChipID;
    public List<NetWeaponIDInfo> AddWeaponIDList = [];
    public List<NetWeaponIDInfo> RemoveWeaponIDList = [];
}

/// <summary>Answers: equip chip.</summary>
public class EquipChipRes : VarnoGameResponse
{
    public List<NetWeaponInfo> WeaponList = [];
}

/// <summary>Asks: weapon reset.</summary>
public class WeaponResetReq : VarnoGameRequest<WeaponResetRes>
{
    public int WeaponID;
    public sbyte ResetType;
}

/// <summary>Answers: weapon reset.</summary>
public class WeaponResetRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
    public List<NetWeaponExpertInfo> WeaponExpertList = [];
    public List<NetWeaponSkillInfo> WeaponSkillList = [];
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: pull weapon li rkskill.</summary>
public class PullWeaponLiRKSkillReq : VarnoGameRequest<PullWeaponLiRKSkillRes>
{
    public int WeaponID;
    public sbyte UseSpecialItem;
}

/// <summary>Answers: pull weapon li rkskill.</summary>
public class PullWeaponLiRKSkillRes : VarnoGameResponse
{
    public NetWeaponLiRKSkillInfo? LiRKSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: confirm weapon li rkskill.</summary>
public class ConfirmWeaponLiRKSkillReq : VarnoGameRequest<ConfirmWeaponLiRKSkillRes>
{
    public int WeaponID;
    public sbyte ConfirmUseNewSkill;
}

/// <summary>Answers: confirm weapon li rkskill.</summary>
public class ConfirmWeaponLiRKSkillRes : VarnoGameResponse
{
    public NetWeaponLiRKSkillInfo? LiRKSkillInfo;
}

/// <summary>Asks: favorite weapon.</summary>
public class FavoriteWeaponReq : VarnoGameRequest<FavoriteWeaponRes>
{
    public int WeaponID;
}

/// <summary>Answers: favorite weapon.</summary>
public class FavoriteWeaponRes : VarnoGameResponse
{
    public NetWeaponInfo? WeaponInfo;
}
