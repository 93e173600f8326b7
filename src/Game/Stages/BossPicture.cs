using System.Globalization;

namespace Varno.Game.Stages;

/// <summary>A boss as he stands on his card: on a stage of his own, far from everything, with a camera before him.</summary>
public sealed class BossPicture : Component
{
    private string _boss = "";
    private SceneObject? _stage;
    private RenderTexture? _picture;

    /// <summary>Where a boss lies, by the key that his stage names.</summary>
    public static (string Bundle, string Name) Of(string boss) =>
        (string.Format(CultureInfo.InvariantCulture, AssetBundleScriptableObject.Instance.m_texture_2d_stand_st, "St_Enemy_" + boss), "St_Enemy_" + boss);

    public void Show(string boss)
    {
        if (boss == _boss) return;
        _boss = boss;
        (string bundle, string name) = Of(boss);
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(bundle, name, template => Film(boss, template));
    }

    private void Film(string boss, SceneObject? template)
    {
        // Somebody else may be wanted by now.
        if (!Exists(this) || boss != _boss || template is null) return;
        Forget();
        _stage = template.Copy();
        Layers.SetAll(_stage, Layers.Number("RenderTexture"));
        RawImage image = SceneObject.Get<RawImage>()!;
        Vector2 size = image.RectTransform.Rect.Size * Math.Max(1, UiSpace.PixelsPerPoint);
        _picture = new((int)size.X, (int)size.Y);
        _stage.GetBelow<Camera>()!.Target = _picture;
        (image.Texture, image.Color) = (_picture, Color.White);
    }

    protected override void OnRemoved() => Forget();

    private void Forget()
    {
        if (Exists(_stage)) Remove(_stage!);
        _picture?.Dispose();
    }
}
