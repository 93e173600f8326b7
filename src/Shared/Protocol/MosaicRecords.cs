/*
 * Records of the record grid: the player, the others on it, the map and the logs. The player and
 * others hold their position as a nested coordinate, while cells and events on the map carry X and
 * Y themselves, so comparing them means comparing both numbers.
 */
namespace Varno.Shared;

public class NetCommonCoordinateInfo : NetData
{
    public int X;
    public int Y;
}

public class NetRecordGridPlayerInfo : NetData
{
    /// <summary>
    /// Never null as created, but X and Y are then 0, which looks the same as a real position at 0,
    /// 0.
    /// </summary>
    public NetCommonCoordinateInfo CurrentPositionInfo = new();
    public List<NetCommonCoordinateInfo> FinishPositionList = [];
    public int ActionPoint;
    public int ActionPointTimer;
    public int BattlePoint;
    public int ExplorePoint;
    public int ExtraSuccessRate;
    public List<int> CharacterList = [];
    public List<int> WeaponList = [];
    public List<NetRecordGridRandomEventInfo> RandomEventList = [];
    public sbyte Rank;
}

public class NetRecordGridRandomEventInfo : NetData
{
    public int ID;
    public int Count;
}

public class NetRecordGridOtherPlayerInfo : NetData
{
    public string NickName = "";
    public int CharacterID;
    public NetCommonCoordinateInfo CurrentPositionInfo = new();
    public sbyte Rank;
    public string PlayerID = "";
}

public class NetRecordGridMapInfo : NetData
{
    public int ID;
    /// <summary>
    /// Cells are listed with their coordinates and not laid out by index, so find one by X and Y
    /// and not by its place in the list.
    /// </summary>
    public List<NetRecordGridCoordinateInfo> GridPositionList = [];
    public List<NetRecordGridMapEventInfo> EventList = [];
    public int ResetTime;
}

public class NetRecordGridCoordinateInfo : NetData
{
    public int X;
    public int Y;
    public int ID;
}

public class NetRecordGridMapEventInfo : NetData
{
    public int X;
    public int Y;
    public int Value;
    public string PlayerID = "";
}

public class NetRecordGridBattleLogInfo : NetData
{
    public int GridID;
    public sbyte Result;
    public int LogTime;
}

public class NetRecordGridAbilityLogInfo : NetData
{
    public int GridID;
    public int LogTime;
}

public class NetRecordGridRandomLogInfo : NetData
{
    public int GridID;
    public int RandomEventID;
    public int Count;
    public int LogTime;
}

/// <summary>
/// Joins the fields of the battle log and the random log in one entry: a result as well as a random
/// event with its count.
/// </summary>
public class NetRecordGridMultiMoveLogInfo : NetData
{
    public int GridID;
    public sbyte Result;
    public int RandomEventID;
    public int Count;
    public int LogTime;
}
