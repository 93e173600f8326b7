namespace Varno.Game;

/// <summary>A picture with words in it, in the player's language. It is fetched when it is first shown.</summary>
public sealed class L10nRawImage : Component
{
    /// <summary>The folder that a picture lies in.</summary>
    public enum ImageType { None = 0, Banner = 1, Stamp = 2, Texture = 3 }
    public enum ImageEffect { None = 0, Fade = 1 }

    private const float FadeSeconds = 0.1f;
    private static readonly Color grey = new(0.5f, 0.5f, 0.5f);

    private ImageEffect imgEft;
    private Callback<Texture?>? m_cb;
    private bool cache = true;
    private RawImage? _image;

    public ImageType ImgType { get; private set; }
    public string TextureName { get; private set; } = "";
    /// <summary>What it shows.</summary>
    public Texture? Texture => Image.Texture;

    private RawImage Image => _image ??= SceneObject.GetOrAdd<RawImage>();

    /// <summary>Shows a picture and tells when it stands. Without the cache it is given up with the image.</summary>
    public void Init(ImageType p_imageType, string p_textureName, Callback<Texture?>? p_cb = null, ImageEffect p_imgEft = ImageEffect.None, bool p_cache = true)
    {
        (ImgType, TextureName, cache, imgEft, m_cb) = (p_imageType, p_textureName, p_cache, p_imgEft, p_cb);
        Tweens.CancelOwner(this);
        Image.Color = grey;
        Texts.GetL10nTexture(p_imageType, p_textureName, texture =>
        {
            // Whoever asked for another picture meanwhile gets that one.
            if (Exists(this) && (ImgType, TextureName) == (p_imageType, p_textureName)) Display(texture);
        });
    }

    /// <summary>Fetches the picture anew, after the language changed.</summary>
    public void UpdateImageImmediate()
    {
        if (ImgType != ImageType.None) Init(ImgType, TextureName, null, ImageEffect.None, cache);
    }

    private void Display(Texture? texture)
    {
        Image.Texture = texture;
        if (imgEft == ImageEffect.Fade) Tweens.Value(this, grey, Color.White, FadeSeconds, c => Image.Color = c).OnComplete(Tell);
        else
        {
            Image.Color = Color.White;
            Tell();
        }
    }

    private void Tell()
    {
        Callback<Texture?>? told = m_cb;
        m_cb = null;
        told.CheckTargetToInvoke(Image.Texture);
    }

    protected override void OnDisabled()
    {
        if (!cache && TextureName.Length > 0 && !Scenes.FindAll<L10nRawImage>().Any(i => i != this && i.TextureName == TextureName))
            Texts.ClearSingleTextureCache(TextureName);
    }
}
