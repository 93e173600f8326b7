namespace Varno.Shared;

/// <summary>Asks: authorize inherit code.</summary>
public class AuthorizeInheritCodeReq : VarnoGlobalRequest
{
    public string UniqueIdentifier = "0";
    public string NewPassword = "";
    public string BirthTime = "0";
    public string Region = "";
}

/// <summary>Answers: authorize inherit code.</summary>
public class AuthorizeInheritCodeRes : VarnoGlobalResponse
{
    public string InheritCode = "";
}

/// <summary>Asks: retrieve snslink uid.</summary>
public class RetrieveSNSLinkUIDReq : VarnoGlobalRequest
{
    public string Account = "";
    public string Password = "";
    public sbyte SourceType;
}

/// <summary>Answers: retrieve snslink uid.</summary>
public class RetrieveSNSLinkUIDRes : VarnoGlobalResponse
{
    public string UniqueIdentifier = "0";
    public string BirthTime = "0";
    public string Region = "";
}

/// <summary>Asks: retrieve snslink info.</summary>
public class RetrieveSNSLinkInfoReq : VarnoGlobalRequest
{
    public string UniqueIdentifier = "";
}

/// <summary>Answers: retrieve snslink info.</summary>
public class RetrieveSNSLinkInfoRes : VarnoGlobalResponse
{
    public List<SNSLinkInfo> SNSLinkInfoList = [];
}

/// <summary>Asks: snslink.</summary>
public class SNSLinkReq : VarnoGlobalRequest
{
    public string Account = "";
    public string Password = "";
    public sbyte SourceType;
    public string UniqueIdentifier = "";
    public string NewPassword = "";
    public string BirthTime = "0";
    public string Region = "";
}

/// <summary>Answers: snslink.</summary>
public class SNSLinkRes : VarnoGlobalResponse
{
    public string SNSName = "";
    public string Result = "";
}

/// <summary>Asks: cancel snslink.</summary>
public class CancelSNSLinkReq : VarnoGlobalRequest
{
    public string UniqueIdentifier = "";
    public sbyte SourceType;
}

/// <summary>Answers: cancel snslink.</summary>
public class CancelSNSLinkRes : VarnoGlobalResponse;
