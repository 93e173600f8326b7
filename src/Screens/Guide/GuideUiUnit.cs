/*
 * Draws one card from the entry at its index in GuideUI.Shown. ScrollCellIndex keeps only the
 * index and the entry is looked up at each use, so a click acts on what the list holds at that
 * moment. GuideUI sets Shown and CardWidth before it fills the scroll, and calls Come on the cards
 * afterwards.
 */
namespace Varno.Screens.Guide;

/// <summary>One card of the guide: a strength with its grade, or a way to things.</summary>
public sealed class GuideUiUnit : Component, ILoopCell
{
    /// <summary>
    /// Multiplied by the row: the first card comes with 0, the one of row 4 with 0.2.
    /// </summary>
    private const float Pace = 0.05f;

    [Bound] private Image icon = null!;
    [Bound] private Text textTitle = null!;
    [Bound] private Text textTip = null!;
    [Bound] private Image rank = null!;
    [Bound] private Gauge imgProgressFg = null!;
    [Bound] private Text textProgressValue = null!;
    [Bound] private SceneObject groupGuideVisible = null!;
    [Bound] private SceneObject groupGuideDisable = null!;
    [Bound] private Text textLockMsg = null!;
    [Bound] private SceneObject goBtn = null!, ready = null!;
    [Bound] private SceneObject[] arrPowerGo = null!;

    [Bound] private Arrival body = null!;

    private int row;

    /// <summary>
    /// Null when no GuideUI is above the card or the index lies past the end of Shown.
    /// </summary>
    private GuideEntry? Entry => SceneObject.GetAbove<GuideUI>()?.Shown.ElementAtOrDefault(row);

    public void ScrollCellIndex(int p_idx)
    {
        row = p_idx;
        if (Entry is not { } entry) return;
        SceneObject.Rect!.SizeDelta = SceneObject.Rect.SizeDelta with { X = SceneObject.GetAbove<GuideUI>()!.CardWidth };
        bool isPower = entry.Row.n_TYPE == GuideEntry.Power;
        foreach (SceneObject part in arrPowerGo) part.IsOn = isPower;
        textTitle.Value = Texts.GetStr(entry.Row.w_TITLE);
        textTip.Value = isPower ? "" : Texts.GetStr(entry.Row.w_TIP);
        icon.Sprite = Theme.Picture("icons/" + entry.Row.s_ICON) ?? Theme.Picture("icons/core");
        (groupGuideVisible.IsOn, goBtn.IsOn, ready.IsOn, groupGuideDisable.IsOn) = (entry.IsOpen, entry.IsOpen, entry.IsReady, !entry.IsOpen);
        if (!entry.IsOpen) textLockMsg.Value = Texts.GetStr("GUIDE_OPEN_RANK", entry.Row.n_PLAYER_RANK);
        else if (isPower)
        {
            textProgressValue.Value = entry.Value.Grouped();
            imgProgressFg.Jump(GuideGrade.Part(entry.Value, entry.Wanted));
            // With 850 of 1000 the bar stands at 0.85 and the grade is S. With 1000 of 1000 the
            // bar is full but the grade still S, as SS takes more than is wanted.
            GuideGrade.Of(entry.Value, entry.Wanted).Show(rank);
        }
    }

    public void OnClickGoBtn()
    {
        // An open strength can lack a way, such as a weapon slot with nothing in it.
        VarnoUIBase.PlayUISE(Entry?.Go is null ? SystemSE.ERROR : SystemSE.CURSOR);
        Entry?.Go.CheckTargetToInvoke();
    }

    /// <summary>The cards come one after the other.</summary>
    internal void Come() => body.Come(Pace * row);
}
