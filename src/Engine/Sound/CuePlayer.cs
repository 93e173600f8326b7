namespace Varno.Engine;

/// <summary>Where a player stands: it ended when its last sound ran out, and stopped when somebody stopped it.</summary>
public enum CuePlayerStatus { Stopped, Preparing, Playing, Ended, Error }

/// <summary>Plays one cue or file after another. A new start leaves what still sounds alone; volume, pause and stop are for all of it.</summary>
public sealed class CuePlayer : IDisposable
{
    private Cue? _cue;
    private Voice? _last;
    private int _lastRun;
    private int _running;
    private bool _paused;
    private CuePlayerStatus _rest;

    /// <summary>0 to 1; counts at once, also for what is playing.</summary>
    public float Volume { get; set; } = 1;
    /// <summary>Where it stands.</summary>
    public CuePlayerStatus Status => _running == 0 ? _rest : Last is { Status: PlaybackStatus.Preparing } ? CuePlayerStatus.Preparing : CuePlayerStatus.Playing;

    private Voice? Last => _last is not null && _last.Run == _lastRun ? _last : null;

    /// <summary>Chooses what the next start plays. A cue that nobody made gets a stand-in.</summary>
    public void SetCue(CueSheet sheet, string cue) => _cue = sheet.Find(cue);

    /// <summary>Chooses what the next start plays.</summary>
    public void SetCue(CueSheet sheet, int cue) => _cue = sheet.Find(cue);

    /// <summary>Chooses a loose file; the next start plays the sound that is called like the file.</summary>
    public void SetFile(string path) => _cue = Sounds.ReadSheet(path, path)?.Find(Path.GetFileNameWithoutExtension(path));

    /// <summary>Plays it from its beginning; silent and in the state "error" when there is nothing to play.</summary>
    public Playback Start()
    {
        if (_cue is null)
        {
            _rest = CuePlayerStatus.Error;
            return default;
        }
        _last = Sounds.Start(this, _cue, _paused);
        _lastRun = _last.Run;
        _running++;
        return new(_last);
    }

    /// <summary>Ends all that it plays.</summary>
    public void Stop()
    {
        _rest = CuePlayerStatus.Stopped;
        Sounds.StopAll(this);
    }

    /// <summary>Pauses all that it plays, and what it starts later, or lets it go on.</summary>
    public void Pause(bool on)
    {
        _paused = on;
        Sounds.PauseAll(this, on);
    }

    /// <summary>Ends all that it plays.</summary>
    public void Dispose() => Stop();

    internal void Over(CuePlayerStatus how)
    {
        _running--;
        _rest = how;
    }
}
