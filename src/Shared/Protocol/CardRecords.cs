/*
 * Describes a card, its slot on a character and its slot in a numbered deployment; CardSeqID is
 * the key that joins these records.
 */
namespace Varno.Shared;

public class NetCardInfo : NetData
{
    /// <summary>
    /// Card requests pick a card by this number, not by CardID. Both are int, so a mix-up still
    /// compiles.
    /// </summary>
    public int CardSeqID;
    public int CardID;
    public int Exp;
    public sbyte Star;
    public sbyte Protected;
    public sbyte Favorite;
}

public class NetCharacterCardSlotInfo : NetData
{
    public int CharacterID;
    public sbyte CharacterCardSlot;
    public int CardSeqID;
}

public class NetCardDeployInfo : NetData
{
    public int DeployId;
    public sbyte CardSlot;
    public int CardSeqID;
}

public class NetCardDeployNameInfo : NetData
{
    public int DeployId;
    public string SlotName = "";
}
