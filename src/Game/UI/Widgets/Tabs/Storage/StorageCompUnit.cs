/*
 * Shows one menu entry as a button and carries its click to two listeners. SetUnit binds the entry
 * and the menu's handler and must come before a click or a hint can do anything. A click runs the
 * entry's own callback and then the handler, through which the tabs call Dye to mark what is
 * chosen.
 */
namespace Varno.Game;

/// <summary>A button of that menu.</summary>
public sealed class StorageCompUnit : Component
{
    private const float AppearSeconds = 0.2f;

    [Bound] private Text text = null!;
    [Bound] private Button btn = null!;
    [Bound] private Image imgBg = null!, imgSuggest = null!, imgNew = null!;
    [Bound(Optional = true)] private Image? icon;
    [TemplateField] public SystemSE m_clickSE = SystemSE.TAB;

    private Action<StorageInfo>? chosen;
    private bool isChosen;

    /// <summary>The next click makes no sound when this is off.</summary>
    public bool CanPlaySE { get; set; } = true;
    public StorageInfo? StorageInfo { get; private set; }

    public void SetUnit(StorageInfo entry, Action<StorageInfo> handler)
    {
        (StorageInfo, chosen) = (entry, handler);
        btn.Clicked.RemoveAll();
        // Only the player's click is held back on a chosen unit; code that calls OnClick directly
        // gets through, which StorageTab needs to choose its button again on reopening.
        btn.Clicked.Add(() => { if (!isChosen) OnClick(); });
        imgNew.Show(entry.IsNew);
        icon.Show(entry.Icon is not null);
        if (icon is not null && entry.Icon is { } picture)
        {
            const float Room = 66, Edge = 20;
            icon.Sprite = Theme.Picture("icons/" + picture);
            (text.RectTransform.OffsetMin, text.RectTransform.OffsetMax) = (text.RectTransform.OffsetMin with { X = Room }, text.RectTransform.OffsetMax with { X = -Edge });
        }
        // An entry with its own table is looked up there; the others use the interface's texts.
        if (entry.Refl10nTable is { } own) text.Value = VarnoGameUtility.GetL10nValue(own, entry.L10nKey);
        else text.UpdateText(entry.L10nKey);
        CanvasGroup group = SceneObject.GetOrAdd<CanvasGroup>();
        group.FadeIn(AppearSeconds).Delay(entry.AnimAddDelay).With(Ease.CubicOut);
        btn.SceneObject.Get<Arrival>()?.Come(entry.AnimAddDelay);
        UpdateHint();
    }

    /// <summary>What is chosen can't be chosen again, but arrows still lead through it.</summary>
    public void Dye(bool isChosen, Color face, Color words)
    {
        this.isChosen = isChosen;
        (imgBg.Color, text.Color) = (face, words);
        if (icon is not null) icon.Color = words;
    }

    /// <summary>The screen hears of it first, then the menu.</summary>
    public void OnClick()
    {
        if (StorageInfo is not { } entry) return;
        if (CanPlaySE) AudioManager.Instance.PlaySystemSE(m_clickSE);
        // The silence lasts for a single click, so whoever wants it must ask each time.
        CanPlaySE = true;
        entry.ClickCb.CheckTargetToInvoke(entry);
        chosen?.Invoke(entry);
    }

    public void UpdateHint()
    {
        if (StorageInfo is not { } entry) return;
        imgSuggest.Show(entry.UpdateSuggest());
        // Without a checker the mark set from IsNew in SetUnit stays, whereas the suggestion mark
        // goes off when nothing checks it.
        if (entry.IsNewChecker is not null) imgNew.Show(entry.UpdateNew());
    }
}
