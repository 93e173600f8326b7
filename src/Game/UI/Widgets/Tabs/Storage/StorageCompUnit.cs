namespace Varno.Game;

/// <summary>A button of that menu.</summary>
public sealed class StorageCompUnit : Component
{
    private const float AppearSeconds = 0.2f;

    [Bound] private Text text = null!;
    [Bound] private Button btn = null!;
    [Bound] private Image imgBg = null!, imgSuggest = null!, imgNew = null!;
    [TemplateField] public SystemSE m_clickSE = SystemSE.TAB;

    private Action<StorageInfo>? chosen;

    /// <summary>The next click makes no sound when this is off.</summary>
    public bool CanPlaySE { get; set; } = true;
    public StorageInfo? StorageInfo { get; private set; }
    public Button Btn => btn;
    public Image ImgBg => imgBg;
    public Text Text => text;

    public void SetUnit(StorageInfo entry, Action<StorageInfo> handler)
    {
        (StorageInfo, chosen) = (entry, handler);
        btn.Clicked.RemoveAll();
        btn.Clicked.Add(OnClick);
        imgNew.Show(entry.IsNew);
        if (entry.Refl10nTable is { } own) text.Value = VarnoGameUtility.GetL10nValue(own, entry.L10nKey);
        else text.UpdateText(entry.L10nKey);
        CanvasGroup group = SceneObject.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        group.TweenAlpha(1, AppearSeconds).Delay(entry.AnimAddDelay).With(Ease.CubicOut);
        UpdateHint();
    }

    /// <summary>The screen hears of it first, then the menu.</summary>
    public void OnClick()
    {
        if (StorageInfo is not { } entry) return;
        if (CanPlaySE) AudioManager.Instance.PlaySystemSE(m_clickSE);
        CanPlaySE = true;
        entry.ClickCb.CheckTargetToInvoke(entry);
        chosen?.Invoke(entry);
    }

    public void UpdateHint()
    {
        if (StorageInfo is not { } entry) return;
        imgSuggest.Show(entry.UpdateSuggest());
        if (entry.IsNewChecker is not null) imgNew.Show(entry.UpdateNew());
    }
}
