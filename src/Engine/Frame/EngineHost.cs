using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Varno.Engine;

/// <summary>How the engine is started.</summary>
public sealed class EngineOptions
{
    /// <summary>Opens a window and the sound device. Without it the same engine runs with frame times given by the caller.</summary>
    public bool Window { get; init; }
    /// <summary>Title of the window.</summary>
    public string Title { get; init; } = "Varno";
    /// <summary>An .ico file with a picture of 128 by 128 points, for the window and the taskbar.</summary>
    public Stream? Icon { get; init; }
    /// <summary>Width of the window.</summary>
    public int Width { get; init; } = 1280;
    /// <summary>Height of the window.</summary>
    public int Height { get; init; } = 720;
    /// <summary>Seconds that every frame takes, for tours that must repeat; 0 means real time.</summary>
    public float FrameTime { get; init; }
    /// <summary>Holds all that the game keeps; an empty text means a new temporary folder.</summary>
    public string Profile { get; init; } = "";
    /// <summary>The built assets that come with the game.</summary>
    public string Assets { get; init; } = "";
}

/// <summary>The frame loop: everything that happens, happens in this order.</summary>
public static class EngineHost
{
    private static bool _quit;

    static EngineHost() => Statics.OnReset(() => (_quit, Options, MayClose) = (false, new(), null));

    /// <summary>Asked when the player closes the window; false keeps it open. The game then asks whether that is meant, and quits by itself.</summary>
    public static Func<bool>? MayClose { get; set; }

    /// <summary>What the engine was started with.</summary>
    public static EngineOptions Options { get; private set; } = new();

    /// <summary>Makes everything ready for the first frame.</summary>
    public static void Start(EngineOptions options)
    {
        Options = options;
        if (options.Window)
        {
            AppFiles.Claim();
            if (!GameWindow.IsOpen) GameWindow.Open(options);
        }
        else GameWindow.Close();
        // With frame times of its own a game runs faster or slower than anybody could listen.
        if (GameWindow.IsPlayed) Sounds.Open();
    }

    /// <summary>Runs frames in real time until the window is closed or <see cref="Quit"/> is called. A window that stays is there for the next game of this process.</summary>
    public static void Run(bool windowStays = false)
    {
        // Whoever ends the session or presses Ctrl+C closes the game as its window does.
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
        long last = Stopwatch.GetTimestamp();
        while (!_quit && !(GameWindow.WantsToClose && IsLeaving()))
        {
            if (Options.FrameTime > 0)
            {
                RunFrame(Options.FrameTime);
                continue;
            }
            bool wasAway = GameWindow.IsMinimized;
            if (wasAway) StandStill();
            long now = Stopwatch.GetTimestamp();
            float passed = (float)((now - last) / (double)Stopwatch.Frequency);
            last = now;
            // The stopwatch sleeps when the machine does; the date goes on.
            WallClock.Set(DateTime.UtcNow.AddSeconds(-passed));
            RunFrame(passed);
            // Only after the frame that takes the lost time over, or paused sounds would skip it.
            if (wasAway) AppEvents.Pause(false);
        }
        AppEvents.Quit();
        Prefs.Flush();
        Sounds.Close();
        if (!windowStays) GameWindow.Close();
    }

    private static bool IsLeaving()
    {
        if (MayClose?.Invoke() != false) return true;
        GameWindow.WantsToClose = false;
        return false;
    }

    private static void Leave(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Quit();
    }

    /// <summary>While the window is put away no frame runs, so that nobody loses a battle that they don't see. Only notices still come.</summary>
    private static void StandStill()
    {
        AppEvents.Pause(true);
        AppEvents.Step();
        Sounds.Step();
        Prefs.Flush();
        Sounds.Rest(true);
        while (GameWindow.IsMinimized && !_quit)
        {
            Thread.Sleep(100);
            GameWindow.ReadEvents();
            if (GameWindow.WantsToClose) Quit();
            WallClock.Set(DateTime.UtcNow);
            Notifications.Step();
        }
        Sounds.Rest(false);
    }

    /// <summary>Ends the game after this frame.</summary>
    public static void Quit() => _quit = true;

    internal static bool IsEnding => _quit;

    /// <summary>One frame that takes this many real seconds.</summary>
    public static void RunFrame(float seconds)
    {
        FrameShare.Begin();
        GameTime.Advance(seconds);
        WindowInput.Step();
        Pointers.Step();
        Keyboard.Step();
        KeyInput.Step();
        AppEvents.Step();
        UiInput.Step();

        Steps.RunFrames();

        Routines.Step(Moment.Frame);
        DelayedCalls.Step();
        Removals.StepDelayed();
        Tweens.Step();
        Web.Step();
        Publisher.Step();
        Notifications.Step();
        AssetBundles.Step();
        Scenes.Step();

        Animators.Step();
        Particles.Step();
        Sounds.Step();

        Steps.RunLates();

        // Here and not where they are drawn: without a window their lists would grow for ever.
        Renderer.All.Tidy();
        Figure.All.Tidy();
        GameWindow.Draw();

        Routines.Step(Moment.Drawn);
        Removals.Flush();
        Prefs.Step();
        if (OpenWork.HoldsFrames) OpenWork.WaitUntilDone();
    }

    /// <summary>One step of all that moves evenly, however many frames come, and what it touches then. The game says when: several times in a long frame, and not in each of many short ones.</summary>
    public static void RunStep(float seconds)
    {
        float frame = GameTime.Delta;
        GameTime.Delta = seconds;
        Routines.Step(Moment.Step);
        Steps.RunFixeds();
        Physics2D.ContactPass();
        GameTime.Delta = frame;
    }
}
