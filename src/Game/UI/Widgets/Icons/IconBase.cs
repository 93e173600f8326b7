namespace Varno.Game;

/// <summary>A picture of one thing of the game that tells its index when it is clicked.</summary>
public class IconBase : Component, IPointerClick
{
    /// <summary>As it is, darker, and hidden without being switched off.</summary>
    protected static readonly Color white = Color.White, grey = new(0.5f, 0.5f, 0.5f), clear = Color.Clear;

    [Bound(Optional = true)] public Image imgIcon = null!;
    /// <summary>As large as the layout draws it; it is scaled to the place that the icon has.</summary>
    [Bound(Optional = true)] protected RectTransform? body;

    /// <summary>How many there are. On a small icon the number stays large enough to be read, and may stand out of the frame.</summary>
    private protected virtual Text? Amount => null;
    /// <summary>In points.</summary>
    private const float Readable = 22;
    private const float Enlarged = 1.25f;

    public int idx;
    private (string Bundle, string Asset) wanted = ("", "");
    private bool isOwned = true;

    public event CallbackIdx? callback;

    protected override void OnCreated()
    {
        Button button = SceneObject.GetOrAdd<Button>();
        (button.Body, button.Sound) = (body, "cell");
        TakeClicks(false);
    }

    protected override void OnStarted() => FitBody();

    /// <summary>Shows a picture, and takes clicks if somebody listens.</summary>
    public virtual void Setup(int p_idx, string p_bundleName, string p_assetName, CallbackIdx? clickCB = null, bool whiteColor = true)
    {
        idx = p_idx;
        isOwned = whiteColor;
        imgIcon.Color = clear;
        FitBody();
        wanted = (p_bundleName, p_assetName);
        if (p_bundleName.Length == 0 || p_assetName.Length == 0) wanted = ("", "");
        else if (AssetsBundleManager.Instance.IsAtHand(p_bundleName)) ShowPicture(AssetsBundleManager.Instance.GetAssetSync<Sprite>(p_bundleName, p_assetName));
        else LoadLater(wanted);
        callback = clickCB;
        TakeClicks(clickCB is not null);
    }

    private void LoadLater((string Bundle, string Asset) picture) => AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(picture.Bundle, picture.Asset, sprite =>
    {
        // A recycled icon may want another picture by now, or none.
        if (Exists(this) && wanted == picture) ShowPicture(sprite);
    });

    private void ShowPicture(Sprite? sprite) => (imgIcon.Sprite, imgIcon.Color, imgIcon.IsUnfired) = (sprite ?? Theme.Picture("icons/unknown"), white, !isOwned);

    /// <summary>Shows the thing as the player's own or as unfired clay, also a picture that is still on its way.</summary>
    protected void Tint(bool available)
    {
        isOwned = available;
        imgIcon.IsUnfired = !available;
    }

    /// <summary>Empties it.</summary>
    public virtual void Clear()
    {
        wanted = ("", "");
        imgIcon.Color = clear;
        TakeClicks(false);
        callback = null;
    }

    public virtual void OnPointerClick(PointerEvent e) => UISounds.Use("", () => callback.CheckTargetToInvoke(idx));

    /// <summary>A frame, ground or badge out of the pictures that all screens share.</summary>
    public virtual void SetRareInfo(Image? image, string assetName, bool whiteColor = true) => image.LoadCommon(assetName, isOwned: whiteColor);

    /// <summary>All of it answers: frame and name as well as the picture.</summary>
    protected void TakeClicks(bool on)
    {
        if (body is not null) body.SceneObject.GetOrAdd<HitArea>().RaycastTarget = on;
        else if (imgIcon is not null) imgIcon.RaycastTarget = on;
    }

    private void FitBody()
    {
        if (body is null || SceneObject.Rect is not { } own || body.SizeDelta.X <= 0) return;
        // A row or a column asks how large it would like to be; anywhere else it fills its place.
        if (own.SizeDelta == default && own.Parent?.SceneObject.Get<LayoutGroup>() is not null) own.SizeDelta = body.SizeDelta;
        if (own.Rect.Width <= 0) return;
        float scale = MathF.Min(own.Rect.Width / body.SizeDelta.X, own.Rect.Height / body.SizeDelta.Y);
        body.LocalScale = new(scale);
        // As a single prize an icon may be several times as large as in a list.
        if (scale > Enlarged)
            foreach (Image part in SceneObject.GetAllBelow<Image>(includeOff: true)) part.Detail = scale;
        if (Amount is { } amount) amount.Transform.LocalScale = new(MathF.Max(1, Readable / (amount.Style.Size * scale)));
    }
}
