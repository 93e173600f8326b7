namespace Varno.Shared;

/// <summary>Wire data: character.</summary>
public class NetCharacterInfo : NetData
{
    public int CharacterID;
    public sbyte Star;
    public int Skin;
    public int Accessory;
    public sbyte State;
    public int ExpireTime;
    public int PveCount;
    public int PvpCount;
    public int FatiguedValue;
    public sbyte Favorite;
}

/// <summary>Wire data: character skill.</summary>
public class NetCharacterSkillInfo : NetData
{
    public int CharacterID;
    public sbyte Slot;
    public short Level;
    public short Extra;
}

/// <summary>Wire data: character skin.</summary>
public class NetCharacterSkinInfo : NetData
{
    public int CharacterID;
    public int SkinId;
}

/// <summary>Wire data: character dnainfo.</summary>
public class NetCharacterDNAInfo : NetData
{
    public int CharacterID;
    public int SlotID;
    public int SkillID;
    public int PulledSkillID;
}

/// <summary>Wire data: character dnalink.</summary>
public class NetCharacterDNALinkInfo : NetData
{
    public int CharacterID;
    public int LinkedCharacterID;
    public List<sbyte> LinkedSlotID = [];
}

/// <summary>Wire data: dnatransfer unit.</summary>
public class NetDNATransferUnit : NetData
{
    public int ItemID;
    public int ItemCount;
}

/// <summary>Wire data: character passive skill.</summary>
public class NetCharacterPassiveSkillInfo : NetData
{
    public int CharacterID;
    public int SkillID;
    public sbyte Level;
}
