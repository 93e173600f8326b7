namespace Varno.Screens.Account;

/// <summary>Asks for a new password, for a changed one, or for a word without which no account is deleted.</summary>
public sealed class InputPasswordUI : VarnoUIBase
{
    public static readonly ScreenId<InputPasswordUI> Id = new("UI_InputPassword");

    /// <summary>Nobody types it by accident.</summary>
    public const string DELETE_ACCOUNT_PASSWORD = "VARNOMENDERS";
    private const int Shortest = 8;

    [Bound] private SceneObject m_passwordChangeGroup = null!;
    [Bound] private SceneObject m_passwordDeleteAccountGroup = null!;
    [Bound] private InputField m_inputFieldOld = null!;
    [Bound] private InputField m_inputFieldNew = null!;
    [Bound] private InputField m_inputFieldConfirm = null!;
    [Bound] private InputField m_inputFieldDelete = null!;
    [Bound] private Button m_confirmBtn = null!, m_deleteBtn = null!;
    [Bound] private Text m_titleText = null!;
    [Bound] private Text m_descText = null!, m_deleteTip = null!;

    private Action? _done;

    /// <summary>The callback is told the old password, which is empty for the first one, and the new one.</summary>
    public void SetupPassword(bool isFirst, Action<string, string> callback)
    {
        Begin(m_passwordChangeGroup, () => callback(m_inputFieldOld.Value, m_inputFieldNew.Value));
        m_inputFieldOld.SceneObject.IsOn = !isFirst;
    }

    public void SetupDeletePassword(Action callback)
    {
        Begin(m_passwordDeleteAccountGroup, callback);
        m_titleText.Key = "DELAC_TITLE";
        m_deleteTip.Value = Texts.GetStr("DELAC_TIP", DELETE_ACCOUNT_PASSWORD);
    }

    private void Begin(SceneObject group, Action done)
    {
        _done = done;
        foreach (SceneObject one in new[] { m_passwordChangeGroup, m_passwordDeleteAccountGroup }) one.IsOn = one == group;
        foreach (InputField field in new[] { m_inputFieldOld, m_inputFieldNew, m_inputFieldConfirm, m_inputFieldDelete }) field.Validate = TypingRules.Password;
        (m_confirmBtn.SceneObject.IsOn, m_descText.SceneObject.IsOn) = (group == m_passwordChangeGroup, group == m_passwordChangeGroup);
        m_confirmBtn.Interactable = m_deleteBtn.Interactable = false;
    }

    public void OnValueChangeDeleteAccount() => m_deleteBtn.Interactable = m_inputFieldDelete.Value == DELETE_ACCOUNT_PASSWORD;

    /// <summary>Nobody sees what is typed: only whoever has typed it twice knows it.</summary>
    public void OnValueChangePassword() => m_confirmBtn.Interactable =
        (m_inputFieldOld.Value.Length > 0 || !m_inputFieldOld.SceneObject.IsOn) && m_inputFieldNew.Value.Length >= Shortest && m_inputFieldNew.Value == m_inputFieldConfirm.Value;

    /// <summary>Enter has ended the last line. Whoever has mistyped there can mend it at once.</summary>
    public void OnWritten()
    {
        if (!m_confirmBtn.Interactable && !m_deleteBtn.Interactable) (m_passwordChangeGroup.IsOn ? m_inputFieldConfirm : m_inputFieldDelete).Activate();
    }

    public void OnClickOKBtn()
    {
        _done?.Invoke();
        OnClickCloseBtn();
    }
}
