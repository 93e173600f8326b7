/*
 * Defines the messages for an account's inherit code and its SNS links, as plain data without
 * checks or logic. Each request ending in Req is paired by name with an answer ending in Res. The
 * sender fills the request's fields, and text left unset goes out as its initial value, not null.
 */
namespace Varno.Shared;

public class AuthorizeInheritCodeReq : VarnoGlobalRequest
{
    /// <summary>
    /// Starts as "0", which still parses as a number when unset; the later requests start this
    /// field empty.
    /// </summary>
    public string UniqueIdentifier = "0";
    public string NewPassword = "";
    public string BirthTime = "0";
    public string Region = "";
}

public class AuthorizeInheritCodeRes : VarnoGlobalResponse
{
    public string InheritCode = "";
}

public class RetrieveSNSLinkUIDReq : VarnoGlobalRequest
{
    public string Account = "";
    public string Password = "";
    /// <summary>
    /// Has the underlying type of AccountSourceType; unset it is 0, which is None there.
    /// </summary>
    public sbyte SourceType;
}

public class RetrieveSNSLinkUIDRes : VarnoGlobalResponse
{
    public string UniqueIdentifier = "0";
    public string BirthTime = "0";
    public string Region = "";
}

public class RetrieveSNSLinkInfoReq : VarnoGlobalRequest
{
    public string UniqueIdentifier = "";
}

public class RetrieveSNSLinkInfoRes : VarnoGlobalResponse
{
    /// <summary>
    /// Starts as an empty list, so it can be looped over even if nothing was added.
    /// </summary>
    public List<SNSLinkInfo> SNSLinkInfoList = [];
}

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

public class SNSLinkRes : VarnoGlobalResponse
{
    public string SNSName = "";
    public string Result = "";
}

public class CancelSNSLinkReq : VarnoGlobalRequest
{
    public string UniqueIdentifier = "";
    public sbyte SourceType;
}

/// <summary>
/// Adds no fields, so whatever the caller learns comes from VarnoGlobalResponse.
/// </summary>
public class CancelSNSLinkRes : VarnoGlobalResponse;
