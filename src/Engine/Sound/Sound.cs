using System.Numerics;

namespace Varno.Engine;

public readonly record struct CueData(int Id, string Name, long LengthMs);
public enum PlaybackStatus { Removed, Preparing, Playing }
public enum PlayerStatus { Stopped, Preparing, Playing, Ended, Error }

/// <summary>One sound that was started. A handle that was never started reads "removed".</summary>
public readonly struct Playback
{
    public int Id { get; init; }
    public PlaybackStatus Status => PlaybackStatus.Removed;
    public bool Paused => false;
    public void Stop(bool release = true) { }
    public void Pause(bool on) { }
}

/// <summary>The cues of one sheet.</summary>
public sealed class CueSheet
{
    public string Name => "";
    public bool TryGetCue(int id, out CueData cue) { cue = default; return false; }
    public bool TryGetCue(string name, out CueData cue) { cue = default; return false; }
}

/// <summary>Plays one cue or file after another.</summary>
public sealed class CuePlayer : IDisposable
{
    public float Volume { get; set; } = 1;
    public PlayerStatus Status => PlayerStatus.Stopped;
    public long TimeMs => 0;
    public void SetCue(CueSheet sheet, string cue) { }
    public void SetCue(CueSheet sheet, int cue) { }
    public void SetFile(string path) { }
    public Playback Start() => default;
    public void Stop() { }
    public void Pause(bool on) { }
    public void Apply(Playback playback) { }
    public void Dispose() { }
}

/// <summary>The sound device, or the silent one that keeps all times and states.</summary>
public static class Sounds
{
    public static bool Ready => false;
    public static void UseSettings(string path) { }
    public static CueSheet? AddSheet(string name, string file, string? stream = null) => null;
    public static CueSheet? FindSheet(string name) => null;
    public static void RemoveSheet(string name) { }
    public static Vector3 Listener { get; set; }
    internal static void Step() { }
}
