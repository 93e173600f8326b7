using System.Diagnostics;
using System.Globalization;

namespace Varno.Content.Tests;

/// <summary>Another player's game: a process of its own, which goes frame by frame beside the one that the test plays.</summary>
internal sealed class Guest : IDisposable
{
    private readonly Process _game;
    private readonly List<string> _said = [];
    private bool _isGone;

    public Guest(string server, string profile)
    {
        string assets = Environment.GetEnvironmentVariable("VARNO_ASSETS")!;
        _game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Varno.Desktop"), ["--led", "yes", "--assets", assets, "--server", server, "--profile", profile])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        _game.ErrorDataReceived += (_, line) =>
        {
            if (line.Data is { } text) lock (_said) _said.Add(text);
        };
        _game.BeginErrorReadLine();
    }

    /// <summary>What it still does, and how things stand there.</summary>
    public (string Task, string State) Now { get; private set; } = ("busy", "");

    /// <summary>Tells it a line of a tour.</summary>
    public void Say(string line)
    {
        _game.StandardInput.WriteLine(line);
        Hear();
    }

    /// <summary>One frame in both games, at the same time.</summary>
    public void Frame(Action own)
    {
        _game.StandardInput.WriteLine("frames 1");
        own();
        Hear();
    }

    public void Frames(int count)
    {
        _game.StandardInput.WriteLine(string.Create(CultureInfo.InvariantCulture, $"frames {count}"));
        Hear();
    }

    private void Hear()
    {
        string? line;
        while ((line = _game.StandardOutput.ReadLine()) is not null && !line.Contains('\t', StringComparison.Ordinal)) { }
        Now = line?.Split('\t') is [var task, var state] ? (task, state) : throw new InvalidOperationException("the other game has ended: " + Said);
        if (Now.Task is not ("idle" or "busy")) throw new InvalidOperationException($"the other game: {Now.Task}\n{Said}");
    }

    public string Said
    {
        get
        {
            lock (_said) return string.Join('\n', _said);
        }
    }

    /// <summary>Ends it as a power cut would.</summary>
    public void Dispose()
    {
        if (_isGone) return;
        _isGone = true;
        if (!_game.HasExited) _game.Kill(entireProcessTree: true);
        _game.WaitForExit();
        _game.Dispose();
    }
}
