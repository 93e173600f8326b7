namespace Varno.Shared;

/// <summary>Asks: retrieve character list.</summary>
public class RetrieveCharacterListReq : VarnoGameRequest<RetrieveCharacterListRes>;

/// <summary>Answers: retrieve character list.</summary>
public class RetrieveCharacterListRes : VarnoGameResponse
{
    public List<NetCharacterInfo> CharacterList = [];
    public List<NetCharacterSkillInfo> CharacterSkillList = [];
}

/// <summary>Asks: character standby.</summary>
public class CharacterStandbyReq : VarnoGameRequest<CharacterStandbyRes>
{
    public int CharacterId;
}

/// <summary>Answers: character standby.</summary>
public class CharacterStandbyRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

/// <summary>Asks: character unlock.</summary>
public class CharacterUnlockReq : VarnoGameRequest<CharacterUnlockRes>
{
    public int CharacterId;
}

/// <summary>Answers: character unlock.</summary>
public class CharacterUnlockRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
    public List<NetCharacterSkillInfo> CharacterSkillList = [];
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: character unlock skill slot.</summary>
public class CharacterUnlockSkillSlotReq : VarnoGameRequest<CharacterUnlockSkillSlotRes>
{
    public int CharacterId;
    public sbyte SkillSlot;
}

/// <summary>Answers: character unlock skill slot.</summary>
public class CharacterUnlockSkillSlotRes : VarnoGameResponse
{
    public NetCharacterSkillInfo? CharacterSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: character set enhance skill.</summary>
public class CharacterSetEnhanceSkillReq : VarnoGameRequest<CharacterSetEnhanceSkillRes>
{
    public int CharacterId;
    public sbyte SkillSlot;
    public sbyte EnhanceSlot;
}

/// <summary>Answers: character set enhance skill.</summary>
public class CharacterSetEnhanceSkillRes : VarnoGameResponse
{
    public NetCharacterSkillInfo? CharacterSkillInfo;
}

/// <summary>Asks: character upgrade skill.</summary>
public class CharacterUpgradeSkillReq : VarnoGameRequest<CharacterUpgradeSkillRes>
{
    public int CharacterId;
    public sbyte SkillSlot;
    public sbyte TargetSkillLevel;
}

/// <summary>Answers: character upgrade skill.</summary>
public class CharacterUpgradeSkillRes : VarnoGameResponse
{
    public NetCharacterSkillInfo? CharacterSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: character upgrade star.</summary>
public class CharacterUpgradeStarReq : VarnoGameRequest<CharacterUpgradeStarRes>
{
    public int CharacterId;
    public int UpgradeId;
}

/// <summary>Answers: character upgrade star.</summary>
public class CharacterUpgradeStarRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: character skin set.</summary>
public class CharacterSkinSetReq : VarnoGameRequest<CharacterSkinSetRes>
{
    public int CharacterId;
    public int SkinId;
}

/// <summary>Answers: character skin set.</summary>
public class CharacterSkinSetRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
}

/// <summary>Asks: character unlock skin.</summary>
public class CharacterUnlockSkinReq : VarnoGameRequest<CharacterUnlockSkinRes>
{
    public int CharacterId;
    public int SkinId;
}

/// <summary>Answers: character unlock skin.</summary>
public class CharacterUnlockSkinRes : VarnoGameResponse
{
    public NetCharacterSkinInfo? CharacterSkinInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: character dnaanalyze.</summary>
public class CharacterDNAAnalyzeReq : VarnoGameRequest<CharacterDNAAnalyzeRes>
{
    public int DNAId;
}

/// <summary>Answers: character dnaanalyze.</summary>
public class CharacterDNAAnalyzeRes : VarnoGameResponse
{
    public NetCharacterDNAInfo? CharacterDNAInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: confirm dnaanalyze.</summary>
public class ConfirmDNAAnalyzeReq : VarnoGameRequest<ConfirmDNAAnalyzeRes>
{
    public int CharacterId;
    public int SlotId;
    public sbyte ConfirmUseNewSkill;
}

/// <summary>Answers: confirm dnaanalyze.</summary>
public class ConfirmDNAAnalyzeRes : VarnoGameResponse
{
    public NetCharacterDNAInfo? CharacterDNAInfo;
}

/// <summary>Asks: character dnalink.</summary>
public class CharacterDNALinkReq : VarnoGameRequest<CharacterDNALinkRes>
{
    public int CharacterId;
    public int BeLinkCharacterId;
    public List<sbyte> UseSPItemSlotId = [];
}

/// <summary>Answers: character dnalink.</summary>
public class CharacterDNALinkRes : VarnoGameResponse
{
    public NetCharacterDNALinkInfo? CharacterDNALinkInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: favorite character.</summary>
public class FavoriteCharacterReq : VarnoGameRequest<FavoriteCharacterRes>
{
    public int CharacterId;
}

/// <summary>Answers: favorite character.</summary>
public class FavoriteCharacterRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
}
