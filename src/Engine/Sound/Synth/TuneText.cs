namespace Varno.Engine;

/// <summary>
/// Reads one tune:
/// <code>
/// tune 4 bgm_sys_main01 tempo=96 steps=2 beats=4 swing=.1 v=.5 echo=.3,.3 room=.2 once
/// also 9 bgm_sys_sub01              the same tune under another number and name
/// play intro A A B A                 its parts, in this order
/// part A C Am F G,G7                 a bar for each chord; a comma parts a bar
///   lead c5 . e5 - g5 - - . | ...    a step for each word; shorter lines repeat until the part ends
///   bass/4 1 5                       here each word takes four steps
/// </code>
/// Steps: "." rests, "-" goes on, "1" to "9" are the chord's tones from below, "*" the whole chord, "c5+e5" notes together,
/// "x" an instrument's own pitch, and "!" or "?" behind any of them makes it louder or softer. "|" is only for the eye.
/// </summary>
internal sealed class TuneText
{
    // Instruments are tuned to it; a note's pitch is told as its distance from there.
    private const float A4 = 440;

    private enum Kind { Rest, GoOn, Hit, Chord, Tone, Notes }
    private readonly record struct Step(Kind Kind, int[] Notes, float Volume);
    private readonly record struct Line(Instrument Instrument, int Slow, Step[] Steps);
    private sealed record Section(Chord[][] Bars, List<Line> Lines);

    private readonly Dictionary<string, Instrument> _instruments;
    private readonly Dictionary<string, Section> _parts = [];
    private readonly TextLine _head;
    private readonly float _tempo = 100, _swing, _volume = 1;
    private readonly Air _air;
    private readonly int _steps = 2, _beats = 4;
    private readonly bool _once;
    private Section? _part;
    private TextLine? _play;

    public TuneText(TextLine head, Dictionary<string, Instrument> instruments)
    {
        (_head, _instruments) = (head, instruments);
        Names.Add(head);
        for (int i = 3; i < head.Count; i++)
        {
            string word = head[i];
            if (word == "once")
            {
                _once = true;
                continue;
            }
            var (key, text) = LayerText.Key(head, word);
            switch (key)
            {
                case "tempo": _tempo = LayerText.Number(head, word, text, 30, 300); break;
                case "steps": _steps = (int)LayerText.Number(head, word, text, 1, 12); break;
                case "beats": _beats = (int)LayerText.Number(head, word, text, 1, 12); break;
                case "swing": _swing = LayerText.Number(head, word, text, 0, 0.9f); break;
                case "v": _volume = LayerText.Number(head, word, text, 0, 4); break;
                case "room": _air = _air with { Room = LayerText.Number(head, word, text, 0, 1) }; break;
                case "echo": _air = SheetText.ReadEcho(head, word, text, _air); break;
                default: throw head.Fault($"a tune has no \"{key}\"");
            }
        }
    }

    /// <summary>The lines with its numbers and names.</summary>
    public List<TextLine> Names { get; } = [];

    public void Read(TextLine line)
    {
        switch (line[0])
        {
            case "also": Names.Add(line); break;
            case "play": _play = line; break;
            case "part":
                if (line.Count < 3) throw line.Fault("a part needs a name and its chords");
                _parts[line[1]] = _part = new([.. line.Words.Skip(2).Select(bar => bar.Split(',').Select(chord => new Chord(line, chord)).ToArray())], []);
                break;
            default:
                if (_part is null) throw line.Fault($"\"{line[0]}\" stands outside a part");
                string[] name = line[0].Split('/');
                if (!_instruments.TryGetValue(name[0], out Instrument? instrument)) throw line.Fault($"there is no instrument \"{name[0]}\"");
                int slow = name.Length == 1 ? 1 : (int)LayerText.Number(line, line[0], name[1], 1, 64);
                Step[] steps = [.. line.Words.Skip(1).Where(w => w != "|").Select(w => ReadStep(line, w))];
                if (steps.Length == 0) throw line.Fault("there are no notes");
                int all = _part.Bars.Length * _beats * _steps;
                if (all % (steps.Length * slow) != 0) throw line.Fault($"{steps.Length * slow} steps don't fill the part's {all}");
                _part.Lines.Add(new(instrument, slow, steps));
                break;
        }
    }

    public Tune Build()
    {
        if (_play is null) throw _head.Fault("the tune has no line \"play\"");
        float step = 60 / _tempo / _steps, time = 0;
        var notes = new List<Note>();
        foreach (string name in _play.Words.Skip(1))
        {
            if (!_parts.TryGetValue(name, out Section? part)) throw _play.Fault($"there is no part \"{name}\"");
            foreach (Line line in part.Lines) Add(notes, part, line, time, step);
            time += part.Bars.Length * _beats * _steps * step;
        }
        if (time > 600) throw _play.Fault("the tune is longer than ten minutes");
        return new()
        {
            Notes = [.. notes.OrderBy(n => n.Time)], Round = time, Loops = !_once, Volume = _volume,
            Air = _air,
        };
    }

    private static Step ReadStep(TextLine line, string word)
    {
        if (word == ".") return new(Kind.Rest, [], 0);
        if (word == "-") return new(Kind.GoOn, [], 0);
        float volume = word[^1] switch { '!' => 1.35f, '?' => 0.6f, _ => 1 };
        string what = volume == 1 ? word : word[..^1];
        if (what == "x") return new(Kind.Hit, [], volume);
        if (what == "*") return new(Kind.Chord, [], volume);
        if (what.Length == 1 && what[0] is >= '1' and <= '9') return new(Kind.Tone, [what[0] - '1'], volume);
        return new(Kind.Notes, [.. what.Split('+').Select(n => Pitch.TryNote(n, out int note) ? note : throw line.Fault($"\"{word}\" is no step"))], volume);
    }

    private void Add(List<Note> notes, Section part, Line line, float start, float step)
    {
        int bar = _beats * _steps, begun = 0;
        float gate = step * line.Slow;
        for (int i = 0; i < part.Bars.Length * bar; i += line.Slow)
        {
            Step now = line.Steps[i / line.Slow % line.Steps.Length];
            if (now.Kind == Kind.GoOn)
            {
                for (int k = notes.Count - begun; k < notes.Count; k++) notes[k] = notes[k] with { Gate = notes[k].Gate + gate };
                continue;
            }
            begun = notes.Count;
            Chord[] chords = part.Bars[i / bar];
            Chord chord = chords[i % bar * chords.Length / bar];
            float time = start + (i + (i % 2 == 1 ? _swing : 0)) * step, volume = now.Volume * (i % _steps == 0 ? 1 : 0.85f);
            if (now.Kind == Kind.Hit) notes.Add(new(time, gate, line.Instrument, 1, volume));
            foreach (int note in now.Kind switch
            {
                Kind.Chord => chord.Close(line.Instrument.Octave),
                Kind.Tone => [chord.Tone(now.Notes[0], line.Instrument.Octave)],
                _ => now.Notes,
            })
                notes.Add(new(time, gate, line.Instrument, Pitch.Of(note) / A4, volume));
            begun = notes.Count - begun;
        }
    }
}

/// <summary>A chord by its name: C, Am, F#7, Dm7, Gmaj7, Esus.</summary>
internal readonly struct Chord
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11], ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9], ["sus"] = [0, 5, 7], ["sus2"] = [0, 2, 7], ["dim"] = [0, 3, 6], ["aug"] = [0, 4, 8], ["5"] = [0, 7, 12], ["9"] = [0, 4, 7, 14],
    };

    private readonly int _root;
    private readonly int[] _steps;

    public Chord(TextLine line, string name)
    {
        _root = Pitch.Name(name, out int letters);
        if (letters == 0 || !Kinds.TryGetValue(name[letters..], out _steps!)) throw line.Fault($"there is no chord \"{name}\"");
    }

    /// <summary>Its tones upward from the root: root, third, fifth, and again an octave higher.</summary>
    public int Tone(int index, int octave) => _root + _steps[index % 3] + 12 * (octave + index / 3);

    /// <summary>All its tones within one octave, so that one chord leads to the next without a leap.</summary>
    public int[] Close(int octave)
    {
        int root = _root;
        return Array.ConvertAll(_steps, s => (root + s + 12) % 12 + 12 * octave);
    }
}
