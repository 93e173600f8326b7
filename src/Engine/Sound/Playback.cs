namespace Varno.Engine;

/// <summary>Where a started sound stands. It prepares until the frame's sound step, and is removed once it ended or was stopped.</summary>
public enum PlaybackStatus { Removed, Preparing, Playing }

/// <summary>One sound that was started. A handle that was never started reads "removed".</summary>
public readonly record struct Playback
{
    private readonly Voice? _voice;

    internal Playback(Voice voice) => (_voice, Id) = (voice, voice.Run);

    /// <summary>Different for every sound that was started; 0 when none was.</summary>
    public int Id { get; }
    /// <summary>Where it stands.</summary>
    public PlaybackStatus Status => Running?.Status ?? PlaybackStatus.Removed;
    /// <summary>Whether it waits in a pause.</summary>
    public bool Paused => Running?.Paused ?? false;

    /// <summary>How many seconds it takes from its start to its end; 0 once it is over.</summary>
    public double Length => Running?.Cue.Length ?? 0;

    /// <summary>How loud it is now, from 0 to 1; 0 once it is over.</summary>
    public float Volume => Running?.Player.Volume ?? 0;

    private Voice? Running => _voice is not null && _voice.Run == Id ? _voice : null;

    /// <summary>Ends it: fading out, or at once without <paramref name="release"/>.</summary>
    public void Stop(bool release = true) => Running?.Stop(release);
}

/// <summary>
/// A running sound as the game sees it. Its time follows the frames alone, so that everything that waits for a sound
/// runs the same with a sound card, without one, and faster than real time.
/// </summary>
internal sealed class Voice
{
    private static int _runs;

    static Voice() => Statics.OnReset(() => _runs = 0);

    public int Run { get; private set; }
    public PlaybackStatus Status { get; private set; }
    public bool Paused { get; set; }
    public double Time { get; private set; }
    public Cue Cue { get; private set; } = null!;
    public CuePlayer Player { get; private set; } = null!;
    /// <summary>Its place in the mix, when there is a sound card.</summary>
    public MixLine? Line { get; set; }

    public void Start(CuePlayer player, Cue cue, bool paused)
    {
        Run = ++_runs;
        (Player, Cue, Paused, Time, Status) = (player, cue, paused, 0, PlaybackStatus.Preparing);
    }

    public void Step(double seconds)
    {
        if (Status == PlaybackStatus.Removed || Paused) return;
        if (Status == PlaybackStatus.Preparing) Status = PlaybackStatus.Playing;
        else Time += seconds;
        if (!Cue.Score.Loops && Time >= Cue.Length) End(CuePlayerStatus.Ended);
    }

    public void Stop(bool release)
    {
        if (Status == PlaybackStatus.Removed) return;
        Line?.Close(release);
        End(CuePlayerStatus.Stopped);
    }

    private void End(CuePlayerStatus how)
    {
        Run = 0;
        Status = PlaybackStatus.Removed;
        Line = null;
        Player.Over(how);
    }
}
