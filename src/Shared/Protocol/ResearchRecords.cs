namespace Varno.Shared;

/// <summary>Wire data: free research.</summary>
public class NetFreeResearchInfo : NetData
{
    public int ResearchID;
    public int LastRetrieveTime;
}

/// <summary>Wire data: research.</summary>
public class NetResearchInfo : NetData
{
    public int ResearchID;
    public int Slot;
    public int StartTime;
    public int FinishTime;
}

/// <summary>Wire data: research record.</summary>
public class NetResearchRecord : NetData
{
    public int ResearchID;
    public int Count;
    public int TotalCount;
    public int LastReseachTime;
}
