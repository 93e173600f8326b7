namespace Varno.Engine;

/// <summary>
/// Reads one tune:
/// <code>
/// tune 4 bgm_sys_main01 tempo=96 steps=2 beats=4 swing=.1 v=.5 echo=.3,.3 room=.2 once
/// also 9 bgm_sys_sub01              the same tune under another number and name
/// play intro A A2 B A+2              its parts, in this order, the last one two half tones higher
/// part A C Am F G,G7                 a bar for each chord; a comma parts a bar
///   lead c5 . e5 - g5 - - . | ...    a step for each word; shorter lines repeat until the part ends
///   bass/4 1 5                       here each word takes four steps
///   pot . x . x |7 x x x x           "|7": what stands before it, back to the last "|", is heard seven times
/// part A2 like A                     another part with other lines for some instruments; other chords may follow
/// </code>
/// Steps: "." rests, "-" goes on, "1" to "9" are the chord's tones from below, "*" the whole chord, "c5+e5" notes together,
/// "x" an instrument's own pitch. Each "!" behind any of them, or behind the instrument's name, makes it louder, each "?" softer.
/// </summary>
internal sealed class TuneText
{
    // Instruments are tuned to it; a note's pitch is told as its distance from there.
    private const float A4 = 440;

    private enum Kind { Rest, GoOn, Hit, Chord, Tone, Notes }
    private readonly record struct Step(Kind Kind, int[] Notes, float Volume);
    private readonly record struct Line(Instrument Instrument, float Volume, int Slow, Step[] Steps);
    /// <param name="Bars">The chords of each bar.</param>
    /// <param name="Lines">Its own lines.</param>
    /// <param name="Taken">The lines that it has from another part, until it brings one for the same instrument.</param>
    private sealed record Section(Chord[][] Bars, List<Line> Lines, List<Line> Taken);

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
                _part = _parts[line[1]] = ReadPart(line);
                break;
            default:
                if (_part is null) throw line.Fault($"\"{line[0]}\" stands outside a part");
                string[] name = line[0].Split('/');
                float volume = Marks(name[0], out string player);
                if (!_instruments.TryGetValue(player, out Instrument? instrument)) throw line.Fault($"there is no instrument \"{player}\"");
                int slow = name.Length == 1 ? 1 : (int)LayerText.Number(line, line[0], name[1], 1, 64);
                Line notes = new(instrument, volume, slow, ReadSteps(line));
                Check(line, _part, notes);
                _part.Taken.RemoveAll(l => l.Instrument == instrument);
                _part.Lines.Add(notes);
                break;
        }
    }

    public Tune Build()
    {
        if (_play is null) throw _head.Fault("the tune has no line \"play\"");
        float step = 60 / _tempo / _steps, time = 0;
        var parts = new List<(Section Part, float Start, int Higher)>();
        foreach (string word in _play.Words.Skip(1))
        {
            string[] name = word.Split('+');
            if (!_parts.TryGetValue(name[0], out Section? part)) throw _play.Fault($"there is no part \"{name[0]}\"");
            int higher = name.Length == 1 ? 0 : (int)LayerText.Number(_play, word, name[1], 1, 12);
            parts.Add((part, time, higher));
            time += part.Bars.Length * _beats * _steps * step;
        }
        if (time > 600) throw _play.Fault("the tune is longer than ten minutes");
        return new()
        {
            Compose = () => Compose(parts, step), Round = time, Loops = !_once, Volume = _volume,
            Air = _air,
        };
    }

    private Note[] Compose(List<(Section Part, float Start, int Higher)> parts, float step)
    {
        var notes = new List<Note>();
        foreach ((Section part, float start, int higher) in parts)
            foreach (Line line in part.Taken.Concat(part.Lines)) Add(notes, part, line, start, step, higher);
        return [.. notes.OrderBy(n => n.Time)];
    }

    private Section ReadPart(TextLine line)
    {
        Section? other = null;
        if (line[2] == "like" && !_parts.TryGetValue(line[3], out other)) throw line.Fault($"there is no part \"{line[3]}\" before this one");
        Chord[][] bars = [.. line.Words.Skip(other is null ? 2 : 4).Select(bar => bar.Split(',').Select(chord => new Chord(line, chord)).ToArray())];
        if (other is null) return bars.Length > 0 ? new(bars, [], []) : throw line.Fault("a part needs a name and its chords");
        Section part = new(bars.Length > 0 ? bars : other.Bars, [], [.. other.Taken, .. other.Lines]);
        foreach (Line taken in part.Taken) Check(line, part, taken);
        return part;
    }

    private void Check(TextLine line, Section part, Line notes)
    {
        int all = part.Bars.Length * _beats * _steps, steps = notes.Steps.Length * notes.Slow;
        if (all % steps != 0) throw line.Fault($"{steps} steps don't fill the part's {all}");
    }

    private static Step[] ReadSteps(TextLine line)
    {
        var steps = new List<Step>();
        int bar = 0;
        foreach (string word in line.Words.Skip(1))
        {
            if (word[0] != '|')
            {
                steps.Add(ReadStep(line, word));
                continue;
            }
            int times = word.Length == 1 ? 1 : (int)LayerText.Number(line, word, word.AsSpan(1), 2, 999);
            Step[] again = [.. steps.Skip(bar)];
            for (int i = 1; i < times; i++) steps.AddRange(again);
            bar = steps.Count;
        }
        return steps.Count > 0 ? [.. steps] : throw line.Fault("there are no notes");
    }

    // Each "!" at a word's end makes it louder, each "?" softer.
    private static float Marks(string word, out string rest)
    {
        rest = word.TrimEnd('!', '?');
        float volume = 1;
        foreach (char mark in word.AsSpan(rest.Length)) volume *= mark == '!' ? 1.35f : 0.6f;
        return volume;
    }

    private static Step ReadStep(TextLine line, string word)
    {
        if (word == ".") return new(Kind.Rest, [], 0);
        if (word == "-") return new(Kind.GoOn, [], 0);
        float volume = Marks(word, out string what);
        if (what == "x") return new(Kind.Hit, [], volume);
        if (what == "*") return new(Kind.Chord, [], volume);
        if (what.Length == 1 && what[0] is >= '1' and <= '9') return new(Kind.Tone, [what[0] - '1'], volume);
        return new(Kind.Notes, [.. what.Split('+').Select(n => Pitch.TryNote(n, out int note) ? note : throw line.Fault($"\"{word}\" is no step"))], volume);
    }

    private void Add(List<Note> notes, Section part, Line line, float start, float step, int higher)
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
            float time = start + (i + (i % 2 == 1 ? _swing : 0)) * step, volume = now.Volume * line.Volume * (i % _steps == 0 ? 1 : 0.85f);
            Instrument by = line.Instrument;
            if (now.Kind == Kind.Hit) Play(notes, new(time, gate, by, 1, volume, by.Pan), by.Wide);
            foreach (int note in now.Kind switch
            {
                Kind.Chord => chord.Close(by.Octave),
                Kind.Tone => [chord.Tone(now.Notes[0], by.Octave)],
                _ => now.Notes,
            })
                Play(notes, new(time, gate, by, Pitch.Of(note + higher) / A4, volume, by.Pan), by.Wide);
            begun = notes.Count - begun;
        }
    }

    private static void Play(List<Note> notes, Note note, float wide)
    {
        if (wide > 0)
        {
            float apart = MathF.Pow(2, wide / 2400);
            Play(notes, note with { Pitch = note.Pitch / apart, Volume = note.Volume * 0.8f, Pan = Math.Max(-1, note.Pan - 0.75f) }, 0);
            Play(notes, note with { Pitch = note.Pitch * apart, Volume = note.Volume * 0.8f, Pan = Math.Min(1, note.Pan + 0.75f) }, 0);
            return;
        }
        // Nobody plays two notes quite alike: each comes up to 5 ms late and is a little louder or softer.
        float chance = notes.Count * 0.618034f % 1;
        notes.Add(note with { Time = note.Time + chance * 0.005f, Volume = note.Volume * (0.92f + 0.16f * (chance * 7 % 1)) });
    }
}
