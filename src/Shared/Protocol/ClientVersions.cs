/*
 * Carries the version check, the patch versions per platform and the notice addresses. These
 * messages use the global base classes, which take no response type, so only the matching names
 * tie a request to its response.
 */
namespace Varno.Shared;

public class CheckClientVersionReq : VarnoGlobalRequest
{
    public string AppVersion = "";
}

public class CheckClientVersionRes : VarnoGlobalResponse
{
    public string Status = "";
}

public class RetrievePatchVersionReq : VarnoGlobalRequest;

public class RetrievePatchVersionRes : VarnoGlobalResponse
{
    /// <summary>
    /// A short, so a patch number above 32767 does not fit.
    /// </summary>
    public short IOS;
    public short Android;
}

public class GetNoticeUrlReq : VarnoGlobalRequest
{
    public string jsonData = "";
}

public class GetNoticeUrlRes : VarnoGlobalResponse
{
    public string loginNoticeUrl = "";
    public string gameNoticeUrl = "";
}
