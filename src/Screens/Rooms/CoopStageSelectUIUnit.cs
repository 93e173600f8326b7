using Varno.Game.Stages;
using Varno.Screens.Stages;

namespace Varno.Screens.Rooms;

/// <summary>One of the shared stages in their row; the one in the middle counts.</summary>
public sealed class CoopStageSelectUIUnit : Component, ILoopCell
{
    private const float Aside = 0.82f, GrowTime = 0.15f;

    [Bound] private CanvasGroup body = null!;
    [Bound] private Image imgStage = null!;
    [Bound] private Text textName = null!;
    [Bound] private SceneObject chosen = null!, hard = null!;
    [Bound] private StarClearComponent stars = null!;

    public int NowIdx { get; private set; } = -1;

    private CoopStageSelectUI Page => SceneObject.GetAbove<CoopStageSelectUI>(includeOff: true)!;

    public void ScrollCellIndex(int p_idx)
    {
        NowIdx = p_idx;
        STAGE_TABLE stage = Page.Stages[p_idx];
        imgStage.Load(AssetBundleScriptableObject.Instance.m_iconStageBg, stage.s_ICON, Color.White);
        textName.Value = StageTexts.Name(stage);
        hard.IsOn = stage.n_DIFFICULTY > 1;
        stars.SetActiveStar(StageHelper.Instance.StarsOf(stage));
        SetChosen(p_idx == Page.NowSelect, false);
    }

    public void SetChosen(bool on, bool grows)
    {
        Tweens.CancelOwner(this);
        chosen.IsOn = on;
        body.Alpha = on ? 1 : 0.7f;
        var to = on ? Vector3.One : new Vector3(Aside, Aside, 1);
        if (grows) Tweens.Value(this, body.Transform.LocalScale, to, GrowTime, (Vector3 size) => body.Transform.LocalScale = size).With(Ease.CubicInOut);
        else body.Transform.LocalScale = to;
    }

    public void OnClickUnit() => SceneObject.GetAbove<LoopScroll>()!.TweenTo(SceneObject.Rect!);
}
