namespace Varno.Bench;

/// <summary>Opens and closes 200 screens over the home screen: the memory has to be where it was, or a long evening would fill it.</summary>
internal sealed class ManyScreens : Benchmark
{
    private const int Times = 200, AimKiB = 256;
    private static readonly string[] Names = ["UI_Setting", "UI_Mail", "UI_ItemBox", "UI_PlayerInfoMain"];

    public override void Run()
    {
        using var game = new PlayedGame();
        PlayedGame.GoHome();
        string[] names = [.. Names.Where(UIManager.HasScreen)];
        OpenAndClose(names, names.Length * 5);                      // what is kept for the next time is there now
        long before = Kept();
        int objects = Objects();
        double ms = Time(() => OpenAndClose(names, Times));
        double grown = (Kept() - before) / 1024.0;
        Console.WriteLine(FormattableString.Invariant($"{"memory kept after 200 screens opened and closed",-56}{grown,8:0} KiB{"",20}{AimKiB,8} KiB"));
        Console.WriteLine(FormattableString.Invariant($"{"  objects left behind",-56}{Objects() - objects,12}{"",20}{0,12}"));
        Console.WriteLine(FormattableString.Invariant($"{"  work for each, with all frames of its motion",-56}{ms / Times,9:0.0} ms"));
    }

    private static void OpenAndClose(string[] names, int times)
    {
        for (int i = 0; i < times; i++)
        {
            string name = names[i % names.Length];
            VarnoUIBase? screen = null;
            UI.Open(new ScreenId<VarnoUIBase>(name), ui =>
            {
                screen = ui;
                ui.Setup();
            });
            PlayedGame.Until(() => screen is { IsLock: false });
            screen!.OnClickCloseBtn();
            PlayedGame.Until(() => !EngineObject.Exists(screen));
        }
        for (int i = 0; i < 60; i++) ListPage.Frame();
    }

    private static int Objects() => Scenes.Loaded.Sum(scene => scene.Roots.Sum(root => root.GetAllBelow<Transform>().Length));

    private static long Kept()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return GC.GetTotalMemory(forceFullCollection: true);
    }
}
