/*
 * Records of characters and of their skills, skins and DNA. They refer to each other by
 * CharacterID and not by reference, so the lists can arrive apart and are joined by that number.
 */
namespace Varno.Shared;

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

public class NetCharacterSkillInfo : NetData
{
    public int CharacterID;
    public sbyte Slot;
    public short Level;
    public short Extra;
}

public class NetCharacterSkinInfo : NetData
{
    public int CharacterID;
    public int SkinId;
}

public class NetCharacterDNAInfo : NetData
{
    public int CharacterID;
    public int SlotID;
    public int SkillID;
    public int PulledSkillID;
}

public class NetCharacterDNALinkInfo : NetData
{
    public int CharacterID;
    public int LinkedCharacterID;
    /// <summary>
    /// Slots are sbyte here but int in NetCharacterDNAInfo.SlotID, so a slot above 127 would not
    /// fit.
    /// </summary>
    public List<sbyte> LinkedSlotID = [];
}

public class NetDNATransferUnit : NetData
{
    public int ItemID;
    public int ItemCount;
}

public class NetCharacterPassiveSkillInfo : NetData
{
    public int CharacterID;
    public int SkillID;
    public sbyte Level;
}
