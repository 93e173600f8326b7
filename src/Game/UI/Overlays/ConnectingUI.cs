namespace Varno.Game;

/// <summary>Covers the screen while the game waits for a server, and shows it once that takes longer than a blink.</summary>
public sealed class ConnectingUI : Component
{
    private const float HideAfter = 0.15f, ShowAfter = 0.4f, Fade = 0.5f, ShineTime = 1;

    private SceneObject? _cover;
    private Text _text = null!;
    private CanvasGroup _group = null!;
    private int tweenId = -1, disableTweenId = -1;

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
        var label = new SceneObject("Text", new RectTransform());
        label.Transform.SetParent(_cover.Transform, false);
        label.Layer = _cover.Layer;
        (label.Rect!.AnchorMin, label.Rect.AnchorMax, label.Rect.SizeDelta, label.Rect.AnchoredPosition) = (new(1, 0), new(1, 0), new(600, 60), new(-340, 60));
        _text = label.Add<Text>();
        (_text.Style, _text.Align, _text.RaycastTarget) = (Theme.Text("body"), TextAlign.Right, false);
        _group = label.Add<CanvasGroup>();
        var shine = label.Add<GraphicEffect>();
        (shine.Kind, shine.Duration, shine.Every) = (EffectKind.Shine, ShineTime, 2 * ShineTime);
        return _cover;
    }

    /// <summary>For a player, requests in a row are one wait: whoever asks while it lasts lets it go on as it is.</summary>
    public void ActiveUI()
    {
        Tweens.Cancel(disableTweenId);
        disableTweenId = -1;
        if (IsConnecting) return;
        Cover().IsOn = true;
        _text.Value = Texts.GetStr("NETWORK_CONNECTING");
        UpdateAlpha(0);
        tweenId = Tweens.Value(this, 0.5f, 1, Fade, UpdateAlpha).Delay(ShowAfter).Repeat(Loop.PingPong).IgnoreTimeScale().Id;
    }

    public void DisableUI()
    {
        if (!IsConnecting) return;
        Tweens.Cancel(disableTweenId);
        disableTweenId = Tweens.Call(this, HideAfter, () =>
        {
            Tweens.Cancel(tweenId);
            tweenId = disableTweenId = -1;
            _cover!.IsOn = false;
        }).IgnoreTimeScale().Id;
    }

    private void UpdateAlpha(float alpha) => _group.Alpha = alpha;
}
