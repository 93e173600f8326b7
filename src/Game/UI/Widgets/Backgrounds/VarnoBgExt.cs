namespace Varno.Game;

/// <summary>A background that fades from one picture to the next as the player looks around.</summary>
public sealed class VarnoBgExt : VarnoBgBase
{
    private const string Plain = "Bg_Black";

    private string bgName = "";
    private VarnoBgBase? m_effectImage;
    private int wanted;

    public void ChangeBackground(string? p_bgName, float fadeOutTime = 0.3f)
    {
        string name = p_bgName is null or "" or "null" ? Plain : p_bgName;
        if (name == bgName) return;
        bgName = name;
        int request = ++wanted;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(AssetBundleScriptableObject.Instance.m_uiPath + name, name, template =>
        {
            // The last choice counts, whichever picture comes last.
            if (Exists(this) && request == wanted) OnStartUpdateBg(template?.Copy(Transform), fadeOutTime);
        });
    }

    /// <summary>The new picture lies below the old one, which fades. Where there is none, the background's own comes back.</summary>
    private void OnStartUpdateBg(SceneObject? picture, float fadeOutTime)
    {
        if (Exists(m_effectImage) && m_effectImage != this) m_effectImage.FadeOut(fadeOutTime, true);
        if (SceneObject.Get<Graphic>() is { } own) own.TweenAlpha(picture is null ? 1 : 0, fadeOutTime);
        m_effectImage = picture?.GetOrAdd<VarnoBgBase>() ?? this;
        if (picture is null) return;
        picture.SetLayer(SceneObject.Layer, true);
        picture.Transform.SiblingIndex = 0;
        picture.Rect?.Stretch();
    }
}
