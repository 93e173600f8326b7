namespace Varno.Shared;

/// <summary>Asks: check client version.</summary>
public class CheckClientVersionReq : VarnoGlobalRequest
{
    public string AppVersion = "";
}

/// <summary>Answers: check client version.</summary>
public class CheckClientVersionRes : VarnoGlobalResponse
{
    public string Status = "";
}

/// <summary>Asks: retrieve patch version.</summary>
public class RetrievePatchVersionReq : VarnoGlobalRequest;

/// <summary>Answers: retrieve patch version.</summary>
public class RetrievePatchVersionRes : VarnoGlobalResponse
{
    public short IOS;
    public short Android;
}

/// <summary>Asks: get notice url.</summary>
public class GetNoticeUrlReq : VarnoGlobalRequest
{
    public string jsonData = "";
}

/// <summary>Answers: get notice url.</summary>
public class GetNoticeUrlRes : VarnoGlobalResponse
{
    public string loginNoticeUrl = "";
    public string gameNoticeUrl = "";
}
