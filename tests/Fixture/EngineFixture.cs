namespace Varno.Tests;

/// <summary>Gives each test a fresh game without a window: statics reset, an empty profile, a fixed date, and frames of given times.</summary>
public abstract class EngineFixture : IDisposable
{
    private readonly Action<string> _sink = Log.Sink;

    /// <summary>With a profile of its own, unless another one is named. A process that was killed has left its own behind, and its number comes again.</summary>
    protected EngineFixture(string? folder = null)
    {
        Folder = folder ?? Path.Combine(Path.GetTempPath(), $"varno-test-{Guid.NewGuid():N}");
        Log.Sink = Said.Add;
        Restart();
    }

    /// <summary>Ends the game and starts it again, with all that it has kept.</summary>
    protected void Restart()
    {
        Statics.Reset();
        EngineHost.Start(new EngineOptions { Profile = Folder, Assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "", Window = Environment.GetEnvironmentVariable("VARNO_FILMS") is not null, FrameTime = 1 / 60f });
        WallClock.Set(new DateTime(2026, 12, 22, 12, 0, 0));
        LooseRandom.Seed(1);
    }

    /// <summary>What the log was told.</summary>
    protected List<string> Said { get; } = [];

    /// <summary>The profile of this test; it goes when the test ends.</summary>
    protected string Folder { get; }

    /// <summary>Runs frames of 1/60 s, or of a time of their own.</summary>
    protected static void Frames(int count = 1, float seconds = 1 / 60f)
    {
        for (int i = 0; i < count; i++) EngineHost.RunFrame(seconds);
    }

    /// <summary>Runs frames until something is true; fails when it never is.</summary>
    protected static void Until(Func<bool> done, float within = 30)
    {
        for (float left = within; !done(); left -= 1 / 60f)
        {
            if (left < 0) throw new TimeoutException($"it did not happen within {within} s of game time");
            Frames();
        }
    }

    public virtual void Dispose()
    {
        Statics.Reset();
        Log.Sink = _sink;
        if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
