namespace Varno.Bench;

/// <summary>2,000 pooled objects taken, placed and given back in one frame, beside the same with a bare queue.</summary>
internal sealed class Pools : Benchmark
{
    private const int Count = 2000;

    private sealed class Shot : PoolBaseObject;

    public override void Run()
    {
        PoolManager pools = PoolManager.Instance;
        pools.CreatePoolBaseLocal(new SceneObject("shot").Add<Shot>(), "shot", Count + 1);
        var shots = new Shot[Count];
        var bare = new Queue<Shot>();
        for (int i = 0; i <= Count; i++) bare.Enqueue(new());
        Action turn = () =>
        {
            for (int i = 0; i < Count; i++) (shots[i] = pools.GetPoolObj<Shot>("shot")!).Transform.LocalPosition = new(i, 0, 0);
            foreach (Shot s in shots) s.BackToPool();
        };
        Compare("2,000 pooled objects taken and returned", turn, () =>
        {
            for (int i = 0; i < Count; i++) shots[i] = bare.Dequeue();
            foreach (Shot s in shots) bare.Enqueue(s);
        }, 0.3);
        Allocates("  allocated in it", turn);
    }
}
