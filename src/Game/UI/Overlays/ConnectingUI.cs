namespace Varno.Game;

/// <summary>Covers the screen while the game waits for a server, and shows it once that takes longer than a blink. It stays for as long as a double click takes: its second half isn't meant for what a quick answer has put there.</summary>
public sealed class ConnectingUI : Component
{
    private const float HideAfter = 0.15f, DoubleClick = 0.5f, ShowAfter = 0.4f, Fade = 0.5f;

    private SceneObject? _cover;
    private CanvasGroup? _group;
    private int tweenId = -1, disableTweenId = -1;
    private double _since;
    /// <summary>Only the player's second press is waited for: whoever hasn't seen the note by now needs none.</summary>
    private bool _isAnswered;

    public bool IsConnecting => _cover?.IsOn == true;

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
    public void ActiveUI()
    {
        Tweens.Cancel(disableTweenId);
        (disableTweenId, _isAnswered) = (-1, false);
        if (IsConnecting) return;
        Cover().IsOn = true;
        _since = GameTime.RealNow;
        UpdateAlpha(0);
        tweenId = Tweens.Value(this, 0.5f, 1, Fade, UpdateAlpha).Delay(ShowAfter).Repeat(Loop.PingPong).IgnoreTimeScale().Id;
    }

    public void DisableUI()
    {
        if (!IsConnecting) return;
        _isAnswered = true;
        Tweens.Cancel(disableTweenId);
        disableTweenId = Tweens.Call(this, MathF.Max(HideAfter, DoubleClick - (float)(GameTime.RealNow - _since)), () =>
        {
            Tweens.Cancel(tweenId);
            tweenId = disableTweenId = -1;
            _cover!.IsOn = false;
        }).IgnoreTimeScale().Id;
    }

    private void UpdateAlpha(float alpha)
    {
        if (_group is { } note && !(_isAnswered && note.Alpha == 0)) note.Alpha = alpha;
    }
}
