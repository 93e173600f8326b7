namespace Varno.Shared;

/// <summary>Wire data: card.</summary>
public class NetCardInfo : NetData
{
    public int CardSeqID;
    public int CardID;
    public int Exp;
    public sbyte Star;
    public sbyte Protected;
    public sbyte Favorite;
}

/// <summary>Wire data: character card slot.</summary>
public class NetCharacterCardSlotInfo : NetData
{
    public int CharacterID;
    public sbyte CharacterCardSlot;
    public int CardSeqID;
}

/// <summary>Wire data: card deploy.</summary>
public class NetCardDeployInfo : NetData
{
    public int DeployId;
    public sbyte CardSlot;
    public int CardSeqID;
}

/// <summary>Wire data: card deploy name.</summary>
public class NetCardDeployNameInfo : NetData
{
    public int DeployId;
    public string SlotName = "";
}
