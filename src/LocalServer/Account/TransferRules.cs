namespace Varno.LocalServer.Account;

/// <summary>Takes accounts along to other games. Who asks is told by the token that comes with the request; whom the request names counts for nothing.</summary>
internal sealed class TransferRules : AnswerRules
{
    private const int ShortestName = 3, LongestName = 20, LongestText = 40;

    /// <summary>A new password, and the code that belongs to it. Whoever has one already must know it.</summary>
    public async Task<IResponse> Answer(AuthorizeInheritCodeReq r, Call call)
    {
        Session own = call.Caller ?? throw new Refusal(Code.SYSTEM_INVALID_TOKEN);
        if (r.NewPassword.Length is < Passwords.Shortest or > Passwords.Longest) throw new Refusal(Code.SYSTEM_DIRTY_BLOCKED);
        Passwords passwords = call.Sessions.Passwords;
        // Others who guess can't keep the owner from changing it.
        string owner = call.Store.Accounts.OwnerOf(own.PlayerId), what = $"own {owner}";
        Credentials? known = call.Store.Accounts.Of(owner);
        if (known is not null && !passwords.IsRight(what, r.OldPassword, known.Secret))
            // Perhaps it has changed already, and the answer got lost.
            return passwords.IsRight(what, r.NewPassword, known.Secret) ? Done(known.Code) : new AuthorizeInheritCodeRes { Code = (int)Code.ACCOUNT_INHERIT_AUTHORIZE_ALREADY_DID };
        if (passwords.Keep(r.NewPassword, replaces: known is not null) is not { } secret) return new AuthorizeInheritCodeRes { Code = (int)Code.ACCOUNT_INHERIT_AUTHORIZE_TRY_AGAIN };
        // Somebody may have taken the account meanwhile.
        return await call.Sessions.Alone(own.PlayerId, () => call.Sessions.IsOpen(own)
            ? Done(call.Store.Accounts.Renew(owner, secret, Short(r.BirthTime), Short(r.Region))) : throw new Refusal(Code.SYSTEM_INVALID_TOKEN));

        static AuthorizeInheritCodeRes Done(string code) => new() { Code = (int)Code.ACCOUNT_INHERIT_AUTHORIZE_SUCCESS, InheritCode = code };
    }

    private static string Short(string text) => AccountRules.Plain(text, LongestText);

    /// <summary>Counts for accounts that can move. Whoever has no password yet tells it together with the first one.</summary>
    public ChangeBirthTimeRes Answer(ChangeBirthTimeReq r, Call call)
    {
        Session own = call.Caller ?? throw new Refusal(Code.SYSTEM_INVALID_TOKEN);
        call.Store.Accounts.Born(call.Store.Accounts.OwnerOf(own.PlayerId), Short(r.BirthTime));
        return new();
    }

    /// <summary>A key for whoever knows a code or a name and its password. Until it is used the account stays where it is.</summary>
    public RetrieveSNSLinkUIDRes Answer(RetrieveSNSLinkUIDReq r, Call call)
    {
        string way = r.Account.Length <= LongestText ? TypedCode.Read(r.Account) : "", password = r.Password.Length <= Passwords.Longest ? r.Password : "";
        Credentials? known = call.Store.Accounts.Find(way);
        // Each way rests for itself: others may know the name and guess, but not the code.
        return call.Sessions.Passwords.IsRight(way, password, known?.Secret) && call.Store.Accounts.Offer(known!) is { } key
            ? new() { Code = (int)Code.ACCOUNT_SNSLINK_SUCCESS, UniqueIdentifier = key, Region = known!.Region }
            : new() { Code = (int)Code.ACCOUNT_SNSLINK_WRONG_PASSWORD };
    }

    /// <summary>The code and the name that lead to whoever asks.</summary>
    public RetrieveSNSLinkInfoRes Answer(RetrieveSNSLinkInfoReq _, Call call)
    {
        Session own = call.Caller ?? throw new Refusal(Code.SYSTEM_INVALID_TOKEN);
        if (call.Store.Accounts.Of(call.Store.Accounts.OwnerOf(own.PlayerId)) is not { } known) return new();
        List<SNSLinkInfo> ways = [new() { SourceType = (sbyte)AccountSourceType.Device, Name = known.Code }];
        if (known.Name.Length > 0) ways.Add(new() { SourceType = (sbyte)AccountSourceType.Limited, Name = known.Name });
        return new() { SNSLinkInfoList = ways };
    }

    /// <summary>A name is one more way to an account that has a password.</summary>
    public VisitorBindRes Answer(VisitorBindReq r, Call call)
    {
        string name = AccountRules.Plain(r.VesaproUid, LongestName);
        if (TypedCode.Read(name).Length < ShortestName) throw new Refusal(Code.SYSTEM_DIRTY_BLOCKED);
        string owner = call.Store.Accounts.OwnerOf(call.Player.Id);
        if (call.Store.Accounts.Of(owner) is null) return new() { Code = (int)Code.ACCOUNT_SNSLINK_WRONG_PASSWORD };
        return new() { Code = (int)(call.Store.Accounts.Name(owner, name) ? Code.ACCOUNT_SNSLINK_SUCCESS : Code.ACCOUNT_SNSLINK_SNS_ALREADY_BE_LINKED) };
    }

    /// <summary>The name is free for others again. Code and password stay.</summary>
    public CancelSNSLinkRes Answer(CancelSNSLinkReq _, Call call)
    {
        Session own = call.Caller ?? throw new Refusal(Code.SYSTEM_INVALID_TOKEN);
        return new() { Code = (int)(call.Store.Accounts.Unname(call.Store.Accounts.OwnerOf(own.PlayerId)) ? Code.ACCOUNT_CANCELLINK_SUCCESS : Code.ACCOUNT_CANCELLINK_NO_VALID_LINK) };
    }
}
