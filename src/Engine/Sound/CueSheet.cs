using System.Diagnostics.CodeAnalysis;

namespace Varno.Engine;

/// <summary>What a sheet tells about one of its cues. A loop's length is that of one round.</summary>
public readonly record struct CueData(int Id, string Name, long LengthMs);

/// <summary>A sound with its name: how it is made, and the recording once it was made.</summary>
internal sealed class Cue(int id, string name, Score score)
{
    private Recording? _kept;
    private WeakReference<Recording>? _lent;

    public CueData Data { get; } = new(id, name, (long)MathF.Round(score.Length * 1000));
    public Score Score => score;
    /// <summary>Seconds; what a running sound compares its time with in every frame.</summary>
    public float Length { get; } = score.Length;

    /// <summary>The recording; the first call begins it on another thread. Music is forgotten when nobody plays it any more.</summary>
    public Recording Recording
    {
        get
        {
            if (_kept is not null) return _kept;
            if (_lent is not null && _lent.TryGetTarget(out Recording? lent)) return lent;
            Recording made = Recording.Begin(score);
            if (score is Tune) _lent = new(made);
            else _kept = made;
            return made;
        }
    }
}

/// <summary>The cues of one sheet.</summary>
public sealed class CueSheet
{
    private readonly Dictionary<int, Cue> _byId = [];
    private readonly Dictionary<string, Cue> _byName = [];
    private readonly Dictionary<string, Cue> _standIns = [];

    internal CueSheet(string name, IEnumerable<Cue> cues)
    {
        Name = name;
        foreach (Cue cue in cues)
        {
            _byId[cue.Data.Id] = cue;
            _byName[cue.Data.Name] = cue;
        }
    }

    /// <summary>The name that the sheet was added under.</summary>
    public string Name { get; }
    internal IReadOnlyCollection<Cue> Cues => _byId.Values;

    /// <summary>Looks a cue up by its number; false when nobody made it.</summary>
    public bool TryGetCue(int id, out CueData cue) => Tell(_byId.GetValueOrDefault(id), out cue);

    /// <summary>Looks a cue up by its name; false when nobody made it.</summary>
    public bool TryGetCue(string name, out CueData cue) => Tell(_byName.GetValueOrDefault(name), out cue);

    /// <summary>Whether two names stand for one and the same tune.</summary>
    public bool AreSame(string cue, string other) => _byName.TryGetValue(cue, out Cue? a) && _byName.TryGetValue(other, out Cue? b) && ReferenceEquals(a.Score, b.Score);

    /// <summary>Whether it plays until it is stopped; false for a jingle, and for what nobody made.</summary>
    public bool Loops(string cue) => _byName.TryGetValue(cue, out Cue? found) && found.Score.Loops;

    internal Cue Find(int id) => _byId.TryGetValue(id, out Cue? cue) ? cue : StandIn($"{id}");
    internal Cue Find(string name) => _byName.TryGetValue(name, out Cue? cue) ? cue : StandIn(name);

    private static bool Tell([NotNullWhen(true)] Cue? cue, out CueData data)
    {
        data = cue?.Data ?? default;
        return cue is not null;
    }

    private Cue StandIn(string name)
    {
        if (_standIns.TryGetValue(name, out Cue? cue)) return cue;
        Log.Info($"sound \"{Name}\" has no cue \"{name}\"; a stand-in plays");
        return _standIns[name] = StandIns.Make(this, name);
    }
}
