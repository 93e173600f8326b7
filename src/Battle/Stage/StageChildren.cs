using System.Globalization;

namespace Varno.Battle;

/// <summary>What an event of the stage brings along: solids that move with it, and settings of their own. The stage begins once all are there.</summary>
internal static class StageChildren
{
    public static void Load(EventPointBase owner, List<StageObjData> children, Action<SceneObject>? came = null)
    {
        for (int i = 0; i < children.Count; i++)
        {
            StageObjData placed = children[i];
            string name = Path.GetFileNameWithoutExtension(placed.path), id = string.Create(CultureInfo.InvariantCulture, $"{owner.sSyncID}-{i + 1}");
            if (placed.bunldepath.Length == 0)
            {
                Log.Error($"{placed.path} has no bundle");
                continue;
            }
            Callback done = StageLoads.Await();
            AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(placed.bunldepath, name, template =>
            {
                if (template is null) Log.Error($"there is no template {name}");
                else if (EngineObject.Exists(owner))
                {
                    SceneObject made = StageLoader.Make(template, placed, owner.Transform);
                    StageLoader.Configure(made, placed.property, id, static _ => { });
                    came?.Invoke(made);
                }
                done();
            });
        }
    }
}
