namespace Varno.Battle;

/// <summary>Shows the key of an action, and lights its button on the pad, until the player has used it. Whoever doesn't care is soon left alone.</summary>
public sealed class ActionLesson : Component
{
    private const float Patience = 15, Praise = 0.8f;

    [TemplateField] public ButtonId buttonID;
    /// <summary>What is to be learnt is to let a skill grow before it flies.</summary>
    [TemplateField] public bool charges;
    [Bound] private readonly KeyHint key = null!;
    [Bound] private readonly RectTransform ring = null!;
    [Bound] private readonly SceneObject done = null!;

    private float _left = Patience;
    private bool _hasGrown;

    protected override void OnCreated() => key.Init(buttonID);

    // One thing at a time: the next lesson takes the place of the last one.
    protected override void OnStarted()
    {
        foreach (ActionLesson other in StageArt.Whole(this).Transform.Parent!.SceneObject.GetAllBelow<ActionLesson>())
            if (other != this) Remove(StageArt.Whole(other));
    }

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        if (!done.IsOn && StageUpdate.GetMainPlayerVC() is { } hero && Knows(hero))
        {
            (key.SceneObject.IsOn, done.IsOn, _left) = (false, true, Praise);
            VarnoUIBase.PlayUISE(SystemSE.GLOW);
        }
        if ((_left -= GameTime.Delta) <= 0 || StageUpdate.Running is { IsEnd: true }) Remove(StageArt.Whole(this));
    }

    private bool Knows(VarnoCharacter hero)
    {
        if (!charges) return InputStorage.Instance.IsHeld(hero.UserID, buttonID);
        int level = hero.PlayerSkills[buttonID - ButtonId.SKILL0].ChargeLevel;
        _hasGrown |= level > 0;
        return _hasGrown && level == 0;
    }

    protected override void OnLateFrame()
    {
        RectTransform? button = InputManager.Instance.GetVirtualButton(buttonID)?.SceneObject.Rect;
        ring.SceneObject.IsOn = button is { SceneObject.IsOnInHierarchy: true } && !done.IsOn;
        if (button is null) return;
        ring.Position = button.ToWorld(new(button.Rect.Center, 0));
        ring.SizeDelta = button.Rect.Size * button.LocalScale.X;
    }
}
