/*
 * Requests that act on one character, each tied to its answer by the type argument. A request
 * names its target by ID, with a slot or skin where needed, and the answer brings back the record
 * concerned, often with an ItemList beside it. The single records are null until set, so check
 * IsAccepted and null before reading them. The ID is spelled CharacterId here but CharacterID in
 * the records, which matters to code that matches fields by name.
 */
namespace Varno.Shared;

public class CharacterStandbyReq : VarnoGameRequest<CharacterStandbyRes>
{
    public int CharacterId;
}

public class CharacterStandbyRes : VarnoGameResponse
{
    /// <summary>
    /// The whole player and not a character, because the character on standby is kept in
    /// NetPlayerInfo.StandbyChara.
    /// </summary>
    public NetPlayerInfo? PlayerInfo;
}

public class CharacterUnlockReq : VarnoGameRequest<CharacterUnlockRes>
{
    public int CharacterId;
}

public class CharacterUnlockRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
    /// <summary>
    /// A list, where the answers about one slot hold a single record: an unlock can bring several
    /// skills at once.
    /// </summary>
    public List<NetCharacterSkillInfo> CharacterSkillList = [];
    public List<NetItemInfo> ItemList = [];
}

public class CharacterUnlockSkillSlotReq : VarnoGameRequest<CharacterUnlockSkillSlotRes>
{
    public int CharacterId;
    public sbyte SkillSlot;
}

public class CharacterUnlockSkillSlotRes : VarnoGameResponse
{
    public NetCharacterSkillInfo? CharacterSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

public class CharacterSetEnhanceSkillReq : VarnoGameRequest<CharacterSetEnhanceSkillRes>
{
    public int CharacterId;
    public sbyte SkillSlot;
    public sbyte EnhanceSlot;
}

public class CharacterSetEnhanceSkillRes : VarnoGameResponse
{
    public NetCharacterSkillInfo? CharacterSkillInfo;
}

public class CharacterUpgradeSkillReq : VarnoGameRequest<CharacterUpgradeSkillRes>
{
    public int CharacterId;
    public sbyte SkillSlot;
    /// <summary>
    /// Narrower than NetCharacterSkillInfo.Level, which is a short: a level above 127 can't be
    /// asked for.
    /// </summary>
    public sbyte TargetSkillLevel;
}

public class CharacterUpgradeSkillRes : VarnoGameResponse
{
    public NetCharacterSkillInfo? CharacterSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

public class CharacterUpgradeStarReq : VarnoGameRequest<CharacterUpgradeStarRes>
{
    public int CharacterId;
    public int UpgradeId;
}

public class CharacterUpgradeStarRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
    public List<NetItemInfo> ItemList = [];
}

public class CharacterSkinSetReq : VarnoGameRequest<CharacterSkinSetRes>
{
    public int CharacterId;
    public int SkinId;
}

public class CharacterSkinSetRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
}

public class CharacterUnlockSkinReq : VarnoGameRequest<CharacterUnlockSkinRes>
{
    public int CharacterId;
    public int SkinId;
}

public class CharacterUnlockSkinRes : VarnoGameResponse
{
    /// <summary>
    /// A record of its own, while CharacterSkinSetRes returns the character with its Skin.
    /// Unlocking a skin and wearing it are separate requests.
    /// </summary>
    public NetCharacterSkinInfo? CharacterSkinInfo;
    public List<NetItemInfo> ItemList = [];
}

public class CharacterDNAAnalyzeReq : VarnoGameRequest<CharacterDNAAnalyzeRes>
{
    public int DNAId;
}

public class CharacterDNAAnalyzeRes : VarnoGameResponse
{
    /// <summary>
    /// Its CharacterID and SlotID are what ConfirmDNAAnalyzeReq needs next; SkillID and
    /// PulledSkillID stand side by side in it.
    /// </summary>
    public NetCharacterDNAInfo? CharacterDNAInfo;
    public List<NetItemInfo> ItemList = [];
}

public class ConfirmDNAAnalyzeReq : VarnoGameRequest<ConfirmDNAAnalyzeRes>
{
    public int CharacterId;
    public int SlotId;
    public sbyte ConfirmUseNewSkill;
}

public class ConfirmDNAAnalyzeRes : VarnoGameResponse
{
    public NetCharacterDNAInfo? CharacterDNAInfo;
}

public class CharacterDNALinkReq : VarnoGameRequest<CharacterDNALinkRes>
{
    public int CharacterId;
    public int BeLinkCharacterId;
    public List<sbyte> UseSPItemSlotId = [];
}

public class CharacterDNALinkRes : VarnoGameResponse
{
    public NetCharacterDNALinkInfo? CharacterDNALinkInfo;
    public List<NetItemInfo> ItemList = [];
}

public class FavoriteCharacterReq : VarnoGameRequest<FavoriteCharacterRes>
{
    public int CharacterId;
}

public class FavoriteCharacterRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
}
