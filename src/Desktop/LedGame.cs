using System.Globalization;
using Varno.Game;

namespace Varno.Desktop;

/// <summary>
/// Games without a window that go frame by frame as the input says, for tests in which several games meet. "begin SERVER PROFILE" starts one, and "end" ends it: the next one finds the program warm.
/// In between each line is "frames N", "stall SECONDS" for one long frame, "close" for the cross of its window, or a line of a tour. Each is answered with what the tour waits for, and how the battle stands.
/// </summary>
internal static class LedGame
{
    private const float Frame = 1 / 60f;

    public static int Run(Options options)
    {
        Tour? tour = null;
        while (Console.In.ReadLine() is { } line)
        {
            switch (line.Split(' ', 3))
            {
                case ["begin", var server, var profile]:
                    (options.Server, options.Profile) = (server, profile);
                    tour = Begin(options);
                    break;
                case ["end"]:
                    Statics.Reset();
                    tour = null;
                    break;
                case ["close"]: AppEvents.Quit(); break;
                case ["frames", var count]:
                    for (int i = int.Parse(count, CultureInfo.InvariantCulture); i > 0; i--) EngineHost.RunFrame(Frame);
                    break;
                // As after a hitch: the clock has gone on, and the game hasn't.
                case ["stall", var seconds]: EngineHost.RunFrame(float.Parse(seconds, CultureInfo.InvariantCulture)); break;
                default:
                    tour?.Add(line);
                    break;
            }
            Console.Out.WriteLine($"{tour?.Failure ?? (tour is { IsIdle: false } ? "busy" : "idle")}\t{FightState.Now()}");
        }
        return tour?.Failure is null ? 0 : 1;
    }

    private static Tour Begin(Options options)
    {
        WallClock.Set(Program.Noon);
        EngineHost.Start(new EngineOptions { Assets = options.Assets, Profile = options.Profile });
        Program.LoadGame();
        Program.OpenContent(options);
        // Whoever leads it has the servers on this machine, too: it fetches what it needs, and not everything at the title.
        ServerConfig.IsContentHere = true;
        TourLines.OpenBoard(false);
        (Tour.More, Tour.Reads) = (new TourLines(null, options.Assets).Play, TourTexts.Reads);
        Scenes.Load("splash");
        new SceneObject("QuickStart").Add<QuickStart>();
        return Tour.Await(options.Shots);
    }
}
