namespace Varno.Bench;

/// <summary>The life of objects: frame steps, creation from a template, and what a quiet frame costs.</summary>
internal sealed class SceneBench : Benchmark
{
    private const int Walkers = 10_000, Copies = 1_000;

    private sealed class Walker : Component
    {
        public float Way;
        protected override void OnFrame() => Way += GameTime.Delta;
    }

    private sealed class Shot : Component
    {
        [TemplateField] public float Speed = 3;
        [TemplateField] public string Model = "p_shot";
        [TemplateField] public Transform? Tip;
        protected override void OnCreated() => Speed += 1;
        protected override void OnRemoved() => Speed = 0;
    }

    public override void Run()
    {
        var loose = new Walker[Walkers];
        for (int i = 0; i < Walkers; i++) loose[i] = new SceneObject("walker").Add<Walker>();
        Compare("a frame with 10,000 frame steps", Frame, () => { foreach (Walker w in loose) w.Way += GameTime.Delta; }, 0.5);
        Allocates("  allocated in it", Frame);
        foreach (Walker w in loose) EngineObject.Remove(w.SceneObject);
        Frame();

        SceneObject template = new("shot") { IsOn = false }, tip = new("tip");
        tip.Transform.SetParent(template.Transform);
        template.Add<Shot>().Tip = tip.Transform;
        // The template of a real shot is on; only its place keeps it from working.
        Scenes.MoveTo(template, Scenes.Templates);
        template.IsOn = true;
        var made = new SceneObject[Copies];
        var bare = new object[Copies];
        Compare("1,000 objects copied from a template and removed", () =>
        {
            for (int i = 0; i < Copies; i++) made[i] = template.Copy();
            foreach (SceneObject o in made) EngineObject.Remove(o);
            Frame();
        }, () =>
        {
            for (int i = 0; i < Copies; i++) bare[i] = (new List<object> { new Shot(), new Transform(), new Transform() }, "shot(Clone)");
        }, 5, 100);
    }

    private static void Frame() => EngineHost.RunFrame(1 / 60f);
}
