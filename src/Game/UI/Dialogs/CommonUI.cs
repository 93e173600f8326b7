namespace Varno.Game;

/// <summary>The common message: one button to confirm, or two to choose.</summary>
public class CommonUI : VarnoUIBase
{
    public static readonly ScreenId<CommonUI> Id = new("UI_CommonMsg");
    /// <summary>The same above everything else.</summary>
    public static readonly ScreenId<CommonUI> Urgent = new("UI_CommonMsg") { AboveAll = true };
    private const string Danger = "danger";

    [Bound] protected Button btnNo = null!;
    [Bound] private Face btnYes = null!;
    [Bound] protected Text textTitle = null!;
    [Bound] protected Text textDesc = null!;
    [Bound] protected Text textYes = null!;
    [Bound] protected Text textNo = null!;

    private Callback? m_okCb, m_noCb;

    /// <summary>Enter keeps what nobody would get back, also for whoever was brought here by the mouse.</summary>
    public override bool TakesEnter => btnYes.Look != Danger && base.TakesEnter;

    /// <summary>The golden answer changes nothing, so whoever only closes the message gives it.</summary>
    public bool ClosingSaysYes { get; set; }

    /// <summary>It tells what the player waits for, and its only answer gives that up.</summary>
    public bool GivesUp { get; set; }

    public override bool IsSerious => !ClosingSaysYes || GivesUp;

    public SystemSE YesSE { get; set; } = SystemSE.WINDOW_CLOSE;
    /// <summary>Opens and closes without a sound.</summary>
    public bool MuteSE
    {
        get;
        set => (field, OpenSE) = (value, SystemSE.NONE);
    }

    public void SetupConfirm(string title, string text, string yes, Callback? callback)
    {
        Show(title, text, yes, null);
        (m_okCb, m_noCb, ClosingSaysYes, GivesUp) = (callback, null, true, false);
    }

    public void SetupConfirmByKey(string titleKey, string textKey, string yesKey, Callback? callback) => SetupConfirm(Of(titleKey), Of(textKey), Of(yesKey), callback);

    public void SetupYesNO(string title, string text, string yes, string no, Callback? yesCallback, Callback? noCallback)
    {
        Show(title, text, yes, no);
        (m_okCb, m_noCb, ClosingSaysYes) = (yesCallback, noCallback, false);
    }

    public void SetupYesNoByKey(string titleKey, string textKey, string yesKey, string noKey, Callback? yesCallback, Callback? noCallback) =>
        SetupYesNO(Of(titleKey), Of(textKey), Of(yesKey), Of(noKey), yesCallback, noCallback);

    /// <summary>A question by its key. Beside it stand its title and what the buttons do: KEY_TITLE, KEY_YES and KEY_NO.</summary>
    public void SetupQuestion(string key, Callback? yesCallback, Callback? noCallback, params object[] values)
    {
        SetupYesNO(Own("_TITLE", "COMMON_TIP"), Texts.GetStr(key, values), Own("_YES", "COMMON_OK"), Own("_NO", "COMMON_CANCEL"), yesCallback, noCallback);

        string Own(string end, string otherwise) => Of(Texts.IsValidKey(key + end) ? key + end : otherwise);
    }

    /// <summary>Nobody gets back what yes would take: arrows begin with no, and whoever strikes on without reading keeps it.</summary>
    public void SetupForGood(string key, Callback yes, params object[] values)
    {
        YesSE = SystemSE.OK;
        SetupQuestion(key, yes, null, values);
        (LedTo, btnYes.Look) = (btnNo, Danger);
    }

    private static string Of(string key) => Texts.GetStr(key);

    private void Show(string title, string text, string yes, string? no)
    {
        (textTitle.Value, textDesc.Value, textYes.Value, textNo.Value) = (title, text.Replace("\\n", "\n"), yes, no ?? "");
        btnNo.SceneObject.IsOn = no is not null;
    }

    public void OnClickYes()
    {
        if (IsLock) return;
        CloseSE = SoundOf(YesSE);
        Callback? chosen = m_okCb;
        m_okCb = null;
        chosen.CheckTargetToInvoke();
        base.OnClickCloseBtn();
    }

    /// <summary>Closing a message with one button confirms it.</summary>
    public override void OnClickCloseBtn()
    {
        if (IsLock) return;
        if (!ClosingSaysYes) OnClickNo();
        else
        {
            YesSE = SystemSE.WINDOW_CLOSE;
            OnClickYes();
        }
    }

    public void OnClickNo()
    {
        if (IsLock) return;
        CloseSE = SoundOf(SystemSE.WINDOW_CLOSE);
        base.OnClickCloseBtn();
        m_noCb.CheckTargetToInvoke();
    }

    private SystemSE SoundOf(SystemSE cue) => MuteSE || !AudioManager.Instance.IsInitSystemSE ? SystemSE.NONE : cue;
}

/// <summary>Short ways to the common dialogs.</summary>
public static class CommonUIHelper
{
    public static void ShowCommonTipUI(string text, bool isLocalizationKey = true, Callback? callback = null) => UI.Open(CommonUI.Id, box =>
    {
        box.SetupConfirm(Texts.GetStr("COMMON_TIP"), isLocalizationKey ? Texts.GetStr(text) : text, Texts.GetStr("COMMON_OK"), callback);
    });

    /// <summary>Asks before something is done at once: yes sounds like that, and not like a window that closes.</summary>
    public static void Confirm(string key, Callback yes, params object[] values) => UI.Open(CommonUI.Id, box =>
    {
        box.YesSE = SystemSE.OK;
        box.SetupQuestion(key, yes, null, values);
    });

    /// <summary>The same before something is gone for good.</summary>
    public static void ConfirmForGood(string key, Callback yes, params object[] values) => UI.Open(CommonUI.Urgent, box => box.SetupForGood(key, yes, values));

    /// <summary>Shows a reward: a card as a card, anything else as an item.</summary>
    public static void SetCommonIcon(CommonIconBase icon, int rewardID, int amountMin, int amountMax, CallbackIdx? clickCB = null)
    {
        if (!Tables.GetItem(rewardID, out ITEM_TABLE? item)) return;
        if (Tables.IsCard(item)) icon.SetItemWithAmountForCard(rewardID, amountMin, amountMax, clickCB);
        else icon.SetItemWithAmount(rewardID, amountMin, amountMax, clickCB);
    }

    public static void SetCommonIcon(CommonIconBase icon, int rewardID, int amount, CallbackIdx? clickCB = null) => SetCommonIcon(icon, rewardID, amount, amount, clickCB);
}
