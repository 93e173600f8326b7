namespace Varno.Shared;

public class NetMailInfo : NetData
{
    public int MailID;
    public sbyte SenderID;
    public int TitleID;
    public int ContextID;
    /// <summary>The key of a name that stands in the title's place, such as that of an event, and the place that the player had there.</summary>
    public string About = "";
    public int Place;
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
