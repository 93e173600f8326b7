namespace Varno.Screens.Account;

/// <summary>How to log in: as a guest of this device, or with the account of another one.</summary>
public sealed class SnsUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_Sns");

    /// <summary>Whether the last way that was tried led to an account.</summary>
    public bool IsLoginSuccess { get; private set; }

    public void OnClick_VARNO_GUEST() => VarnoGameManager.Instance.ShowCommonMsg("GUEST_LOGIN_CONFIRM", () =>
        SNSHelper.Instance.Login(SNS_TYPE.GUEST, done =>
        {
            IsLoginSuccess = done;
            if (!done) return;
            CloseSE = SystemSE.NONE;
            SNSHelper.Instance.SelectBestZone();
            OnClickCloseBtn();
        }), null);

    public void OnClick_VARNO_ACCOUNT_INHERIT() => SNSHelper.Instance.Login(SNS_TYPE.INHERIT, done =>
    {
        // The end of a transfer is told as well, after its success.
        IsLoginSuccess |= done;
        if (!done) return;
        CloseSE = SystemSE.NONE;
        UI.Find(TitleScreens.Title)?.ChooseTown();
        OnClickCloseBtn();
    });
}

/// <summary>Takes over the account of another device by its code and password.</summary>
public sealed class AccountInherit : VarnoUIBase
{
    public static readonly ScreenId<AccountInherit> Id = new("UI_AccountInherit");

    [Bound] private InputField m_inputAccount = null!;
    [Bound] private InputField m_inputPassword = null!;

    private Action<string, string>? OnAccountInheritSuccess;

    /// <summary>The callback is told the account's id and password.</summary>
    public void Setup(Action<string, string>? taken)
    {
        OnAccountInheritSuccess = taken;
        m_inputPassword.Validate = TypingRules.Password;
    }

    public void OnClickOKBtn()
    {
        (string code, string password) = (m_inputAccount.Value, m_inputPassword.Value);
        if (code.Length == 0 || password.Length == 0)
        {
            PlayUISE(SystemSE.ERROR);
            return;
        }
        SNSHelper.RetrieveSNSLinkUIDReq(code, password, AccountSourceType.Device, res =>
        {
            if (res.Code != (int)Code.ACCOUNT_SNSLINK_SUCCESS)
            {
                VarnoGameManager.Instance.ShowConfirmMsg("INHERIT_FAILED");
                return;
            }
            UI.Open(CommonUI.Urgent, box =>
            {
                box.YesSE = SystemSE.OK;
                box.SetupQuestion("INHERIT_WARNING", () =>
                {
                    Save.InheritCode = code.ToUpperInvariant();
                    SNSHelper.TakeOver(res);
                    OnClickCloseBtn();
                    OnAccountInheritSuccess.CheckTargetToInvoke(res.UniqueIdentifier, password);
                }, null);
            });
        });
    }
}

/// <summary>Logs in with a name and password that the game's makers give out.</summary>
public sealed class AccountLimited : VarnoUIBase
{
    public static readonly ScreenId<AccountLimited> Id = new("UI_AccountLimited");

    [Bound] private InputField m_inputAccount = null!;
    [Bound] private InputField m_inputPassword = null!;

    private Action? OnAccountLimitedSuccess;

    public void Setup(Action? entered) => OnAccountLimitedSuccess = entered;

    public void OnClickOKBtn()
    {
        if (m_inputAccount.Value.Length == 0)
        {
            PlayUISE(SystemSE.ERROR);
            return;
        }
        Net.AccountInfo = new() { ID = m_inputAccount.Value, Secret = m_inputPassword.Value, SourceType = AccountSourceType.Limited };
        OnAccountLimitedSuccess.CheckTargetToInvoke();
        CloseSE = SystemSE.NONE;
        PlayUISE(SystemSE.OK);
        OnClickCloseBtn();
    }
}
