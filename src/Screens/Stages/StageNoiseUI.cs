using Varno.Game.Stages;

namespace Varno.Screens.Stages;

/// <summary>A flicker over the whole stage, for a time that the battle's own clock counts.</summary>
public sealed class StageNoiseUI : VarnoUIBase, ILogicUpdate, IStageNoiseScreen
{
    [Bound] private RectTransform noise = null!;

    private int endFrame;

    private static GameLogicUpdateManager Clock => GameLogicUpdateManager.Instance;

    /// <inheritdoc/>
    public void Setup(float seconds)
    {
        Clock.RemoveUpdate(this);
        endFrame = GameLogicUpdateManager.GameFrame + (int)(seconds / GameLogicUpdateManager.m_fFrameLen);
        Clock.AddUpdate(this);
    }

    public void LogicUpdate()
    {
        int frame = GameLogicUpdateManager.GameFrame;
        noise.LocalScale = new(frame % 2 == 0 ? 1 : -1, frame / 2 % 2 == 0 ? 1 : -1, 1);
        // A screen that is still opening can't close yet.
        if (frame < endFrame || IsLock) return;
        Clock.RemoveUpdate(this);
        OnClickCloseBtn();
    }

    protected override void OnDisabled()
    {
        if (GameLogicUpdateManager.HasInstance) Clock.RemoveUpdate(this);
    }
}
