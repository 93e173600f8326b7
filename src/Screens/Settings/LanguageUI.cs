namespace Varno.Screens.Settings;

/// <summary>The choice of the language. It speaks the language that is chosen, so that everybody finds the way.</summary>
public sealed class LanguageUI : VarnoUIBase, ILanguageScreen
{
    [Bound] private Text textTitle = null!;
    [Bound] private Text btnDesc = null!;
    [Bound] private LanguageUIUnit languageUnit = null!;
    [Bound] private RectTransform unitParent = null!;
    [Bound] private Button OkBtn = null!;

    private readonly List<LanguageUIUnit> listUnit = [];
    private Language oldLanguage, newLanguage;
    private Callback? closeCb;

    public void Setup(Callback? p_cb)
    {
        closeCb = p_cb;
        oldLanguage = LocalizationScriptableObject.Instance.m_Language;
        foreach (LocalizationScriptableObject.LanguagePopupInfo info in LocalizationScriptableObject.languagePopupInfos)
        {
            LanguageUIUnit unit = languageUnit.SceneObject.Copy(unitParent).Get<LanguageUIUnit>()!;
            unit.SceneObject.IsOn = true;
            unit.Setup(info, UpdatePopupInfo);
            listUnit.Add(unit);
        }
        UpdatePopupInfo(oldLanguage);
    }

    public void UpdatePopupInfo(object? p_param)
    {
        newLanguage = (Language)p_param!;
        LocalizationScriptableObject.LanguagePopupInfo info = LocalizationScriptableObject.GetPopupInfo(newLanguage);
        (textTitle.Value, btnDesc.Value) = (info.LanguageTitle, info.BtnOK);
        foreach (LanguageUIUnit unit in listUnit) unit.SetBtnInteractable(unit.language != newLanguage);
        // The next Enter takes the choice, and doesn't choose the language beside it.
        LedTo = OkBtn;
    }

    /// <summary>Closing takes the choice.</summary>
    public override void OnClickCloseBtn()
    {
        if (IsLock) return;
        if (newLanguage != oldLanguage)
        {
            LocalizationScriptableObject.Instance.m_Language = oldLanguage = newLanguage;
            closeCb.CheckTargetToInvoke();
        }
        base.OnClickCloseBtn();
    }
}

/// <summary>The button of one language, in its own letters.</summary>
public sealed class LanguageUIUnit : Component
{
    [Bound] private Text desc = null!;
    [Bound] private Button btn = null!;

    private CallbackObj? m_cb;

    public Language language { get; private set; }

    public void Setup(LocalizationScriptableObject.LanguagePopupInfo p_languageInfo, CallbackObj p_cb)
    {
        (language, desc.Value, m_cb) = (p_languageInfo.languageEnum, p_languageInfo.Language, p_cb);
    }

    public void LanguageSelectBtnClick()
    {
        VarnoUIBase.PlayUISE(SystemSE.SELECT);
        m_cb.CheckTargetToInvoke(language);
    }

    public void SetBtnInteractable(bool enable) => btn.Interactable = enable;
}
