namespace Varno.Game;

/// <summary>The menu at the left of a screen: tabs, some with more buttons below them.</summary>
public sealed class StorageComponent : Component
{
    private const float BetweenTabs = 0.05f;

    [Bound] private StorageTab InstTab = null!;

    private readonly List<StorageTab> listStorageTab = [];

    /// <summary>Builds the menu and chooses an entry; the screen is called back for it.</summary>
    public void Setup(List<StorageInfo> entries, int index = 0, int subIndex = 0)
    {
        for (int i = 0; i < entries.Count; i++)
        {
            entries[i].AnimAddDelay = i * BetweenTabs;
            StorageTab tab = InstTab.SceneObject.Copy(Transform).Get<StorageTab>()!;
            tab.SceneObject.IsOn = true;
            tab.Setup(entries[i], UpdateUnitState);
            listStorageTab.Add(tab);
        }
        InstTab.Show(false);
        if (entries.Count == 0) return;
        StorageInfo chosen = entries[index >= 0 && index < entries.Count ? index : 0];
        if (subIndex < 0 || subIndex >= chosen.Sub.Length) subIndex = 0;
        listStorageTab.ForEach(tab => tab.UpdateTabBtn(chosen, subIndex));
        if (chosen.Sub.Length == 0) chosen.ClickCb.CheckTargetToInvoke(chosen);
    }

    /// <summary>Brings the tabs in line with a choice.</summary>
    public void UpdateUnitState(StorageInfo entry) => listStorageTab.ForEach(tab => tab.UpdateTabBtn(entry, 0));

    /// <summary>Asks all entries anew whether something waits there.</summary>
    public void UpdateHint() => listStorageTab.ForEach(tab => tab.UpdateHint());
}

/// <summary>Fetches such a menu for a screen.</summary>
public static class StorageGenerator
{
    public static void Load(string template, List<StorageInfo> entries, int index, int subIndex, Transform parent, CallbackObj? completion = null) =>
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(AssetBundleScriptableObject.Instance.m_uiPath + template, template, found =>
        {
            if (found is null || !EngineObject.Exists(parent)) return;
            SceneObject menu = found.Copy(parent);
            menu.GetBelow<StorageComponent>()!.Setup(entries, index, subIndex);
            completion.CheckTargetToInvoke(menu);
        });
}
