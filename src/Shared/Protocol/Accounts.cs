namespace Varno.Shared;

/// <summary>Asks for a new password of the account that sends this, and for the code that belongs to it.</summary>
public class AuthorizeInheritCodeReq : VarnoGlobalRequest
{
    public string UniqueIdentifier = "0";
    /// <summary>The password until now; empty for the first one.</summary>
    public string OldPassword = "";
    public string NewPassword = "";
    public string BirthTime = "0";
    public string Region = "";
}

public class AuthorizeInheritCodeRes : VarnoGlobalResponse
{
    public string InheritCode = "";
}

/// <summary>Asks for a key to the account that a code or a name belongs to.</summary>
public class RetrieveSNSLinkUIDReq : VarnoGlobalRequest
{
    public string Account = "";
    public string Password = "";
    public sbyte SourceType;
}

public class RetrieveSNSLinkUIDRes : VarnoGlobalResponse
{
    public string UniqueIdentifier = "0";
    public string Region = "";
}

/// <summary>Asks what leads to the account that sends this.</summary>
public class RetrieveSNSLinkInfoReq : VarnoGlobalRequest
{
    public string UniqueIdentifier = "";
}

public class RetrieveSNSLinkInfoRes : VarnoGlobalResponse
{
    public List<SNSLinkInfo> SNSLinkInfoList = [];
}

/// <summary>A way to an account: its code, or its name.</summary>
public class SNSLinkInfo
{
    public sbyte SourceType;
    public string Name = "";
}

/// <summary>Tells when whoever sends this was born, so that it moves along with the account.</summary>
public class ChangeBirthTimeReq : VarnoGlobalRequest
{
    public string BirthTime = "0";
}

public class ChangeBirthTimeRes : VarnoGlobalResponse;

/// <summary>Asks that a name leads to the account that sends this no more.</summary>
public class CancelSNSLinkReq : VarnoGlobalRequest
{
    public sbyte SourceType;
    public string UniqueIdentifier = "";
}

public class CancelSNSLinkRes : VarnoGlobalResponse;

/// <summary>Gives a guest's account a name of its own.</summary>
public class VisitorBindReq : VarnoGameRequest<VisitorBindRes>
{
    public string VesaproUid = "";
    public string SdkSourceType = "";
}

public class VisitorBindRes : VarnoGameResponse;

public class DeleteAccountReq : VarnoGameRequest<DeleteAccountRes>
{
    public string Account = "";
}

public class DeleteAccountRes : VarnoGameResponse;
