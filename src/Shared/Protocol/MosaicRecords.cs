namespace Varno.Shared;

/// <summary>Wire data: common coordinate.</summary>
public class NetCommonCoordinateInfo : NetData
{
    public int X;
    public int Y;
}

/// <summary>Wire data: record grid player.</summary>
public class NetRecordGridPlayerInfo : NetData
{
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

/// <summary>Wire data: record grid random event.</summary>
public class NetRecordGridRandomEventInfo : NetData
{
    public int ID;
    public int Count;
}

/// <summary>Wire data: record grid other player.</summary>
public class NetRecordGridOtherPlayerInfo : NetData
{
    public string NickName = "";
    public int CharacterID;
    public NetCommonCoordinateInfo CurrentPositionInfo = new();
    public sbyte Rank;
    public string PlayerID = "";
}

/// <summary>Wire data: record grid map.</summary>
public class NetRecordGridMapInfo : NetData
{
    public int ID;
    public List<NetRecordGridCoordinateInfo> GridPositionList = [];
    public List<NetRecordGridMapEventInfo> EventList = [];
    public int ResetTime;
}

/// <summary>Wire data: record grid coordinate.</summary>
public class NetRecordGridCoordinateInfo : NetData
{
    public int X;
    public int Y;
    public int ID;
}

/// <summary>Wire data: record grid map event.</summary>
public class NetRecordGridMapEventInfo : NetData
{
    public int X;
    public int Y;
    public int Value;
    public string PlayerID = "";
}

/// <summary>Wire data: record grid battle log.</summary>
public class NetRecordGridBattleLogInfo : NetData
{
    public int GridID;
    public sbyte Result;
    public int LogTime;
}

/// <summary>Wire data: record grid ability log.</summary>
public class NetRecordGridAbilityLogInfo : NetData
{
    public int GridID;
    public int LogTime;
}

/// <summary>Wire data: record grid random log.</summary>
public class NetRecordGridRandomLogInfo : NetData
{
    public int GridID;
    public int RandomEventID;
    public int Count;
    public int LogTime;
}

/// <summary>Wire data: record grid multi move log.</summary>
public class NetRecordGridMultiMoveLogInfo : NetData
{
    public int GridID;
    public sbyte Result;
    public int RandomEventID;
    public int Count;
    public int LogTime;
}
