namespace Varno.Engine;

/// <summary>
/// Reads cue sheets. The last sheet of a file is the file's own; those before it are what it stands on.
/// <code>
/// sheet SystemSE                      all that follows belongs to it
/// sheet CharaSE_X like CharaSE x_     takes over another sheet; every name gets the prefix; "pitch=1.1" retunes it
/// 18 sys_ok17 v=.8 room=.1 | bowl f=C6 t=.4 | wind low=900>200 t=.1 at=.05
/// 19 sys_ok18 = sys_ok17 pitch=1.2    a copy that only tells what differs
/// tune 4 bgm_sys_main01 tempo=96      a tune; TuneText tells its lines
/// </code>
/// Names that end in "_lp" or "_lg" repeat until they are stopped. docs/sounds.md tells all words.
/// </summary>
internal sealed class SheetText(Action<string> fault)
{
    private readonly Dictionary<string, List<Cue>> _sheets = [];
    private readonly Dictionary<string, Instrument> _instruments = [];
    private List<Cue> _cues = [];
    private TuneText? _tune;

    /// <summary>All sheets with their cues.</summary>
    public IReadOnlyDictionary<string, List<Cue>> Sheets => _sheets;
    /// <summary>The cues of the last sheet.</summary>
    public IReadOnlyList<Cue> Cues => _cues;

    /// <summary>Reads a file; lines with a fault are left out, and the fault is told.</summary>
    public void Read(string file, string text)
    {
        foreach (TextLine line in TextLine.Of(file, text)) Try(() => Read(line));
        Try(EndTune);
    }

    public static bool IsLoop(string name) => name.EndsWith("_lp", StringComparison.Ordinal) || name.EndsWith("_lg", StringComparison.Ordinal);

    private void Try(Action read)
    {
        try
        {
            read();
        }
        catch (FormatException e)
        {
            fault(e.Message);
        }
    }

    private void Read(TextLine line)
    {
        switch (line[0])
        {
            case "sheet":
                EndTune();
                BeginSheet(line);
                break;
            case "instrument":
                _instruments[line[1]] = ReadInstrument(line);
                break;
            case "tune":
                EndTune();
                _tune = new(line, _instruments);
                break;
            case { } word when char.IsAsciiDigit(word[0]):
                EndTune();
                Add(line, ReadSound(line));
                break;
            default:
                (_tune ?? throw line.Fault($"\"{line[0]}\" begins no line outside a tune")).Read(line);
                break;
        }
    }

    private void BeginSheet(TextLine line)
    {
        if (line.Count < 2) throw line.Fault("the sheet needs a name");
        if (!_sheets.TryGetValue(line[1], out List<Cue>? cues)) _sheets[line[1]] = cues = [];
        _cues = cues;
        if (line[2] != "like") return;
        if (!_sheets.TryGetValue(line[3], out List<Cue>? other)) throw line.Fault($"there is no sheet \"{line[3]}\" before this one");
        float pitch = line.Count > 5 && LayerText.Key(line, line[5]) is ("pitch", { } text) ? LayerText.Number(line, line[5], text, 0.1f, 10) : 1;
        foreach (Cue cue in other)
            cues.Add(new(cue.Data.Id, line[4] + cue.Data.Name, cue.Score is LayeredSound noise ? noise with { Pitch = noise.Pitch * pitch } : cue.Score));
    }

    private void EndTune()
    {
        if (_tune is not { } tune) return;
        _tune = null;
        Score score = tune.Build();
        foreach (TextLine line in tune.Names) Add(line, score);
    }

    /// <summary>A line that begins with the cue's number and name, after the word "tune" or "also" of a tune.</summary>
    private void Add(TextLine line, Score score)
    {
        int at = char.IsAsciiDigit(line[0][0]) ? 0 : 1;
        if (!int.TryParse(line[at], out int id) || id <= 0) throw line.Fault($"\"{line[at]}\" is no number of a cue");
        string name = line[at + 1];
        if (name.Length == 0 || name.Contains('=')) throw line.Fault("the cue needs a name");
        // A variant of another sheet may replace what it took over; otherwise a number or a name counts once.
        int same = _cues.FindIndex(c => c.Data.Id == id && c.Data.Name == name);
        if (same >= 0) _cues[same] = new(id, name, score);
        else if (_cues.Find(c => c.Data.Id == id || c.Data.Name == name)?.Data is { } other) throw line.Fault($"cue {other.Id} is already \"{other.Name}\"");
        else _cues.Add(new(id, name, score));
    }

    private LayeredSound ReadSound(TextLine line)
    {
        string name = line[1];
        bool copy = line[2] == "=";
        LayeredSound sound = !copy ? new() { Layers = LayerText.Read(line), Seed = Hash(name), Loops = IsLoop(name) }
            : _cues.Find(c => c.Data.Name == line[3])?.Score is LayeredSound other ? other with { Seed = Hash(name), Loops = IsLoop(name) }
            : throw line.Fault($"there is no sound \"{line[3]}\" before this one");
        for (int i = copy ? 4 : 2; i < line.Count && line[i] != "|"; i++)
        {
            var (key, text) = LayerText.Key(line, line[i]);
            switch (key)
            {
                case "v": sound = sound with { Volume = LayerText.Number(line, line[i], text, 0, 4) }; break;
                case "pitch": sound = sound with { Pitch = sound.Pitch * LayerText.Number(line, line[i], text, 0.1f, 10) }; break;
                case "sway": sound = sound with { Sway = LayerText.Number(line, line[i], text, 0, 0.5f) }; break;
                case "rest": sound = sound with { Rest = LayerText.Number(line, line[i], text, 0, 1) }; break;
                case "round": sound = sound with { Round = LayerText.Number(line, line[i], text, 0.2f, 20) }; break;
                case "echo": sound = sound with { Air = ReadEcho(line, line[i], text, sound.Air) }; break;
                case "room": sound = sound with { Air = sound.Air with { Room = LayerText.Number(line, line[i], text, 0, 1) } }; break;
                default: throw line.Fault($"a sound has no \"{key}\"");
            }
        }
        return sound;
    }

    internal static Air ReadEcho(TextLine line, string word, string text, Air air)
    {
        var (seconds, part) = LayerText.Pair(line, word, text);
        if (seconds is < 0.01f or > 2 || part >= 0.9f) throw line.Fault($"\"{word}\" needs .01 to 2 seconds and a part below .9");
        return air with { EchoSeconds = seconds, Echo = part };
    }

    private static Instrument ReadInstrument(TextLine line)
    {
        var instrument = new Instrument { Name = line[1], Layers = LayerText.Read(line) };
        for (int i = 2; line[i] != "|"; i++)
        {
            var (key, text) = LayerText.Key(line, line[i]);
            instrument = key switch
            {
                "v" => instrument with { Volume = LayerText.Number(line, line[i], text, 0, 4) },
                "pan" => instrument with { Pan = LayerText.Number(line, line[i], text, -1, 1) },
                "wide" => instrument with { Wide = LayerText.Number(line, line[i], text, 0, 50) },
                "wet" => instrument with { Wet = LayerText.Number(line, line[i], text, 0, 1) },
                "octave" => instrument with { Octave = (int)LayerText.Number(line, line[i], text, 0, 8) },
                _ => throw line.Fault($"an instrument has no \"{key}\""),
            };
        }
        return instrument;
    }

    private static uint Hash(string name) => (uint)NameHash.Number(name);
}
