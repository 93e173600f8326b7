namespace Varno.Game;

/// <summary>Shows what its camera sees in coarse squares.</summary>
public sealed class PixelCamera : Component
{
    /// <summary>Width of a square in pixels of the screen.</summary>
    [TemplateField] public float pixelSize = 4;

    private Camera _camera = null!;
    private RenderTexture? _picture;

    protected override void OnCreated() => _camera = SceneObject.GetOrAdd<Camera>();

    protected override void OnEnabled()
    {
        Screen.Resized += Fit;
        _camera.Rendered += Show;
        Fit();
    }

    protected override void OnDisabled()
    {
        Screen.Resized -= Fit;
        _camera.Rendered -= Show;
        _camera.Target = null;
        _picture?.Dispose();
    }

    private void Fit()
    {
        _picture?.Dispose();
        _camera.Target = _picture = new((int)(Screen.Width / Math.Max(1, pixelSize)), (int)(Screen.Height / Math.Max(1, pixelSize)), smooth: false);
    }

    private static void Show(RenderTexture picture) => Screen.Copy(picture, null);
}
