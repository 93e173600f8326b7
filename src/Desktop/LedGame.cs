using System.Globalization;

namespace Varno.Desktop;

/// <summary>
/// A game without a window that goes frame by frame as its input says, for tests in which several games meet. Each line is either "frames N" or a line of a tour;
/// each is answered with what the tour waits for, and how the battle stands.
/// </summary>
internal static class LedGame
{
    private const float Frame = 1 / 60f;

    public static int Run(Options options)
    {
        EngineHost.Start(new EngineOptions { Assets = options.Assets, Profile = options.Profile });
        Program.LoadGame();
        Program.OpenContent(options);
        (Tour.More, Tour.Reads) = (new TourLines(null, options.Assets).Play, TourTexts.Reads);
        Scenes.Load("splash");
        new SceneObject("QuickStart").Add<QuickStart>();
        Tour tour = Tour.Await(options.Shots);
        while (Console.In.ReadLine() is { } line)
        {
            if (line.Split(' ') is ["frames", var count])
                for (int i = int.Parse(count, CultureInfo.InvariantCulture); i > 0; i--) EngineHost.RunFrame(Frame);
            else tour.Add(line);
            Console.Out.WriteLine($"{tour.Failure ?? (tour.IsIdle ? "idle" : "busy")}\t{FightState.Now()}");
        }
        return tour.Failure is null ? 0 : 1;
    }
}
