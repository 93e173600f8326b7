namespace Varno.Shared;

public class NetMailInfo : NetData
{
    public int MailID;
    public sbyte SenderID;
    public int TitleID;
    public int ContextID;
    /// <summary>The key of a name that stands in the title's place, such as that of an event, or several with spaces between them, and the place that the player had there.</summary>
    public string About = "";
    public int Place;
    /// <summary>The rank in a season that it pays for, a row of HUNTERRANK_TABLE.</summary>
    public int Rank;
    /// <summary>What doesn't fit into one letter comes in several: which of them this is, and how many there are.</summary>
    public int Part, Parts;
    public int DeliveryTime;
    public int RecycleTime;
    public sbyte AttachmentType1;
    public int AttachmentID1;
    public int AttachmentAmount1;
    public sbyte AttachmentType2;
    public int AttachmentID2;
    public int AttachmentAmount2;
    public sbyte AttachmentType3;
    public int AttachmentID3;
    public int AttachmentAmount3;
    public int ReservedTime;
}

public class NetExtraSystemContext : NetData
{
    public int SystemTextID;
    public string Context = "";
    public sbyte Language;
}
