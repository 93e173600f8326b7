/*
 * Holds research state: free research keeps just its last retrieval, timed research a slot with
 * start and finish, and the record counts per ResearchID.
 */
namespace Varno.Shared;

public class NetFreeResearchInfo : NetData
{
    public int ResearchID;
    public int LastRetrieveTime;
}

public class NetResearchInfo : NetData
{
    public int ResearchID;
    public int Slot;
    public int StartTime;
    public int FinishTime;
}

public class NetResearchRecord : NetData
{
    public int ResearchID;
    public int Count;
    public int TotalCount;
    public int LastReseachTime;
}
