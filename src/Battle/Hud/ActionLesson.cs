using Varno.Game.Tutorial;

namespace Varno.Battle;

/// <summary>Shows the key of an action, and lights its button on the pad, until the player has used it. Whoever doesn't care is soon left alone, unless there is no other way on.</summary>
public sealed class ActionLesson : Component
{
    private const float Patience = 15, Praise = 0.8f;
    /// <summary>Tiri's words stand so high above the lower edge, or lower, to stay below the hero's feet. Where there is no room for that they stand above the middle. A jump moves nothing.</summary>
    private const float Above = 270, Below = 232, Lowest = 100, Near = 75, Glides = 0.2f;
    /// <summary>So long the view still follows somebody who has landed.</summary>
    private const float Settles = 0.4f;
    /// <summary>How much larger than its button the ring is: its line runs around it, not over the sign in its corner.</summary>
    private const float Around = 1.15f;
    /// <summary>How fast the stick shows where to push it.</summary>
    private const float Nudges = 4;

    [TemplateField] public ButtonId buttonID;
    /// <summary>What is to be learnt is to let a skill grow before it flies.</summary>
    [TemplateField] public bool charges;
    /// <summary>What is to be learnt is to jump once more from a wall.</summary>
    [TemplateField] public bool kicks;
    [Bound] private readonly KeyHint key = null!;
    [Bound] private readonly RectTransform ring = null!;
    [Bound] private readonly SceneObject done = null!;

    // Whoever stands as it comes isn't waited for.
    private float _left = Patience, _pace, _stood = Settles;
    private float? _place;
    private bool _hasGrown, _isThere;

    /// <summary>Whether one gets on without it.</summary>
    private bool IsOptional => charges || buttonID == ButtonId.DASH;

    protected override void OnCreated() => key.Init(buttonID);

    // One thing at a time: the next lesson takes the place of the last one.
    protected override void OnStarted()
    {
        foreach (ActionLesson other in StageArt.Whole(this).Transform.Parent!.SceneObject.GetAllBelow<ActionLesson>())
            if (other != this) Remove(StageArt.Whole(other));
    }

    protected override void OnFrame()
    {
        // Below a window it waits unseen: Tiri sits up there.
        bool waits = VarnoGameManager.Instance.IsGamePause;
        StageArt.Whole(this).GetOrAdd<CanvasGroup>().Alpha = waits && !TutorialUI.IsTutorialing() ? 0 : 1;
        if (waits) return;
        if (!done.IsOn && StageUpdate.GetMainPlayerVC() is { } hero && Knows(hero))
        {
            (key.SceneObject.IsOn, done.IsOn, _left) = (false, true, Praise);
            VarnoUIBase.PlayUISE(SystemSE.GLOW);
        }
        // While the fight waits for him to read it, nobody hurries him.
        if (done.IsOn || IsOptional && !TutorialUI.IsTutorialing()) _left -= GameTime.Delta;
        if (_left <= 0 || StageUpdate.Running is { IsEnd: true }) Remove(StageArt.Whole(this));
    }

    private bool Knows(VarnoCharacter hero)
    {
        if (kicks) return hero.CurMainStatus == MainStatus.WALLKICK;
        if (!charges) return InputStorage.Instance.IsHeld(hero.UserID, buttonID) || buttonID == ButtonId.DASH && hero.Dash.IsDashing;
        int level = hero.PlayerSkills[buttonID - ButtonId.SKILL0].ChargeLevel;
        _hasGrown |= level > 0;
        return _hasGrown && level == 0;
    }

    private void StepAside()
    {
        RectTransform whole = StageArt.Whole(this).Rect!;
        if (StageUpdate.GetMainPlayerVC() is not { } hero) return;
        _stood = hero.Legs.Collisions.below ? _stood + GameTime.Delta : 0;
        if (_stood >= Settles && VarnoSceneManager.Instance.MainCamera is { } camera && whole.Parent is RectTransform screen)
        {
            Vector3 at = camera.WorldToScreen(hero.Transform.Position);
            // On a wide window he stands lower.
            float room = screen.ScreenToLocal(new(at.X, at.Y)).Y - Near - screen.Rect.Y;
            _place = room < Lowest ? Above : screen.Rect.Y + Math.Min(room, Below);
        }
        if (_place is { } place) whole.LocalPosition = whole.LocalPosition with { Y = _isThere ? FloatMath.Follow(whole.LocalPosition.Y, place, ref _pace, Glides, GameTime.Delta) : place };
        _isThere = true;
    }

    private static void NudgeStick()
    {
        float push = SteadyMath.Sin((float)(GameTime.RealNow * Nudges % MathF.Tau));
        InputManager.Instance.VirtualPadSystem?.VirtualAnalogStickInstance?.Suggest(new(MathF.Max(0, push), 0));
    }

    protected override void OnLateFrame()
    {
        StepAside();
        if (buttonID == ButtonId.RIGHT && !done.IsOn) NudgeStick();
        RectTransform? button = InputManager.Instance.GetVirtualButton(buttonID)?.SceneObject.Rect;
        ring.SceneObject.IsOn = button is { SceneObject.IsOnInHierarchy: true } && !done.IsOn;
        if (button is null) return;
        ring.Position = button.ToWorld(new(button.Rect.Center, 0));
        ring.SizeDelta = button.Rect.Size * button.LocalScale.X * Around;
    }
}
