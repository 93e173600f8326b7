namespace Varno.Game;

/// <summary>Covers the screen while the game waits for a server, and shows it once that takes longer than a blink. Where the player has pressed it stays for as long as a double click takes: its second half isn't meant for what a quick answer has put there.</summary>
public sealed class ConnectingUI : Component
{
    private const float HideAfter = 0.15f, Again = 0.2f, ShowAfter = 0.4f, Fade = 0.5f;

    private SceneObject? _cover;
    private CanvasGroup? _group;
    private int tweenId = -1, disableTweenId = -1;
    private double _since;
    /// <summary>Only the player's second press is waited for: whoever hasn't seen the note by now needs none.</summary>
    private bool _isAnswered;
    /// <summary>The press that has asked; null when a key or the game itself did.</summary>
    private Pointer? _press;
    /// <summary>The control that has asked, and what stood on it.</summary>
    private (Selectable Control, string? Word)? _asked;
    /// <summary>Only the press's own place is still covered.</summary>
    private bool _isNear;

    public bool IsConnecting => _cover?.IsOn == true && !_isNear;

    private SceneObject Cover()
    {
        if (_cover is not null) return _cover;
        _cover = new SceneObject("Cover", new RectTransform());
        _cover.Transform.SetParent(Transform, false);
        _cover.Layer = Layers.Number("UI");
        _cover.Rect!.Stretch();
        var block = _cover.Add<Image>();
        (block.Color, block.RaycastTarget) = (Color.Clear, true);
        _group = Layouts.Find("ConnectingNote")?.Copy(_cover.Transform).Get<CanvasGroup>();
        return _cover;
    }

    /// <summary>For a player, requests in a row are one wait: whoever asks while it lasts lets it go on as it is.</summary>
    public void ActiveUI((Pointer Press, double At)? click)
    {
        Tweens.Cancel(disableTweenId);
        (disableTweenId, _isAnswered) = (-1, false);
        if (IsConnecting) return;
        Tweens.Cancel(tweenId);
        // What the game asks after a press, as on the way home, doesn't end the wait for its second half.
        // A page that has come with a click may ask only now.
        if (_cover?.IsOn != true) (_since, _press, _asked) = (click?.At ?? GameTime.RealNow, click?.Press, null);
        Cover().IsOn = true;
        _cover!.Rect!.Stretch();
        _isNear = false;
        foreach (Pointer pointer in Pointers.All)
            if (pointer.Released && !Pointers.IsLed) (_since, _press, _asked) = (GameTime.RealNow, pointer, UiInput.Selected?.Get<Selectable>() is { } control ? (control, ArrowKeys.WordOn(control)) : null);
        UpdateAlpha(0);
        tweenId = Tweens.Value(this, 0.5f, 1, Fade, UpdateAlpha).Delay(ShowAfter).Repeat(Loop.PingPong).IgnoreTimeScale().Id;
    }

    public void DisableUI()
    {
        if (!IsConnecting) return;
        _isAnswered = true;
        Tweens.Cancel(disableTweenId);
        disableTweenId = Tweens.Call(this, _press is null ? MathF.Max(HideAfter, Left) : HideAfter, HideElsewhere).IgnoreTimeScale().Id;
    }

    /// <summary>Seconds in which the second half of a double click may still come.</summary>
    private float Left => (GoesOn ? Again : UIManager.Sees) - (float)(GameTime.RealNow - _since);

    /// <summary>Whoever clicks "Upgrade" again means the next level, as with keys: the answer has changed nothing under his finger.</summary>
    private bool GoesOn => _isAnswered && _asked is var (control, word) && EngineObject.Exists(control) && control.IsInteractable && TapKeys.IsGolden(control) && ArrowKeys.WordOn(control) == word
        && UIManager.Instance.LastUI is { IsSerious: false, HasDone: false } screen && control.Transform.IsBelow(screen.Transform);

    private void HideElsewhere()
    {
        if (_press is { } press && Left > 0) Narrow(press, Left);
        else Hide();
    }

    /// <summary>Whoever has pressed with a key stands elsewhere as soon as the answer is there, so that everything stays covered. An arrow in between says that he means his next press, and whoever has asked for nothing presses on.</summary>
    public void HearAgain()
    {
        if (!IsConnecting || !_isAnswered) return;
        Tweens.Cancel(disableTweenId);
        HideElsewhere();
    }

    /// <summary>Whoever goes on elsewhere is quick, and means it.</summary>
    private void Narrow(Pointer press, float seconds)
    {
        _isNear = true;
        HurryCover.LayOver(_cover!.Rect!, press);
        disableTweenId = Tweens.Call(this, seconds, Hide).IgnoreTimeScale().Id;
    }

    private void Hide()
    {
        Tweens.Cancel(tweenId);
        tweenId = disableTweenId = -1;
        _cover!.IsOn = false;
    }

    private void UpdateAlpha(float alpha)
    {
        if (_group is { } note && !(_isAnswered && note.Alpha == 0)) note.Alpha = alpha;
    }
}
