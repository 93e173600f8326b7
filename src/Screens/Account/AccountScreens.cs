using Varno.Screens.Title;

namespace Varno.Screens.Account;

/// <summary>How to log in: as a guest of this device, or with the account of another one.</summary>
public sealed class SnsUI : VarnoUIBase
{
    /// <summary>Whether the last way that was tried led to an account.</summary>
    public bool IsLoginSuccess { get; private set; }

    protected override void OnCreated()
    {
        CloseSE = SystemSE.WINDOW_CLOSE;
        base.OnCreated();
    }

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
        UIManager.Instance.GetUI<TitleNewUI>("UI_Title_3")?.OnClickZoneSelectUI_New(false, null);
        OnClickCloseBtn();
    });
}

/// <summary>Takes over the account of another device by its code and password.</summary>
public sealed class AccountInherit : VarnoUIBase
{
    [Bound] private InputField m_inputAccount = null!;
    [Bound] private InputField m_inputPassword = null!;

    /// <summary>Told the account's id and password.</summary>
    public Action<string, string>? OnAccountInheritSuccess { get; set; }

    public void Setup()
    {
        (CloseSE, _EscapeEvent) = (SystemSE.WINDOW_CLOSE, EscapeEvent.CLOSE_UI);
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
            UIManager.Instance.LoadResourceUI<CommonUI>("UI_CommonMsg", box =>
            {
                box.YesSE = SystemSE.OK;
                box.SetupQuestion("INHERIT_WARNING", () =>
                {
                    VarnoPlayerLocalData.Instance.SaveData.InheritCode = code.ToUpperInvariant();
                    SNSHelper.TakeOver(res);
                    OnClickCloseBtn();
                    OnAccountInheritSuccess.CheckTargetToInvoke(res.UniqueIdentifier, password);
                }, null);
            }, true);
        });
    }
}

/// <summary>Logs in with a name and password that the game's makers give out.</summary>
public sealed class AccountLimited : VarnoUIBase
{
    [Bound] private InputField m_inputAccount = null!;
    [Bound] private InputField m_inputPassword = null!;

    public Action? OnAccountLimitedSuccess { get; set; }

    public void Setup() => _EscapeEvent = EscapeEvent.CLOSE_UI;

    public void OnClickOKBtn()
    {
        if (m_inputAccount.Value.Length == 0)
        {
            PlayUISE(SystemSE.ERROR);
            return;
        }
        PlayerNetManager.Instance.AccountInfo = new() { ID = m_inputAccount.Value, Secret = m_inputPassword.Value, SourceType = AccountSourceType.Limited };
        OnAccountLimitedSuccess.CheckTargetToInvoke();
        CloseSE = SystemSE.NONE;
        PlayUISE(SystemSE.OK);
        OnClickCloseBtn();
    }
}
