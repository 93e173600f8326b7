namespace Varno.Game;

/// <summary>A background that fades from one picture to the next as the player looks around. While none is asked for, its own evening is seen.</summary>
public sealed class VarnoBgExt : VarnoBgBase
{
    private string bgName = "";
    private VarnoBgBase? _shown;
    private int _wanted, _own;

    protected override void OnCreated()
    {
        base.OnCreated();
        _own = Transform.ChildCount;
    }

    public void ChangeBackground(string? p_bgName, float fadeOutTime = 0.3f)
    {
        string name = p_bgName is null or "null" ? "" : p_bgName;
        if (name == bgName) return;
        bgName = name;
        int request = ++_wanted;
        if (name.Length == 0) Change(null, fadeOutTime);
        else AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(AssetBundleScriptableObject.Instance.m_uiPath + name, name, template =>
        {
            // The last choice counts, whichever picture comes last. The first one comes with the page.
            if (Exists(this) && request == _wanted) Change(template?.Copy(Transform), request == 1 ? 0 : fadeOutTime);
        });
    }

    /// <summary>The new picture lies below the old one, which fades; after the evening it comes out of that.</summary>
    private void Change(SceneObject? picture, float seconds)
    {
        VarnoBgBase? old = Exists(_shown) ? _shown : null;
        old?.FadeOut(seconds, true);
        _shown = picture?.GetOrAdd<VarnoBgBase>();
        if (picture is null) return;
        picture.SetLayer(SceneObject.Layer, true);
        picture.Transform.SiblingIndex = _own;
        picture.Rect?.Stretch();
        if (old is null && seconds > 0) picture.Get<CanvasGroup>()!.FadeIn(seconds);
    }
}
