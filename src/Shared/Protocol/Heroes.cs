namespace Varno.Shared;

public class RetrieveCharacterListReq : VarnoGameRequest;

public class RetrieveCharacterListRes : VarnoGameResponse
{
    public List<NetCharacterInfo> CharacterList = [];
    public List<NetCharacterSkillInfo> CharacterSkillList = [];
}

public class CharacterStandbyReq : VarnoGameRequest
{
    public int CharacterId;
}

public class CharacterStandbyRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

public class CharacterUnlockReq : VarnoGameRequest
{
    public int CharacterId;
}

public class CharacterUnlockRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
    public List<NetCharacterSkillInfo> CharacterSkillList = [];
    public List<NetItemInfo> ItemList = [];
}

public class CharacterUnlockSkillSlotReq : VarnoGameRequest
{
    public int CharacterId;
    public sbyte SkillSlot;
}

public class CharacterUnlockSkillSlotRes : VarnoGameResponse
{
    public NetCharacterSkillInfo? CharacterSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

public class CharacterSetEnhanceSkillReq : VarnoGameRequest
{
    public int CharacterId;
    public sbyte SkillSlot;
    public sbyte EnhanceSlot;
}

public class CharacterSetEnhanceSkillRes : VarnoGameResponse
{
    public NetCharacterSkillInfo? CharacterSkillInfo;
}

public class CharacterUpgradeSkillReq : VarnoGameRequest
{
    public int CharacterId;
    public sbyte SkillSlot;
    public sbyte TargetSkillLevel;
}

public class CharacterUpgradeSkillRes : VarnoGameResponse
{
    public NetCharacterSkillInfo? CharacterSkillInfo;
    public List<NetItemInfo> ItemList = [];
}

public class CharacterUpgradeStarReq : VarnoGameRequest
{
    public int CharacterId;
    public int UpgradeId;
}

public class CharacterUpgradeStarRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
    public List<NetItemInfo> ItemList = [];
}

public class CharacterSkinSetReq : VarnoGameRequest
{
    public int CharacterId;
    public int SkinId;
}

public class CharacterSkinSetRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
}

public class CharacterUnlockSkinReq : VarnoGameRequest
{
    public int CharacterId;
    public int SkinId;
}

public class CharacterUnlockSkinRes : VarnoGameResponse
{
    public NetCharacterSkinInfo? CharacterSkinInfo;
    public List<NetItemInfo> ItemList = [];
}

public class CharacterDNAAnalyzeReq : VarnoGameRequest
{
    public int DNAId;
}

public class CharacterDNAAnalyzeRes : VarnoGameResponse
{
    public NetCharacterDNAInfo? CharacterDNAInfo;
    public List<NetItemInfo> ItemList = [];
}

public class ConfirmDNAAnalyzeReq : VarnoGameRequest
{
    public int CharacterId;
    public int SlotId;
    public sbyte ConfirmUseNewSkill;
}

public class ConfirmDNAAnalyzeRes : VarnoGameResponse
{
    public NetCharacterDNAInfo? CharacterDNAInfo;
}

public class CharacterDNALinkReq : VarnoGameRequest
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

public class FavoriteCharacterReq : VarnoGameRequest
{
    public int CharacterId;
}

public class FavoriteCharacterRes : VarnoGameResponse
{
    public NetCharacterInfo? CharacterInfo;
}
