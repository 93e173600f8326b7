using System.Reflection;

namespace Varno.Game;

/// <summary>How pools come into being, grow ahead of need, and go.</summary>
public sealed partial class PoolManager
{
    private readonly Dictionary<(SceneObject, Type), PoolBaseObject> dressed = [];
    private SceneObject? patterns;

    /// <summary>Holds what pools copy; nothing in it ever works.</summary>
    private Transform Patterns
    {
        get
        {
            if (!Exists(patterns)) Scenes.MoveTo(patterns = new SceneObject("Pool patterns"), Scenes.Templates);
            return patterns.Transform;
        }
    }

    /// <summary>Makes a pool of a template out of a bundle; calls back when it is there, or when there is no such template.</summary>
    public void CreatePoolBase<T>(string bundleName, string itemName, int count, Callback? p_cb) where T : PoolBaseObject
    {
        if (IsPreload(itemName)) p_cb.CheckTargetToInvoke();
        else AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(bundleName, itemName, template =>
        {
            if (template is null || ItemOf<T>(template) is not { } item) p_cb.CheckTargetToInvoke();
            else StartRoutine(OnStartCreatePoolBase(item, itemName, count, p_cb));
        });
    }

    private IEnumerator<Wait?> OnStartCreatePoolBase(PoolBaseObject item, string itemName, int count, Callback? p_cb)
    {
        // Behind a loading page nobody takes anything out yet.
        while (UIManager.Instance.IsLoading && !FrameShare.HasRoom()) yield return null;
        OnCreatePoolItem(item, itemName, itemName, count);
        yield return CoroutineDefine._waitForEndOfFrame;
        p_cb.CheckTargetToInvoke();
    }

    /// <summary>The same from an object that the caller has made for it; the object is gone afterwards.</summary>
    public void CreatePoolBaseLocal<T>(T go, string itemName, int count) where T : PoolBaseObject
    {
        go.Transform.LocalPosition = outSidePos;
        CreatePoolBaseLocal(go, itemName, itemName, count);
    }

    public void CreatePoolBaseLocal<T>(T go, string itemName, string instanceName, int count) where T : PoolBaseObject =>
        CreatePoolBaseLocal<T>(go.SceneObject, itemName, instanceName, count);

    public void CreatePoolBaseLocal<T>(SceneObject go, string itemName, string instanceName, int count) where T : PoolBaseObject
    {
        if (!IsPreload(itemName) && go.Get<T>() is { } item) OnCreatePoolItem(item, itemName, instanceName, count);
        Remove(go);
    }

    private void OnCreatePoolItem(PoolBaseObject obj, string itemName, string instanceName, int count)
    {
        if (IsPreload(itemName)) return;
        SceneObject made = obj.SceneObject.Copy(Patterns);
        made.Name = instanceName;
        made.Transform.LocalPosition = new(BetweenPools * pool.Count, 0, 0);
        var pattern = (PoolBaseObject)made.Get(obj.GetType())!;
        pattern.itemName = itemName;
        PoolInfo info = pool[itemName] = new(pattern);
        for (int i = 0; i < count; i++) info.Park(Make(pattern));
    }

    /// <summary>Destroys what waits in a pool. Those that are out follow when they come back.</summary>
    public void ClearPoolItem(string itemName)
    {
        if (!pool.Remove(itemName, out PoolInfo? info)) return;
        Remove(info.pattern.SceneObject);
        foreach (PoolBaseObject item in info.queue)
            if (Exists(item)) RemoveNow(item.SceneObject);
    }

    /// <summary>Clears as many pools in a frame as it has room for.</summary>
    public void AsyncClearPoolAll(Callback? p_cb) => StartRoutine(OnStartAsyncClearPoolAll(p_cb));

    private IEnumerator<Wait?> OnStartAsyncClearPoolAll(Callback? p_cb)
    {
        foreach (string name in pool.Keys.ToArray())
        {
            while (!FrameShare.HasRoom()) yield return null;
            ClearPoolItem(name);
        }
        // Whatever was pooled meanwhile goes too.
        foreach (string name in pool.Keys.ToArray()) ClearPoolItem(name);
        for (int i = Transform.ChildCount - 1; i >= 0; i--) Remove(Transform.Child(i).SceneObject);
        p_cb.CheckTargetToInvoke();
    }

    /// <summary>What a pool of that class keeps of a template. Effects that are told by a line of text get the class here: their own, or the one asked for.</summary>
    private PoolBaseObject? ItemOf<T>(SceneObject template) where T : PoolBaseObject
    {
        if (template.Get<T>() is { } own) return own;
        if (template.Get<EffectInfo>() is not { } info) return null;
        string[] told = info.ClassName.Split(',');
        Type type = told[0].Length > 0 && ComponentTypes.Find(told[0], typeof(T)) is { } named ? named : typeof(T);
        if (type.IsAbstract) return null;
        if (dressed.TryGetValue((template, type), out PoolBaseObject? known) && Exists(known)) return known;
        // Others show the same effect without a class, so the pool has a template of its own.
        SceneObject copy = template.Copy(Patterns);
        copy.Name = template.Name;
        var made = (PoolBaseObject)copy.Add(type);
        foreach (string setting in told.AsSpan(1))
            if (Read(type, setting) is (var field, var value)) TemplateFields.Set(made, field, value);
        return dressed[(template, type)] = made;
    }

    /// <summary>Tells what an effect says of its class that doesn't hold.</summary>
    public static void Check(SceneObject effect)
    {
        if (effect.Get<EffectInfo>() is not { ClassName.Length: > 0 } info) return;
        string[] told = info.ClassName.Split(',');
        if (ComponentTypes.Find(told[0], typeof(PoolBaseObject)) is not { } type) Log.Error($"{effect.Name}: there is no class {told[0]}");
        else
            foreach (string setting in told.AsSpan(1)) Read(type, setting);
    }

    /// <summary>"Name=value", as it stands behind a class.</summary>
    private static (MemberInfo Field, object? Value)? Read(Type type, string setting)
    {
        if (setting.Split('=') is [var name, var text] && TemplateFields.Of(type).Find(name) is { } field && TemplateValues.TryRead(text, TemplateFields.TypeOf(field), out object? value)) return (field, value);
        Log.Error($"{type.Name} has no setting \"{setting}\"");
        return null;
    }
}
