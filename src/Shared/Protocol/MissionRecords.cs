namespace Varno.Shared;

/// <summary>Wire data: mission.</summary>
public class NetMissionInfo : NetData
{
    public int MissionID;
    public sbyte Received;
}

/// <summary>Wire data: mission progress.</summary>
public class NetMissionProgressInfo : NetData
{
    public int CounterID;
    public int Count;
}
