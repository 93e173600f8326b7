namespace Varno.Bench;

/// <summary>A crowded battle: 60 models that move, 300 shots that fly and 40 effects, without a window and, if there is a screen, drawn.</summary>
internal sealed class FrameInFight : Benchmark
{
    private const int Models = 60, Shots = 300, Effects = 40;
    /// <summary>How long a hit is seen, in seconds.</summary>
    private const float Visible = 0.25f;
    private static readonly string[] Fighters = ["ch001_000", "jar_hopper", "wheel_gunner", "lamp_moth"];
    private static readonly string[] Sparks = ["fxhit_common_000", "fxhit_slash_000", "fxuse_fire_000"];
    private readonly List<SceneObject> _shots = [];
    private float _time;

    public override void Run()
    {
        TextAssets.ReadFolder("assets");
        Fill(Models, Shots, Effects);
        Compare($"a battle of {Models} models, {Shots} shots, {Effects} effects", Frame, () =>
        {
            foreach (SceneObject s in _shots) s.Transform.LocalPosition += Vector3.UnitX * 1e-4f;
        }, 4);
        Allocates("  allocated in it", Frame);

        if (Environment.GetEnvironmentVariable("DISPLAY") is null or "") return;
        Statics.Reset();
        EngineHost.Start(new EngineOptions { Window = true, FrameTime = 1 / 60f });
        EngineHost.RunFrame(0);
        double empty = Median(60, Frame);
        Fill(2, 20, 6);
        Place("warden_osk", 4.6f, 0).Transform.Euler = new(0, -130, 0);
        PrintDrawn("  a boss fight with its drawing, in 1280 by 720", Frame, 16, empty);
        Bloom glow = Camera.All[0].SceneObject.Add<Bloom>();
        PrintDrawn("  the same with glowing lights", Frame, 18, empty);
        EngineObject.RemoveNow(glow);
        SceneObject hotAir = EffectLibrary.Build("hot_air").Copy(new Vector3(-3, 0, 0), Quaternion.Identity);
        Restart(hotAir);
        PrintDrawn("  the same with hot air", Frame, 18, empty);
        EngineObject.RemoveNow(hotAir);
        Fill(Models - 3, Shots - 20, Effects - 6);
        PrintDrawn("  the crowded battle with its drawing", Frame, 33, empty);
        Allocates("  allocated in it", Frame);
    }

    private void Fill(int models, int shots, int effects)
    {
        if (Camera.All.Count == 0)
        {
            Camera camera = new SceneObject("camera").Add<Camera>();
            (camera.Transform.Position, camera.Background) = (new(0, 1.85f, -15), Color.Hex("38699A"));
        }
        for (int i = 0; i < models; i++) Place(Fighters[i % Fighters.Length], i % 12 * 1.2f - 6.6f, i / 12 * 1.1f);
        for (int i = 0; i < shots; i++)
        {
            _shots.Add(EffectLibrary.Build("p_e_at_000").Copy(new Vector3(i % 25 * .5f - 6, i / 25 * .4f, -.5f), Quaternion.Identity));
            Restart(_shots[^1]);
        }
        for (int i = 0; i < effects; i++)
            Restart(EffectLibrary.Build(Sparks[i % Sparks.Length]).Copy(new Vector3(i % 10 * 1.3f - 6, i / 10 * 1.2f, -.5f), Quaternion.Identity), i * Visible / effects);
    }

    private static SceneObject Place(string model, float x, float y)
    {
        SceneObject o = ModelLibrary.Build(model)!.Copy(new Vector3(x, y, 0), Rotations.Euler(0, 115, 0));
        o.GetOrAdd<Animator>().Play("run_loop");
        return o;
    }

    /// <summary>Each begins again when it is over, so that always as many are seen.</summary>
    private static void Restart(SceneObject effect, float delay = 0)
    {
        foreach (ParticleSystem p in effect.GetAllBelow<ParticleSystem>())
        {
            if (!p.Loop) (p.Loop, p.Duration) = (true, Visible);
            p.StartDelay = delay;
            p.Stop(children: true, ParticleStop.EmittingAndClear);   // it has begun by itself
            p.Play();
        }
    }

    private void Frame()
    {
        _time += 1 / 60f;
        for (int i = 0; i < _shots.Count; i++) _shots[i].Transform.Position += new Vector3(MathF.Sin(_time * 3 + i) * .05f, 0, 0);
        EngineHost.RunFrame(1 / 60f);
    }
}
