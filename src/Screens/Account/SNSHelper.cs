namespace Varno.Screens.Account;

/// <summary>Prepares with which account and in which town the title logs in, and takes accounts from one game to another. Passwords are sent and nothing else.</summary>
public static class SNSHelper
{
    /// <summary>The account of this installation.</summary>
    public static void UseDeviceAccount() =>
        Net.AccountInfo = new() { ID = Save.UID, SourceType = AccountSourceType.Device };

    /// <summary>One of the recommended towns, by chance. Without any, the choice stays as it is.</summary>
    public static void SelectBestZone()
    {
        GameServerZoneInfo[] best = [.. (ServerConfig.Instance.ServerSetting?.Game ?? []).SelectMany(g => g.Zone).Where(z => z.Best == 1)];
        if (best.Length > 0) Save.LastChoseServiceZoneID = best[LooseRandom.Range(0, best.Length)].ID;
    }

    /// <summary>A code in parts that one can keep in mind.</summary>
    public static string Spaced(string code) => string.Join(' ', code.Chunk(4).Select(part => new string(part)));

    private static void Ask<T>(IRequest request, Action<T> answered) where T : IResponse => GlobalServerService.Instance.SendRequest(request, answered);

    /// <summary>Whom a code or a name belongs to; nobody if the password is another.</summary>
    public static void RetrieveSNSLinkUIDReq(string account, string password, Action<RetrieveSNSLinkUIDRes?> callback) =>
        Ask<RetrieveSNSLinkUIDRes>(new RetrieveSNSLinkUIDReq { Account = account, Password = password, SourceType = (sbyte)AccountSourceType.Device },
            res => callback.CheckTargetToInvoke(res.Code == (int)Code.ACCOUNT_SNSLINK_SUCCESS ? res : null));

    /// <summary>From now on that account plays here. By which name it is known the servers tell later.</summary>
    public static void TakeOver(RetrieveSNSLinkUIDRes account)
    {
        if (account.Region.Length > 0) Save.Locate = account.Region;
        Publisher.Choose(new(account.UniqueIdentifier, Type: ""));
    }

    /// <summary>A new password, and the code with which another game can take the account over.</summary>
    public static void GetInheritCode(string oldPassword, string newPassword, Action<string> callback) => Ask<AuthorizeInheritCodeRes>(new AuthorizeInheritCodeReq
    {
        UniqueIdentifier = Save.CurrentPlayerID, OldPassword = oldPassword, NewPassword = newPassword, BirthTime = Save.Birth, Region = Save.Locate,
    }, res =>
    {
        if (res.Code == (int)Code.ACCOUNT_INHERIT_AUTHORIZE_SUCCESS) callback.CheckTargetToInvoke(res.InheritCode);
        else VarnoGameManager.Instance.ShowConfirmMsg(res.Code == (int)Code.ACCOUNT_INHERIT_AUTHORIZE_ALREADY_DID ? "PASSWORD_WRONG" : "INHERIT_TRY_AGAIN");
    });

    public static void TellBirth() => Ask<ChangeBirthTimeRes>(new ChangeBirthTimeReq { BirthTime = Save.Birth }, _ => { });

    /// <summary>The account's name leads to it no more.</summary>
    public static void CancelSNSLink(Callback done) =>
        Ask<CancelSNSLinkRes>(new CancelSNSLinkReq { SourceType = (sbyte)AccountSourceType.Limited, UniqueIdentifier = Save.CurrentPlayerID }, _ => done.CheckTargetToInvoke());
}
