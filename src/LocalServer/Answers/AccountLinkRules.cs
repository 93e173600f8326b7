namespace Varno.LocalServer;

/// <summary>Accounts live on this machine alone: none is tied to another, and none moves.</summary>
internal sealed class AccountLinkRules : AnswerRules
{
    public RetrieveSNSLinkUIDRes Answer(RetrieveSNSLinkUIDReq _, Call call) => new() { Code = (int)Code.ACCOUNT_SNSLINK_CANNOT_RETRIEVE_SNS_INFO };
    public AuthorizeInheritCodeRes Answer(AuthorizeInheritCodeReq _, Call call) => new() { Code = (int)Code.ACCOUNT_INHERIT_AUTHORIZE_TRY_AGAIN };
    public SNSLinkRes Answer(SNSLinkReq _, Call call) => new() { Code = (int)Code.ACCOUNT_SNSLINK_INVALID_SOURCETYPE };
    public RetrieveSNSLinkInfoRes Answer(RetrieveSNSLinkInfoReq _, Call call) => new();
    public CancelSNSLinkRes Answer(CancelSNSLinkReq _, Call call) => new() { Code = (int)Code.ACCOUNT_CANCELLINK_NO_VALID_LINK };
}
