
namespace Varno.Bench;

/// <summary>2,000 pooled objects taken, placed and given back in one frame, beside the same with a bare queue.</summary>
internal sealed class Pools : Benchmark
{
    private const int Count = 2000, Effects = 100, Blades = 300;

    private sealed class Shot : PoolBaseObject;

    private sealed class Blade : PoolBaseObject, IContactHandler2D
    {
        public void Begin(in Contact2D contact) { }
        public void Stay(in Contact2D contact) { }
        public void End(in Contact2D contact) { }
    }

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

        Blade blade = new SceneObject("blade").Add<Blade>();
        blade.SceneObject.Add<Body2D>();
        blade.SceneObject.Add<BoxCollider2D>().IsTrigger = true;
        pools.CreatePoolBaseLocal(blade, "blade", Blades);
        double idle = Median(100, Frame);
        foreach (Blade b in pools.SceneObject.GetAllBelow<Blade>()) b.SceneObject.IsOn = false;
        Print(FormattableString.Invariant($"a frame with {Blades} idle shots that still touch"), idle, Median(100, Frame), 0.1);

        TextAssets.ReadFolder("assets");
        FxManager fx = FxManager.Instance;
        fx.PreloadFx("fxhit_common_000", Effects + 1);
        EngineHost.RunFrame(1 / 60f);
        var played = new FxBase[Effects];
        Action play = () =>
        {
            for (int i = 0; i < Effects; i++) played[i] = fx.PlayReturn<FxBase>("fxhit_common_000", new Vector3(i, 0, 0), Quaternion.Identity)!;
            EngineHost.RunFrame(1 / 60f);
            foreach (FxBase p in played) p.BackToPool();
        };
        Compare(FormattableString.Invariant($"{Effects} effects started and ended, with the frame between"), play, () =>
        {
            foreach (FxBase p in played)
            {
                p.SceneObject.IsOn = true;
                p.SceneObject.IsOn = false;
            }
            EngineHost.RunFrame(1 / 60f);
        }, 1.5);
        Allocates("  allocated in it", play);
    }

    private static void Frame() => EngineHost.RunFrame(1 / 60f);
}
