/*
 * Describes a guild errand in a slot: who is sent, its times, and the helper borrowed from another
 * player, if any.
 */
namespace Varno.Shared;

public class NetWantedInfo : NetData
{
    public int WantedID;
    public sbyte Slot;
    public int StartTime;
    public int FinishTime;
    public List<int> CharacterIDs = [];
    public int ResetTime;
    public sbyte Received;
    /// <summary>
    /// Null when no helper is set, so check it before reading the helper's character.
    /// </summary>
    public NetWantedHelpInfo? WantedHelpInfo;
}

public class NetWantedHelpInfo : NetData
{
    public string PlayerID = "";
    public int CharacterID;
    public sbyte CharacterStar;
}
