using System.IO.Hashing;
using System.Runtime.InteropServices;

namespace Varno.Engine;

/// <summary>All sheets and running sounds. Without a sound card everything keeps its times and states and is only not heard.</summary>
public static class Sounds
{
    private static readonly Dictionary<string, CueSheet> Sheets = new(StringComparer.OrdinalIgnoreCase);
    private static readonly List<Voice> Running = [];
    private static readonly Stack<Voice> Free = [];
    private static double _last;
    /// <summary>The cues of each sheet that had no fault, by the content of its files.</summary>
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<UInt128, IReadOnlyList<Cue>> Known = [];
    [OutlivesReset("the sound device")]
    private static SoundCard? _card;

    static Sounds() => Statics.OnReset(() =>
    {
        foreach (Voice voice in Running) voice.Stop(release: false);
        Running.Clear();
        Free.Clear();
        Sheets.Clear();
        Began = null;
        _last = 0;
    });

    /// <summary>Hears of each sound and its volume as it begins. The number of a stand-in is 0.</summary>
    public static Action<CueData, float>? Began { get; set; }

    /// <summary>Reads the settings of the whole mix from a local file: one line "volume 0.8".</summary>
    public static void UseSettings(string path)
    {
        try
        {
            foreach (TextLine line in TextLine.Of(Path.GetFileName(path), File.ReadAllText(path)))
                if (line[0] != "volume") throw line.Fault($"there is no setting \"{line[0]}\"");
                else if (_card is not null) _card.Mixer.Volume = Math.Clamp(line.Number(1), 0, 1);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
        {
            Log.Warn($"the sound settings can't be used: {e.Message}");
        }
    }

    /// <summary>Adds a sheet from its local file and, if it has one, its second file. Null when a file can't be read.</summary>
    public static CueSheet? AddSheet(string name, string file, string? stream = null)
    {
        CueSheet? sheet = ReadSheet(name, file, string.IsNullOrEmpty(stream) ? [] : [stream]);
        if (sheet is not null) Sheets[name] = sheet;
        return sheet;
    }

    /// <summary>The sheet of that name, whatever its case; null when there is none.</summary>
    public static CueSheet? FindSheet(string name) => Sheets.GetValueOrDefault(name);

    internal static CueSheet? ReadSheet(string name, string file, params ReadOnlySpan<string> more)
    {
        try
        {
            string[] files = [file, .. more], texts = Array.ConvertAll(files, File.ReadAllText);
            var content = new XxHash128();
            foreach (string text in texts) content.Append(MemoryMarshal.AsBytes(text.AsSpan()));
            UInt128 key = content.GetCurrentHashAsUInt128();
            if (!Known.TryGetValue(key, out IReadOnlyList<Cue>? cues))
            {
                bool isWhole = true;
                var sheet = new SheetText(fault =>
                {
                    isWhole = false;
                    Log.Warn(fault);
                });
                for (int i = 0; i < files.Length; i++) sheet.Read(Path.GetFileName(files[i]), texts[i]);
                cues = sheet.Cues;
                if (isWhole) Known[key] = cues;
            }
            // Each game makes its own recordings.
            return new(name, cues.Select(cue => new Cue(cue.Data.Id, cue.Data.Name, cue.Score)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"the sounds \"{name}\" can't be read: {e.Message}");
            return null;
        }
    }

    internal static Voice Start(CuePlayer player, Cue cue, bool paused)
    {
        Voice voice = Free.TryPop(out Voice? free) ? free : new();
        voice.Start(player, cue, paused);
        Running.Add(voice);
        Began?.Invoke(cue.Data, player.Volume);
        return voice;
    }

    internal static void StopAll(CuePlayer player)
    {
        foreach (Voice voice in Running)
            if (voice.Player == player) voice.Stop(release: true);
    }

    internal static void PauseAll(CuePlayer player, bool on)
    {
        foreach (Voice voice in Running)
            if (voice.Player == player) voice.Paused = on;
    }

    /// <summary>Opens the sound card, if this machine has one.</summary>
    internal static void Open() => _card = SoundCard.Open();

    /// <summary>Nothing is heard of a game that stands still, loops included.</summary>
    internal static void Rest(bool on) => _card?.Rest(on);

    internal static void Close()
    {
        _card?.Dispose();
        _card = null;
    }

    /// <summary>Moves all sounds on by what the frame took in real time.</summary>
    internal static void Step()
    {
        double passed = GameTime.RealNow - _last;
        _last = GameTime.RealNow;
        int kept = 0;
        for (int i = 0; i < Running.Count; i++)
        {
            Voice voice = Running[i];
            voice.Step(passed);
            if (voice.Status == PlaybackStatus.Removed) Free.Push(voice);
            else Running[kept++] = voice;
        }
        Running.RemoveRange(kept, Running.Count - kept);
        _card?.Mixer.Follow(Running);
    }
}
