namespace Varno.Game;

/// <summary>Hangs the shared icons below whatever wants one.</summary>
public static class CommonAssetHelper
{
    public const string COMMON_ICON_SMALL_NAME_POSTFIX = "CommonIconBaseSmall";

    public static void LoadCommonIconSmall(Transform root, Callback<CommonIconBase>? callback) => Load(COMMON_ICON_SMALL_NAME_POSTFIX, root, callback);
    public static void LoadCommonIconSmall(SceneObject root, Callback<CommonIconBase>? callback) => LoadCommonIconSmall(root.Transform, callback);

    private static void Load<T>(string template, Transform root, Callback<T>? callback) where T : Component =>
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(AssetBundleScriptableObject.Instance.m_uiPath + template, template, found =>
        {
            if (EngineObject.Exists(root) && found?.Copy(root).Get<T>() is { } icon) callback.CheckTargetToInvoke(icon);
        });
}
