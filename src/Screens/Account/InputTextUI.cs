using Varno.Game.Account;

namespace Varno.Screens.Account;

/// <summary>Asks for a short text that others may see, and once more whether it is right.</summary>
public abstract class NamingUI : VarnoUIBase
{
    private const int UsualLimit = 10;

    [Bound] protected InputField inputField = null!;

    private Action<string>? m_cb;

    /// <summary>What the name is for.</summary>
    protected virtual string Title => Texts.GetStr("INPUT_NAME_CONFIRM");

    /// <summary>The limit is the given one, or that of the layout.</summary>
    protected void Begin(Action<string>? callback, string text, int limit = 0)
    {
        m_cb = callback;
        inputField.Validate = TypingRules.Name(limit > 0 ? limit : inputField.Limit > 0 ? inputField.Limit : UsualLimit);
        inputField.Limit = 0;                              // a proposed text may be longer
        inputField.Value = text;
    }

    public void OnClickOKBtn()
    {
        string text = inputField.Value;
        if (text.All(c => c is ' ' or '\u3000' or '\u00a0'))
        {
            PlayUISE(SystemSE.ERROR);
            VarnoGameManager.ShowTipDialogByKey("INPUT_NAME_EMPTY");
            UIManager.OfferLine(this);
            return;
        }
        if (VarnoDataReader.Instance.IsContainForbiddenName(text, true))
        {
            VarnoGameManager.Instance.ShowConfirmMsg("NAME_ERROR");
            return;
        }
        UI.Open(CommonUI.Urgent, box =>
        {
            box.YesSE = SystemSE.NONE;
            box.SetupYesNO(Title, Texts.GetStr("INPUT_NAME_CONFIRM_TIP", text), Texts.GetStr("INPUT_NAME_CONFIRM_YES"), Texts.GetStr("INPUT_NAME_CONFIRM_NO"), () =>
            {
                CloseSE = SystemSE.OK;
                m_cb.CheckTargetToInvoke(text);
                OnClickCloseBtn();
            }, null);
        });
    }
}

/// <summary>Asks what something shall be called.</summary>
public sealed class InputTextUI : NamingUI
{
    public static readonly ScreenId<InputTextUI> Id = new("UI_InputText");

    [Bound] private Text TextTitle = null!;

    protected override string Title => TextTitle.Value;

    public void Setup(Action<string>? callback, string title, string text, int limit)
    {
        TextTitle.Value = title;
        Begin(callback, text, limit);
    }
}

/// <summary>Asks for the player's name, and has ideas.</summary>
public sealed class InputNameUI : NamingUI, INameScreen
{
    [Bound] private Text textDesc = null!;

    /// <summary>Without a name one is proposed.</summary>
    public void Setup(Action<string>? callback, string name)
    {
        textDesc.SceneObject.IsOn = name.Length == 0;
        Begin(callback, name.Length > 0 ? name : CreateRandomName());
    }

    public void OnClickRandomBtn()
    {
        PlayUISE(SystemSE.SELECT);
        inputField.Value = CreateRandomName();
    }

    private static string CreateRandomName()
    {
        Dictionary<string, LOCALIZATION_TABLE> words = VarnoTextDataManager.Instance.RANDOMNAME_TABLE_DICT;
        string Word(string kind) => VarnoGameUtility.GetL10nValue(words, kind + LooseRandom.Range(1, words.Count / 2 + 1));
        return Word("PREFIX_") + Word("POSTFIX_");
    }
}
