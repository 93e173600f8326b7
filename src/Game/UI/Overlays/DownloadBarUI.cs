namespace Varno.Game;

/// <summary>Keeps the player from pressing anything while a bundle is on its way, and shows how far it is.</summary>
public sealed class DownloadBarUI : Component
{
    private SceneObject? _block;

    protected override void OnEnabled() => GenericEventManager.Instance.AttachEvent<bool>(EventManager.ID.UPDATE_DOWNLOAD_BAR, Show);
    protected override void OnDisabled() => GenericEventManager.Instance.DetachEvent<bool>(EventManager.ID.UPDATE_DOWNLOAD_BAR, Show);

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

    public void UpdateLoadingBlock(bool on) => Block().IsOn = on;

    private Slider? _bar;

    private void Show(bool on)
    {
        if (_bar is null && on) _bar = Layouts.Create<DownloadBar>("DownloadBar", Transform)?.Bar;
        if (_bar is null) return;
        _bar.Transform.Parent!.SceneObject.IsOn = on;
        _bar.Value = AssetsBundleManager.Instance.DownloadProgress;
    }
}

/// <summary>The bar itself.</summary>
public class DownloadBar : Component
{
    [Bound] protected Slider bar = null!;

    public Slider Bar => bar;
}
