namespace Varno.Screens.Account;

/// <summary>Who plays: somebody whom this profile knows, a new guest, or an account from elsewhere.</summary>
public sealed class SnsUI : VarnoUIBase
{
    public static readonly ScreenId<SnsUI> Id = new("UI_Sns");

    [Bound] private LoopScroll list = null!;
    [Bound] private KnownAccountCell cell = null!;
    [Bound] private SceneObject emptyNote = null!;

    private Callback<bool>? _entered;

    /// <summary>The callback runs when somebody has been chosen and this has closed. It hears whether his town is known, too.</summary>
    public void Setup(Callback<bool>? entered)
    {
        _entered = entered;
        ShowAccounts();
    }

    private void ShowAccounts()
    {
        list.Show(cell, [.. Publisher.Accounts]);
        emptyNote.IsOn = Publisher.Accounts.Count == 0;
        // Arrows begin with an account, not with what begins another one or takes this one off the list.
        LedTo = list.SceneObject.GetBelow<Button>();
    }

    public void OnClickGuest()
    {
        if (Publisher.Accounts.Count == 0) Begin();
        else VarnoGameManager.Instance.ShowCommonMsg("GUEST_LOGIN_CONFIRM", Begin, null);

        void Begin()
        {
            Publisher.AddGuest();
            SNSHelper.SelectBestZone();
            Enter(true);
        }
    }

    public void OnClickTransfer() => UI.Open(AccountInherit.Id, transfer => transfer.Setup(() => Enter(false)));

    public void Enter(bool knowsTown)
    {
        CloseSE = SystemSE.NONE;
        closeCB += () => _entered.CheckTargetToInvoke(knowsTown);
        OnClickCloseBtn();
    }

    public void Forget(KnownAccount account) => CommonUIHelper.ConfirmForGood("ACCOUNT_FORGET", () =>
    {
        Publisher.Forget(account);
        ShowAccounts();
    }, KnownAccountCell.NameOf(account));
}

/// <summary>An account of the list: who it is, and how far along.</summary>
public sealed class KnownAccountCell : ListCell<KnownAccount>
{
    [Bound] private Text textName = null!;
    [Bound] private Text textId = null!;
    [Bound] private Text textLevel = null!;

    private SnsUI Page => SceneObject.GetAbove<SnsUI>()!;

    public static string NameOf(KnownAccount account) => account.Name.Length == 0 ? Texts.GetStr("ACCOUNT_GUEST") : Player.NameOf(account.Name);

    protected override void Show(KnownAccount account)
    {
        textName.Value = NameOf(account);
        textId.Value = account.Id.Length > 0 ? "ID:" + account.Id : "";
        textLevel.Value = account.Level > 0 ? Texts.GetStr("HOME_LEVEL", account.Level) : "";
    }

    public void OnChoose()
    {
        Publisher.Choose(Thing);
        if (Thing.Town > 0) Save.LastChoseServiceZoneID = Thing.Town;
        Page.Enter(Thing.Town > 0);
    }

    public void OnForget() => Page.Forget(Thing);
}

/// <summary>Takes an account along from another game, by its code or its name and the password.</summary>
public sealed class AccountInherit : VarnoUIBase
{
    public static readonly ScreenId<AccountInherit> Id = new("UI_AccountInherit");

    [Bound] private InputField m_inputAccount = null!;
    [Bound] private InputField m_inputPassword = null!;

    private Callback? _taken;

    public void Setup(Callback? taken)
    {
        _taken = taken;
        m_inputPassword.Validate = TypingRules.Password;
    }

    /// <summary>The account stays where it is until its new key logs in: whoever says no has changed nothing.</summary>
    public void OnClickOKBtn()
    {
        if (m_inputAccount.Value.Length == 0 || m_inputPassword.Value.Length == 0)
        {
            PlayUISE(SystemSE.ERROR);
            return;
        }
        SNSHelper.RetrieveSNSLinkUIDReq(m_inputAccount.Value, m_inputPassword.Value, account =>
        {
            if (account is null) VarnoGameManager.Instance.ShowConfirmMsg("INHERIT_FAILED");
            else VarnoGameManager.Instance.ShowCommonMsg("INHERIT_WARNING", () =>
            {
                SNSHelper.TakeOver(account);
                CloseSE = SystemSE.NONE;
                OnClickCloseBtn();
                _taken.CheckTargetToInvoke();
            }, null);
        });
    }
}
