namespace Varno.Battle;

/// <summary>What hangs below an event and moves with it.</summary>
internal static class StageParts
{
    /// <summary>Makes the parts; the stage waits for them.</summary>
    public static void Load(EventPointBase owner, List<StageObjData> parts, Action<int, SceneObject>? made = null)
    {
        for (int i = 0; i < parts.Count; i++)
        {
            int number = i;
            StageObjData part = parts[i];
            if (part.bunldepath.Length == 0)
            {
                Log.Error($"the part {part.path} has no bundle");
                continue;
            }
            string name = Path.GetFileNameWithoutExtension(part.path), id = $"{owner.sSyncID}-{i + 1}";
            Callback done = StageLoads.Await();
            AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(part.bunldepath, name, template =>
            {
                try
                {
                    if (!EngineObject.Exists(owner)) return;
                    if (template is null) Log.Error($"there is no template {name}");
                    else
                    {
                        SceneObject child = StageLoader.Make(template, part, owner.Transform);
                        StageLoader.Configure(child, part.property, id);
                        made?.Invoke(number, child);
                    }
                }
                catch (Exception e) when (e is InvalidDataException or FormatException or System.Text.Json.JsonException) { Log.Error($"{part.name} is damaged: {e.Message}"); }
                finally { done(); }
            });
        }
    }
}
