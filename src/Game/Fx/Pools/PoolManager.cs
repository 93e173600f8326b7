namespace Varno.Game;

/// <summary>Hands out what the game needs in numbers and takes it back. Idle objects wait far outside the playfield, one pool beside the other.</summary>
public sealed partial class PoolManager : SceneSingleton<PoolManager>
{
    private sealed class PoolInfo(PoolBaseObject pattern)
    {
        /// <summary>Never lives itself, so that all copies begin alike, and where they wait.</summary>
        public readonly PoolBaseObject pattern = pattern;
        public readonly Queue<PoolBaseObject> queue = [];

        public void Park(PoolBaseObject item)
        {
            item.IsParked = true;
            queue.Enqueue(item);
        }
    }

    private const float BetweenPools = 100;
    private static readonly Vector3 outSidePos = new(10000, 10000, 0);

    private readonly Dictionary<string, PoolInfo> pool = [];

    protected override void OnCreated() => Transform.LocalPosition = outSidePos;

    public bool IsPreload(string p_name) => pool.ContainsKey(p_name);
    /// <summary>What the objects of a pool are copies of.</summary>
    public PoolBaseObject? PatternOf(string itemName) => pool.GetValueOrDefault(itemName)?.pattern;

    /// <summary>The oldest idle object, or a new one when none is left.</summary>
    public T? GetPoolObj<T>(string itemName) where T : PoolBaseObject
    {
        if (!pool.TryGetValue(itemName, out PoolInfo? info))
        {
            Log.Error($"Can't find {itemName} in pool...please check is alreay call 'CraetePoolBase'");
            return null;
        }
        if (info.pattern is not T)
        {
            Log.Error($"{itemName} is a {info.pattern.GetType().Name}, not a {typeof(T).Name}");
            return null;
        }
        PoolBaseObject? item;
        // An object that was removed while it waited is gone for good.
        while (info.queue.TryDequeue(out item) && !Exists(item)) { }
        if (item is null) (item = Make(info.pattern)).SceneObject.IsOn = true;
        item.IsParked = false;
        item.ResetStatus();
        return (T)item;
    }

    /// <summary>Takes an object back; once is enough.</summary>
    public void BackToPool<T>(T t, string itemName) where T : PoolBaseObject
    {
        if (t.IsParked || !Exists(t)) return;
        if (!pool.TryGetValue(itemName, out PoolInfo? info))
        {
            Remove(t.SceneObject);
            return;
        }
        info.Park(t);
        t.Transform.SetParent(Transform);
        t.Transform.LocalPosition = info.pattern.Transform.LocalPosition;
        t.Transform.LocalScale = Vector3.One;
    }

    private PoolBaseObject Make(PoolBaseObject pattern)
    {
        SceneObject made = pattern.SceneObject.Copy(Transform);
        made.Name = pattern.SceneObject.Name;
        return (PoolBaseObject)made.Get(pattern.GetType())!;
    }
}
