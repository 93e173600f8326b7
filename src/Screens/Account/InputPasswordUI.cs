namespace Varno.Screens.Account;

/// <summary>Asks for a new password, for a changed one, or for a word without which no account is deleted.</summary>
public sealed class InputPasswordUI : VarnoUIBase
{
    public static readonly ScreenId<InputPasswordUI> Id = new("UI_InputPassword");

    public enum PasswordMode { SETPASSWORD, CHANGEPASSWORD, DELETEACCOUNT }

    /// <summary>Nobody types it by accident.</summary>
    public const string DELETE_ACCOUNT_PASSWORD = "VARNOMENDERS";

    [Bound] private SceneObject m_passwordSet = null!;
    [Bound] private SceneObject m_passwordChangeGroup = null!;
    [Bound] private SceneObject m_passwordDeleteAccountGroup = null!;
    [Bound] private InputField m_inputFieldSet = null!;
    [Bound] private InputField m_inputFieldOld = null!;
    [Bound] private InputField m_inputFieldNew = null!;
    [Bound] private InputField m_inputFieldConfirm = null!;
    [Bound] private InputField m_inputFieldDelete = null!;
    [Bound] private Button m_confirmBtn = null!;
    [Bound] private Text m_titleText = null!;
    [Bound] private Text m_descText = null!;

    private PasswordMode m_currentMode;
    private CallbackObjs? m_callback;

    public void SetupNewPassword(CallbackObjs? callback) => Begin(PasswordMode.SETPASSWORD, callback);
    public void SetupChangePassword(CallbackObjs? callback) => Begin(PasswordMode.CHANGEPASSWORD, callback);

    public void SetupDeletePassword(CallbackObjs? callback)
    {
        Begin(PasswordMode.DELETEACCOUNT, callback);
        m_titleText.Key = "DELAC_TITLE";
        m_descText.Value = DELETE_ACCOUNT_PASSWORD;
    }

    private void Begin(PasswordMode mode, CallbackObjs? callback)
    {
        (m_currentMode, m_callback) = (mode, callback);
        m_passwordSet.IsOn = mode == PasswordMode.SETPASSWORD;
        m_passwordChangeGroup.IsOn = mode == PasswordMode.CHANGEPASSWORD;
        m_passwordDeleteAccountGroup.IsOn = mode == PasswordMode.DELETEACCOUNT;
        foreach (InputField field in new[] { m_inputFieldSet, m_inputFieldOld, m_inputFieldNew, m_inputFieldConfirm, m_inputFieldDelete }) field.Validate = TypingRules.Password;
        m_confirmBtn.Interactable = false;
    }

    public void OnValueChangeSetPassword() => m_confirmBtn.Interactable = m_inputFieldSet.Value.Length > 0;
    public void OnValueChangeDeleteAccount() => m_confirmBtn.Interactable = m_inputFieldDelete.Value == DELETE_ACCOUNT_PASSWORD;

    public void OnValueChangeChangePassword() =>
        m_confirmBtn.Interactable = m_inputFieldOld.Value.Length > 0 && m_inputFieldNew.Value.Length > 0 && m_inputFieldNew.Value == m_inputFieldConfirm.Value;

    public void OnClickOKBtn()
    {
        m_callback.CheckTargetToInvoke(m_currentMode == PasswordMode.CHANGEPASSWORD ? [m_inputFieldOld.Value, m_inputFieldNew.Value] : [m_inputFieldSet.Value]);
        OnClickCloseBtn();
    }
}
