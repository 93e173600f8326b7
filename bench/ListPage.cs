namespace Varno.Bench;

/// <summary>A full list page: at rest, while it scrolls, and while it opens. By its name it runs first, since it measures a cold start too. Run it from the project's folder.</summary>
internal sealed class ListPage : Benchmark
{
    private const int Frames = 300;
    private const string Page = "ShowroomList";

    public override void Run()
    {
        Theme.ReadFolder("assets/ui/theme");
        TextAssets.ReadFolder("assets");
        var stage = new SceneObject("Screens", new RectTransform());
        stage.Add<Canvas>();
        Frame();

        // The page below has loaded the fonts; it stays, as pages do.
        double fonts = Time(() => Open("ShowroomControls", stage));
        double first = Time(() => Open(Page, stage)), again = Median(20, () =>
        {
            EngineObject.RemoveNow(stage.Transform.Child(1).SceneObject);
            Open(Page, stage);
        });
        Graphic[] graphics = stage.GetAllBelow<Graphic>();
        int nodes = stage.GetAllBelow<RectTransform>().Length;
        double objects = Median(20, () => Bare(nodes));
        Console.WriteLine(FormattableString.Invariant($"the very first page, with fonts and compiling: {fonts:0} ms; {nodes} nodes in all"));
        Print("open a page for the first time", first, objects, 30);
        Print("open it again", again, objects, 8);

        for (int i = 0; i < 60; i++) Frame();
        double corners = Median(Frames, () => Floor(graphics));
        Print("a frame at rest", Median(Frames, Frame), corners, 0.3);
        Allocates("  allocated in it", Frame);

        LoopScroll list = stage.GetBelow<LoopScroll>()!;
        Print("a frame while it scrolls", Median(Frames, () =>
        {
            list.Velocity = new(0, 3000);
            Frame();
        }), corners, 2);
    }

    internal static void Frame()
    {
        EngineHost.RunFrame(1 / 60f);
        UiSystem.Walk();
    }

    private static void Open(string page, SceneObject stage)
    {
        Layouts.Create<Component>(page, stage.Transform);
        Frame();
    }

    /// <summary>As many objects, without anything that makes them a page.</summary>
    private static void Bare(int nodes)
    {
        var top = new SceneObject("top", new RectTransform());
        for (int i = 1; i < nodes; i++) new SceneObject("node", new RectTransform()).Transform.SetParent(top.Transform, keepWorld: false);
        EngineObject.RemoveNow(top);
    }

    private static readonly Vector3[] Places = new Vector3[1 << 16];

    /// <summary>Brings all corners to their places, and nothing else.</summary>
    internal static void Floor(Graphic[] graphics)
    {
        int at = 0;
        foreach (Graphic g in graphics)
        {
            QuadBuffer shape = g.Shape;
            Matrix4x4 world = g.Transform.World;
            for (int i = 0; i < shape.Count; i++) Places[at++] = Vector3.Transform(shape.Corners[i].Position, world);
        }
    }
}
