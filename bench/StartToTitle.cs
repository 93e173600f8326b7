using System.Diagnostics;
using System.Globalization;

namespace Varno.Bench;

/// <summary>
/// From the start of the program to a title that answers: with a new profile, for which everything is fetched, and with the same one again.
/// Each start is a process of its own. Fixed waits and fades take next to no time, since frames follow each other at once; the splash's pages are taken off.
/// The floor is a program that opens a window and shows its first picture.
/// </summary>
internal sealed class StartToTitle : Benchmark
{
    private const string Profile = "VARNO_BENCH_PROFILE", Goal = "VARNO_BENCH_GOAL", Result = "ms from the start: ";
    private const int Starts = 5;

    public override void Run()
    {
        if (Environment.GetEnvironmentVariable(Profile) is { } profile)
        {
            if (Environment.GetEnvironmentVariable(Goal) == "title") GoToTitle(profile);
            else ShowPicture();
            return;
        }
        var cold = new double[Starts];
        var warm = new double[Starts];
        var floor = new double[Starts];
        for (int i = 0; i < Starts; i++)
        {
            string folder = Directory.CreateTempSubdirectory("varno-bench-").FullName;
            try { (cold[i], warm[i], floor[i]) = (Measure(folder, "title"), Measure(folder, "title"), Measure(folder, "picture")); }
            finally { Directory.Delete(folder, recursive: true); }
        }
        double least = Median(floor);
        Print("from the start to the title, with a new profile", Median(cold), least, 3000);
        Print("the same again", Median(warm), least, 1000);
    }

    private static void GoToTitle(string profile)
    {
        using var game = new PlayedGame(profile);
        Scenes.Load("splash");
        PlayedGame.Until(() => LocalizationManager.Instance.InitOK);
        double pages = Time(() => PlayedGame.Until(() => Scenes.Active.Name == VarnoSceneManager.SCENE_NAME_BOOTUP));
        PlayedGame.Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_TITLE, IsLoading: false } && UI.IsOpen(TitleScreens.Title));
        Tell(pages);
    }

    private static void ShowPicture()
    {
        Statics.Reset();
        EngineHost.Start(new EngineOptions { Window = true, FrameTime = 1 / 60f });
        new SceneObject("camera").Add<Camera>().Background = Color.Hex("38699A");
        EngineHost.RunFrame(1 / 60f);
        Tell(0);
    }

    private static void Tell(double without)
    {
        using Process me = Process.GetCurrentProcess();
        Console.WriteLine(Result + ((DateTime.Now - me.StartTime).TotalMilliseconds - without).ToString(CultureInfo.InvariantCulture));
    }

    private static double Measure(string profile, string goal)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, [nameof(StartToTitle)]) { RedirectStandardOutput = true };
        (start.Environment[Profile], start.Environment[Goal]) = (profile, goal);
        using Process game = Process.Start(start)!;
        string said = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        string line = said.Split('\n').FirstOrDefault(l => l.StartsWith(Result, StringComparison.Ordinal)) ?? throw new InvalidOperationException("the game didn't get to its title:\n" + said);
        return double.Parse(line[Result.Length..], CultureInfo.InvariantCulture);
    }
}
