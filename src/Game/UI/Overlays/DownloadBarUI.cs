namespace Varno.Game;

/// <summary>Keeps the player from pressing anything while content loads, and shows how far a download is. What comes in a blink only lets clicks wait.</summary>
public sealed class DownloadBarUI : Component
{
    /// <summary>Most pieces come sooner than this; a bar for them would only flash.</summary>
    private const float ShowAfter = 0.2f;

    private SceneObject? _block;
    private LoadBar? _bar;
    /// <summary>The bar fills up before it goes; until then it hears nothing.</summary>
    private bool isTweening;
    private double? _since;
    private int _blocking = -1;
    private bool _blocks;

    protected override void OnEnabled() => this.Hear<bool>(EventManager.ID.UPDATE_DOWNLOAD_BAR, UpdateDownloadBar);

    private SceneObject Block()
    {
        if (_block is not null) return _block;
        _block = new SceneObject("Block", new RectTransform());
        _block.Transform.SetParent(Transform, false);
        _block.Layer = Layers.Number("UI");
        _block.Rect!.Stretch();
        var image = _block.Add<Image>();
        (image.Color, image.RaycastTarget) = (Color.Clear, true);
        _block.IsOn = false;
        return _block;
    }

    public void UpdateLoadingBlock(bool on)
    {
        if (_blocks == on) return;
        UiInput.HoldsClicks = _blocks = on;
        Tweens.Cancel(_blocking);
        // The block lies below urgent questions: whoever is asked whether to try again can answer.
        if (on) _blocking = Tweens.Call(this, ShowAfter, () => (Block().IsOn, UiInput.HoldsClicks) = (true, false)).IgnoreTimeScale().Id;
        else Block().IsOn = false;
    }

    public void UpdateDownloadBar(bool isActive)
    {
        if (isTweening) return;
        if (isActive)
        {
            _since ??= GameTime.RealNow;
            if (GameTime.RealNow - _since < ShowAfter) return;
            if ((_bar ??= Layouts.Create<LoadBar>("LoadBar", Transform)) is not { } bar) return;
            if (!bar.SceneObject.IsOn) bar.Begin();
            bar.Fill(AssetsBundleManager.Instance.DownloadProgress);
        }
        else
        {
            _since = null;
            if (_bar is not { SceneObject.IsOn: true } shown) return;
            isTweening = true;
            shown.FillUp(() => shown.SceneObject.IsOn = isTweening = false);
        }
    }
}
