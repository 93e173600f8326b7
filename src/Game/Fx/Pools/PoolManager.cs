namespace Varno.Game;

/// <summary>Hands out what the game needs in numbers and takes it back. Idle objects wait far outside the playfield, one pool beside the other.</summary>
public sealed partial class PoolManager : SceneSingleton<PoolManager>
{
    private sealed class PoolInfo(Vector3 itemPosition)
    {
        public readonly Vector3 itemPosition = itemPosition;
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
    public bool ExistsInPool<T>(string itemName) where T : PoolBaseObject => pool.ContainsKey(itemName);

    /// <summary>The oldest idle object. The last one stays as the pattern for copies, so a pool never runs dry.</summary>
    public T? GetPoolObj<T>(string itemName) where T : PoolBaseObject
    {
        if (!pool.TryGetValue(itemName, out PoolInfo? info))
        {
            Debug.LogError($"Can't find {itemName} in pool...please check is alreay call 'CraetePoolBase'");
            return null;
        }
        // An object that was removed while it waited is gone for good.
        while (info.queue.TryPeek(out PoolBaseObject? first) && !Exists(first)) info.queue.Dequeue();
        if (!info.queue.TryPeek(out PoolBaseObject? head)) return null;
        if (head is not T)
        {
            Debug.LogError($"{itemName} is a {head.GetType().Name}, not a {typeof(T).Name}");
            return null;
        }
        if (info.queue.Count < 2) return (T)Copy(head);
        info.queue.Dequeue();
        head.IsParked = false;
        head.ResetStatus();
        return (T)head;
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
        t.Transform.LocalPosition = info.itemPosition;
        t.Transform.LocalScale = Vector3.One;
    }

    private PoolBaseObject Copy(PoolBaseObject pattern)
    {
        SceneObject made = pattern.SceneObject.Copy(Transform);
        made.Name = pattern.SceneObject.Name;
        made.IsOn = true;
        var item = (PoolBaseObject)made.Get(pattern.GetType())!;
        item.ResetStatus();
        return item;
    }
}
