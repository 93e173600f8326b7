namespace Varno.Screens.Stages;

/// <summary>A flicker over the whole stage, for a time that the battle's own clock counts.</summary>
public sealed class StageNoiseUI : VarnoUIBase, ILogicUpdate
{
    public static readonly ScreenId<StageNoiseUI> Id = new("UI_StageNoise");

    [Bound] private RectTransform noise = null!;

    private int endFrame;

    private static GameLogicUpdateManager Clock => GameLogicUpdateManager.Instance;

    /// <summary>Begins anew if it is there already.</summary>
    public void Setup(float seconds)
    {
        Clock.RemoveUpdate(this);
        endFrame = GameLogicUpdateManager.GameFrame + GameLogicUpdateManager.TimeToLogicFrame(seconds);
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

/// <summary>Makes the stage flicker each time its object is switched on again.</summary>
public sealed class StageNoisePlayer : Component
{
    [TemplateField] public float time = 0.35f;

    private bool _wasOn;

    protected override void OnEnabled()
    {
        if (_wasOn) UI.FindOrOpen(StageNoiseUI.Id, screen => screen.Setup(time));
        _wasOn = true;
    }
}
