/*
 * Holds a player's season standing and the record of one past duel, plus the possible ends of a
 * duel.
 */
namespace Varno.Shared;

public class NetSeasonInfo : NetData
{
    public int SeasonID;
    public int Score;
    public int SeasonHighestScore;
    public sbyte HaveReward;
}

/// <summary>How a duel has ended for a player, as season records tell it.</summary>
public enum DuelEnd { Lost, Won, Drawn }

public class NetPVPRecord : NetData
{
    public int PVPType;
    /// <summary>
    /// Characters and weapons are spread over separate lists of ID, star and skin. Nothing here
    /// ties their lengths together, so check an index against the list it is used on.
    /// </summary>
    public List<int> CharacterIDList = [];
    public List<int> CharacterStarList = [];
    public List<int> CharacterSkinList = [];
    public List<int> WeaponIDList = [];
    public List<int> WeaponStarList = [];
    public List<int> WeaponSkinList = [];
    public int KillCount;
    public int BeKilledCount;
    public int Result;
    public int BattleStartTime;
}
