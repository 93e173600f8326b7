/*
 * Gathers the server's records about the player into entries that outlast a single answer:
 * PlayerNetManager looks an entry up by its id and puts the new record into it, so code that holds
 * the entry sees the change. An entry can exist before its main record does, because skills and
 * the like arrive as records of their own, so readers must expect null. Weapons and stages merge
 * what they get into lists without doubling it. Setting an item or a moonstrike also raises static
 * marks, which speak for all such entries together.
 */
namespace Varno.Game;

/// <summary>Who signs in, and how.</summary>
public sealed class AccountInfo
{
    public string? ID;
    public AccountSourceType SourceType = AccountSourceType.Device;
}

/// <summary>A hero with skills, skins and recipe.</summary>
public sealed class CharacterInfo
{
    public NetCharacterInfo? netInfo;
    public Better.Dictionary<CharacterSkillSlot, NetCharacterSkillInfo> netSkillDic = [];
    /// <summary>
    /// Holds only the ids. The full skin records lie in the manager's mmapSkin, and this list
    /// decides whether a skin is added there, so the two must be emptied together.
    /// </summary>
    public List<int> netSkinList = [];
    public Better.Dictionary<int, NetCharacterDNAInfo> netDNAInfoDic = [];
    public NetCharacterDNALinkInfo? netDNALinkInfo;
}

/// <summary>A weapon with its expert levels and skills.</summary>
public sealed class WeaponInfo
{
    public NetWeaponInfo? netInfo;
    public List<NetWeaponExpertInfo>? netExpertInfos;
    public List<NetWeaponSkillInfo>? netSkillInfos;
    public NetWeaponLiRKSkillInfo? netLirkSkillInfo;

    /// <summary>Takes over an expert level; one for a weapon that isn't there is dropped.</summary>
    public void AddNetWeaponExpertInfo(NetWeaponExpertInfo info)
    {
        // Needs the weapon's own record first, which is why weapons are registered ahead of expert
        // levels in PlayerNetManager: within one answer the weapon is then already in place.
        if (netInfo is null) return;
        netExpertInfos ??= [];
        if (netInfo.WeaponID != info.WeaponID) return;
        // Only the level is copied into a known record, so there is one record per ExpertType.
        // Type 2 at level 3, followed by type 2 at level 4, leaves a single record at level 4.
        if (netExpertInfos.Find(e => e.ExpertType == info.ExpertType) is { } known) known.ExpertLevel = info.ExpertLevel;
        else netExpertInfos.Add(info);
    }

    /// <summary>Takes over a skill level.</summary>
    public void AddNetWeaponSkillInfo(NetWeaponSkillInfo info)
    {
        // Unlike an expert level, a skill is kept even while netInfo is still null. The list stays
        // null until the first skill, and readers allow for that.
        netSkillInfos ??= [];
        if (netSkillInfos.Find(s => s.Slot == info.Slot) is { } known) known.Level = info.Level;
        else netSkillInfos.Add(info);
    }
}

/// <summary>What the player has done in a stage.</summary>
public sealed class StageInfo
{
    public NetStageInfo? netStageInfo;
    public List<int> StageSecretList = [];

    public void AddStageSecretToList(int nStageSecretID)
    {
        if (!StageSecretList.Contains(nStageSecretID)) StageSecretList.Add(nStageSecretID);
    }
}

/// <summary>What stands on the Shelf.</summary>
public sealed class GalleryInfo
{
    public List<NetGalleryInfo> GalleryList = [];
    public List<NetGalleryExpInfo> GalleryExpList = [];
    public List<NetGalleryMainIdInfo> GalleryCardList = [];
}

/// <summary>What runs in the Lab.</summary>
public sealed class ResearchInfo
{
    public SortedDictionary<int, NetResearchInfo> dicResearch = [];
    public List<NetFreeResearchInfo> listFreeResearch = [];
    public List<NetResearchRecord> listResearchRecord = [];
}

/// <summary>An item. A new count may change what can be strengthened.</summary>
public sealed class ItemInfo
{
    public NetItemInfo? netItemInfo
    {
        get;
        set
        {
            // The marks are raised on each assignment, even of an equal count or null. Changing a
            // field inside the record goes past this setter and raises nothing.
            field = value;
            FinalStrikeInfo.bIsAnyDirty = FinalStrikeInfo.bIsItmeUpdateDirty = true;
        }
    }
}

/// <summary>A moonstrike, with marks that tell the hints what to work out again.</summary>
public sealed class FinalStrikeInfo
{
    public static bool bIsAnyDirty, bIsItmeUpdateDirty;
    public bool bIsDirty, bIsCanStarUp;

    /// <summary>
    /// A static constructor runs before the first use of the class, and that includes ItemInfo's
    /// write to the marks, so the reset is registered before a mark can be raised.
    /// </summary>
    static FinalStrikeInfo() => Statics.OnReset(() => bIsAnyDirty = bIsItmeUpdateDirty = false);

    public NetFinalStrikeInfo? netFinalStrikeInfo
    {
        get;
        set
        {
            // Null is ignored, so a record once set can be replaced but not taken away.
            if (value is null) return;
            field = value;
            // A record with id 0 is stored without raising a mark. Otherwise both this entry and
            // the shared mark are set, while bIsItmeUpdateDirty is left to changes of items.
            if (value.FinalStrikeID != 0) bIsDirty = bIsAnyDirty = true;
        }
    }
}

/// <summary>A shop entry and what was bought of it.</summary>
public sealed class ShopInfo
{
    public NetShopRecord? netShopRecord;
}

public sealed class PlayerInfo { public NetPlayerInfo? netPlayerInfo; }
public sealed class EquipInfo { public NetEquipmentInfo? netEquipmentInfo; }
public sealed class EquipEnhanceInfo { public NetPlayerEquipInfo? netPlayerEquipInfo; }
public sealed class ChipInfo { public NetChipInfo? netChipInfo; }
public sealed class CardInfo { public NetCardInfo? netCardInfo; }
public sealed class MailInfo { public NetMailInfo? netMailInfo; }
public sealed class SystemContext { public NetExtraSystemContext? netSystemContext; }
public sealed class MissionInfo { public NetMissionInfo? netMissionInfo; }
public sealed class MissionProgress { public NetMissionProgressInfo? netMissionProgressInfo; }
public sealed class ChargeInfo { public NetChargeInfo? netChargeInfo; }
public sealed class ServiceInfo { public NetPlayerServiceInfo? netServiceInfo; }
public sealed class GachaInfo { public NetGachaEventRecord? netGachaEventRecord; }
public sealed class GachaSwitchInfo { public NetFunctionSwitch? netFunctionSwitch; }
public sealed class GachaExInfo { public NetGachaInfoEx? netGachaExInfo; }
public sealed class GachaEventExInfo { public NetGachaEventInfoEx? netGachaEventExInfo; }
public sealed class EventExInfo { public NetEventEx? netEventExInfo; }
public sealed class ShopExInfo { public NetShopInfoEx? netShopExInfo; }
public sealed class ItemExInfo { public NetItemInfoEx? netItemExInfo; }
public sealed class BannerExInfo { public NetBannerEx? netBannerExInfo; }
public sealed class BoxGachaStatus { public NetBoxGachaStatus? netBoxGachaStatus; }
public sealed class BenchInfo { public NetBenchInfo? netBenchInfo; }
public sealed class BossRushInfo { public NetBREventInfo? netBRInfo; }
