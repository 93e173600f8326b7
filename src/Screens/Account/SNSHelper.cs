namespace Varno.Screens.Account;

/// <summary>An outside account that has signed in and is to be tied to the player's at the next login.</summary>
public sealed record SnsLinkData(AccountSourceType AccountSourceType, string UserID, string AccessToken);

/// <summary>The ways to log in.</summary>
public enum SNS_TYPE { NONE, GUEST, INHERIT }

/// <summary>Prepares with which account the title logs in, and ties accounts to each other. Passwords and tokens are sent and nothing else.</summary>
public sealed class SNSHelper : ManagedSingleton<SNSHelper>
{
    /// <summary>None as long as no account waits to be tied.</summary>
    public SnsLinkData? MyLinkData { get; set; }

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>A transfer tells of its success, and also of its end, as false.</summary>
    public void Login(SNS_TYPE snsType, Action<bool>? callback)
    {
        MyLinkData = null;
        if (snsType != SNS_TYPE.INHERIT)
        {
            UseDeviceAccount();
            callback.CheckTargetToInvoke(true);
            return;
        }
        UI.Open(AccountInherit.Id, transfer => transfer.Setup((id, password) =>
        {
            Net.AccountInfo = new() { ID = id, Secret = password, SourceType = AccountSourceType.Device };
            callback.CheckTargetToInvoke(true);
        }), () => callback.CheckTargetToInvoke(false));
    }

    /// <summary>The account of this installation, with the device's secret.</summary>
    public static void UseDeviceAccount() =>
        Net.AccountInfo = new() { ID = Save.UID, Secret = Device.Data.UniqueId, SourceType = AccountSourceType.Device };

    /// <summary>Goes on after an outside account has signed in: takes over the player that it belongs to, or remembers to tie it.</summary>
    public void SnsLoginSuccess(AccountSourceType sourceType, string userID, string? accessToken, Action<bool>? callback)
    {
        if (string.IsNullOrEmpty(accessToken))
        {
            callback.CheckTargetToInvoke(false);
            return;
        }
        RetrieveSNSLinkUIDReq(userID, accessToken, sourceType, res =>
        {
            if (res.Code == (int)Code.ACCOUNT_SNSLINK_CANNOT_RETRIEVE_SNS_INFO) MyLinkData = new(sourceType, userID, accessToken);
            else if (res.Code == (int)Code.ACCOUNT_SNSLINK_SUCCESS) TakeOver(res);
            callback.CheckTargetToInvoke(res.Code is (int)Code.ACCOUNT_SNSLINK_CANNOT_RETRIEVE_SNS_INFO or (int)Code.ACCOUNT_SNSLINK_SUCCESS);
        });
    }

    /// <summary>From now on this installation is that player's.</summary>
    public static void TakeOver(RetrieveSNSLinkUIDRes account)
    {
        (Save.UID, Save.Birth, Save.Locate) = (account.UniqueIdentifier, account.BirthTime, account.Region);
        VarnoPlayerLocalData.Instance.Save();
    }

    private static void Ask<T>(IRequest request, Action<T> answered) where T : IResponse => GlobalServerService.Instance.SendRequest(request, answered);

    /// <summary>Whose account it is.</summary>
    public static void RetrieveSNSLinkUIDReq(string account, string password, AccountSourceType sourceType, Action<RetrieveSNSLinkUIDRes>? callback) =>
        Ask<RetrieveSNSLinkUIDRes>(new RetrieveSNSLinkUIDReq { Account = account, Password = password, SourceType = (sbyte)sourceType }, res => callback.CheckTargetToInvoke(res));

    /// <summary>A code with which another device can take the account over.</summary>
    public static void GetInheritCode(string newPassword, Action<string>? callback) =>
        Ask<AuthorizeInheritCodeRes>(new AuthorizeInheritCodeReq { NewPassword = newPassword, UniqueIdentifier = Save.UID, BirthTime = Save.Birth, Region = Save.Locate }, res =>
        {
            if (res.Code == (int)Code.ACCOUNT_INHERIT_AUTHORIZE_TRY_AGAIN) VarnoGameManager.Instance.ShowConfirmMsg("INHERIT_TRY_AGAIN");
            else callback.CheckTargetToInvoke(res.InheritCode);
        });

    public static void RetrieveSNSLinkInfoReq(string uid, Action<List<SNSLinkInfo>>? callback) =>
        Ask<RetrieveSNSLinkInfoRes>(new RetrieveSNSLinkInfoReq { UniqueIdentifier = uid }, res => callback.CheckTargetToInvoke(res.SNSLinkInfoList));

    /// <summary>Ties an outside account to the player's.</summary>
    public static void SNSLinkReq(string account, string password, AccountSourceType sourceType, string newPassword, Action<string>? onSuccess, Action<int>? onFail) => Ask<SNSLinkRes>(new SNSLinkReq
    {
        SourceType = (sbyte)sourceType, Account = account, Password = password, NewPassword = newPassword, UniqueIdentifier = Save.UID, BirthTime = Save.Birth, Region = Save.Locate,
    }, res =>
    {
        if (res.Code == (int)Code.ACCOUNT_SNSLINK_SUCCESS) onSuccess.CheckTargetToInvoke(res.SNSName);
        else onFail.CheckTargetToInvoke(res.Code);
    });

    public static void CancelSNSLinkReq(AccountSourceType sourceType, string uid, Callback? callback) =>
        Ask<CancelSNSLinkRes>(new CancelSNSLinkReq { SourceType = (sbyte)sourceType, UniqueIdentifier = uid }, _ => callback.CheckTargetToInvoke());

    /// <summary>One of the recommended towns, by chance. Without any, the choice stays as it is.</summary>
    public void SelectBestZone()
    {
        GameServerZoneInfo[] best = [.. (ServerConfig.Instance.ServerSetting?.Game ?? []).SelectMany(g => g.Zone).Where(z => z.Best == 1)];
        if (best.Length > 0) Save.LastChoseServiceZoneID = best[LooseRandom.Range(0, best.Length)].ID;
    }
}
