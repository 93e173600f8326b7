using System.Diagnostics;
using System.Globalization;

namespace Varno.Content.Tests;

/// <summary>Another player's game, in a process of its own, which goes frame by frame beside the one that the test plays. A process whose game is over in good order plays the next one.</summary>
internal sealed class Guest : IDisposable
{
    private static readonly Stack<Process> Waiting = [];

    private readonly Process _game;
    private readonly List<string> _said = [];
    private bool _owesAnswer;

    static Guest() => AppDomain.CurrentDomain.ProcessExit += (_, _) =>
    {
        while (Waiting.TryPop(out Process? game)) End(game);
    };

    public Guest(string server, string profile)
    {
        _game = Waiting.TryPop(out Process? game) ? game : Start();
        _game.ErrorDataReceived += Note;
        Say($"begin {server} {profile}");
    }

    private static Process Start()
    {
        Process game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Varno.Desktop"), ["--led", "yes", "--assets", Environment.GetEnvironmentVariable("VARNO_ASSETS")!])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        game.BeginErrorReadLine();
        return game;
    }

    private void Note(object sender, DataReceivedEventArgs line)
    {
        if (line.Data is { } text) lock (_said) _said.Add(text);
    }

    /// <summary>This game has ended. Its player may begin another one.</summary>
    public bool IsGone { get; private set; }

    /// <summary>What it still does, and how things stand there.</summary>
    public (string Task, string State) Now { get; private set; } = ("busy", "");

    /// <summary>Tells it a line of a tour.</summary>
    public void Say(string line)
    {
        Tell(line);
        Hear();
    }

    /// <summary>One frame in both games, at the same time.</summary>
    public void Frame(Action own)
    {
        Tell("frames 1");
        own();
        Hear();
    }

    public void Frames(int count)
    {
        Tell(string.Create(CultureInfo.InvariantCulture, $"frames {count}"));
        Hear();
    }

    private void Tell(string line)
    {
        _owesAnswer = true;
        _game.StandardInput.WriteLine(line);
    }

    private void Hear()
    {
        string? line;
        while ((line = _game.StandardOutput.ReadLine()) is not null && !line.Contains('\t', StringComparison.Ordinal)) { }
        Now = line?.Split('\t') is [var task, var state] ? (task, state) : throw new InvalidOperationException("the other game has ended: " + Said);
        _owesAnswer = false;
        if (HasFailed) throw new InvalidOperationException($"the other game: {Now.Task}\n{Said}");
    }

    private bool HasFailed => Now.Task is not ("idle" or "busy");

    public string Said
    {
        get
        {
            lock (_said) return string.Join('\n', _said);
        }
    }

    /// <summary>The player leaves. One who stands in the middle of something is cut short.</summary>
    public void Leave()
    {
        if (!IsGone && !_owesAnswer && !HasFailed)
        {
            Say("end");
            _game.ErrorDataReceived -= Note;
            Waiting.Push(_game);
            IsGone = true;
        }
        Dispose();
    }

    /// <summary>The player closes the window.</summary>
    public void Close()
    {
        Say("close");
        Dispose();
    }

    /// <summary>Ends it as a power cut would.</summary>
    public void Dispose()
    {
        if (!IsGone) End(_game);
        IsGone = true;
    }

    private static void End(Process game)
    {
        if (!game.HasExited) game.Kill(entireProcessTree: true);
        game.WaitForExit();
        game.Dispose();
    }
}
