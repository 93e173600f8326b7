using Varno.LocalServer;

namespace Varno.Bench;

/// <summary>The home screen when nobody touches it, reached as a new player reaches it. It needs the built assets; run it from the project's folder.</summary>
internal sealed class HomeAtRest : Benchmark
{
    private const string Assets = ".build/assets";
    private const int Frames = 600, LongestWay = 60 * 120;

    public override void Run()
    {
        Statics.Reset();
        EngineHost.Start(new EngineOptions { Assets = Assets });
        System.Reflection.Assembly.Load("Varno.Screens");           // scenes and layouts name its classes
        AssetBundles.LoadBuiltIn(Path.Combine(Assets, "builtin.bundle"));
        Servers servers = Servers.Start(Path.Combine(Assets, "content"), Path.Combine(AppFiles.ProfileDir, "server")).GetAwaiter().GetResult();
        try
        {
            ServerConfig.ContentAddress = servers.Address;
            Scenes.Load("splash");
            Until(() => UIManager.Instance.GetUI<VarnoUIBase>("UI_LoginBonusLoop") is not null);
            Until(() =>
            {
                UIManager.Instance.GetUI<VarnoUIBase>("UI_LoginBonusLoop")?.OnClickCloseBtn();
                return !UIManager.Instance.IsActive("UI_LoginBonusLoop");
            });
            for (int i = 0; i < 300; i++) ListPage.Frame();
            Graphic[] graphics = UIManager.Instance.GetUI<VarnoUIBase>("UI_Hometop")!.SceneObject.GetAllBelow<Graphic>();
            Print("a frame of the home screen at rest", Median(Frames, ListPage.Frame), Median(Frames, () => ListPage.Floor(graphics)), 2);
            Allocates("  allocated in it", ListPage.Frame);
        }
        finally { servers.DisposeAsync().AsTask().GetAwaiter().GetResult(); }
    }

    private static void Until(Func<bool> reached)
    {
        for (int i = 0; !reached(); i++)
        {
            if (i > LongestWay) throw new InvalidOperationException("the home screen was not reached");
            ListPage.Frame();
        }
    }
}
