/*
 * Missions and their counters, kept apart under different IDs.
 */
namespace Varno.Shared;

public class NetMissionInfo : NetData
{
    public int MissionID;
    public sbyte Received;
}

public class NetMissionProgressInfo : NetData
{
    public int CounterID;
    public int Count;
}
