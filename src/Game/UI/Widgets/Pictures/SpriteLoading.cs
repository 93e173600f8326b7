using System.Runtime.CompilerServices;

namespace Varno.Game;

/// <summary>Fills images with pictures that have to be fetched first.</summary>
public static class SpriteLoading
{
    /// <summary>What is on its way to an image. Only the last one that it wants is shown.</summary>
    [OutlivesReset("it forgets images by itself")]
    private static readonly ConditionalWeakTable<Image, object> Coming = [];

    /// <summary>Shows a picture in a colour once it is there. Without one the image stays out of sight.</summary>
    public static void Load(this Image? image, string bundle, string asset, Color color)
    {
        if (image is null) return;
        if (AssetsBundleManager.Instance.IsAtHand(bundle)) image.Dress(AssetsBundleManager.Instance.GetAssetSync<Sprite>(bundle, asset), color);
        else image.LoadLater(bundle, asset, color);
    }

    /// <summary>Shows a picture as it is, or as unfired clay where the player doesn't own the thing yet.</summary>
    public static void Load(this Image? image, string bundle, string asset, bool isOwned)
    {
        if (image is null) return;
        image.IsUnfired = !isOwned;
        image.Load(bundle, asset, Color.White);
    }

    /// <summary>Apart from the rest, so that what is at hand costs no callback.</summary>
    private static void LoadLater(this Image image, string bundle, string asset, Color color)
    {
        object picture = new();
        Coming.AddOrUpdate(image, picture);
        // Until the first one is there it would be a white box.
        if (image.Sprite is null) image.Color = Color.Clear;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(bundle, asset, sprite =>
        {
            if (EngineObject.Exists(image) && Coming.TryGetValue(image, out object? last) && last == picture) image.Dress(sprite, color);
        });
    }

    private static void Dress(this Image image, Sprite? sprite, Color color)
    {
        Coming.Remove(image);
        (image.Sprite, image.Color) = (sprite, sprite is null ? Color.Clear : color);
    }

    /// <summary>The same for the pictures that all screens share.</summary>
    public static void LoadCommon(this Image? image, string asset, Color color) => image.Load(AssetBundleScriptableObject.Instance.m_texture_ui_common, asset, color);

    /// <summary>The same, as the player's own or as unfired clay.</summary>
    public static void LoadCommon(this Image? image, string asset, bool isOwned) => image.Load(AssetBundleScriptableObject.Instance.m_texture_ui_common, asset, isOwned);

    /// <summary>Switches the object of a part; one that the layout leaves out is no fault.</summary>
    public static void Show(this EngineObject? part, bool on)
    {
        if ((part as Component)?.SceneObject is { } own) own.IsOn = on;
        else if ((part as Transform)?.SceneObject is { } place) place.IsOn = on;
        else if (part is SceneObject o) o.IsOn = on;
    }
}
