namespace Varno.Engine;

/// <summary>Reads the layers of sounds and instruments: "bowl f=C6 t=.5 | wind low=900>200 t=.2".</summary>
internal static class LayerText
{
    /// <summary>All layers after the first "|" of a line.</summary>
    public static Layer[] Read(TextLine line)
    {
        var layers = new List<Layer>();
        for (int i = line.Find("|"); i >= 0 && i < line.Count; i++)
        {
            if (line[i] == "|")
            {
                string wave = line[++i];
                if (!Enum.TryParse(wave, ignoreCase: true, out Wave w) || !char.IsLetter(wave[0])) throw line.Fault($"there is no wave \"{wave}\"");
                layers.Add(new() { Wave = w });
            }
            else layers[^1] = Set(line, layers[^1], line[i]);
        }
        if (layers.Count == 0) throw line.Fault("there is nothing to hear");
        return [.. layers];
    }

    private static Layer Set(TextLine line, Layer layer, string word)
    {
        var (key, text) = Key(line, word);
        return key switch
        {
            "f" => layer with { Frequency = Frequencies(line, word, text) },
            "low" => layer with { Low = Frequencies(line, word, text) },
            "high" => layer with { High = Frequencies(line, word, text) },
            "notes" => WithNotes(line, layer, word, text),
            "wob" => layer with { Wobble = Pair(line, word, text) },
            "trem" => layer with { Tremble = Pair(line, word, text) },
            "x" => layer with { Ratio = Number(line, word, text, 0.05f, 20) },
            "v" => layer with { Volume = Number(line, word, text, 0, 4) },
            "at" => layer with { Delay = Number(line, word, text, 0, 10) },
            "a" => layer with { Attack = Number(line, word, text, 0.0005f, 10) },
            "hold" => text == "note" ? layer with { Held = true } : layer with { Hold = Number(line, word, text, 0, 10) },
            "t" => layer with { Fall = Number(line, word, text, 0.005f, 10) },
            "q" => layer with { Peak = Number(line, word, text, 0.3f, 20) },
            "drive" => layer with { Drive = Number(line, word, text, 0, 50) },
            "n" => layer with { Times = (int)Number(line, word, text, 1, 50) },
            "every" => layer with { Every = Number(line, word, text, 0.005f, 5) },
            "up" => layer with { Up = Number(line, word, text, 0.2f, 5) },
            "fade" => layer with { Fade = Number(line, word, text, 0.05f, 2) },
            _ => throw line.Fault($"a wave has no \"{key}\""),
        };
    }

    private static Layer WithNotes(TextLine line, Layer layer, string word, string text)
    {
        float Read(string note) => Pitch.TryRead(note, out float f) ? f : throw line.Fault($"\"{word}\": \"{note}\" is no note");
        float[] notes = Array.ConvertAll(text.Split(','), Read);
        return layer with { Notes = notes, Times = Math.Max(notes.Length, layer.Times) };
    }

    /// <summary>Cuts "key=value".</summary>
    public static (string Key, string Text) Key(TextLine line, string word)
    {
        int at = word.IndexOf('=');
        return at > 0 && at < word.Length - 1 ? (word[..at], word[(at + 1)..]) : throw line.Fault($"\"{word}\" should read name=value");
    }

    public static float Number(TextLine line, string word, ReadOnlySpan<char> text, float least, float most) =>
        TextLine.TryNumber(text, out float value) && value >= least && value <= most
            ? value
            : throw line.Fault($"\"{word}\" needs a number from {least} to {most}");

    public static (float, float) Pair(TextLine line, string word, string text)
    {
        int at = text.IndexOf(',');
        if (at < 0) throw line.Fault($"\"{word}\" needs two numbers with a comma");
        return (Number(line, word, text.AsSpan(0, at), 0, 100), Number(line, word, text.AsSpan(at + 1), 0, 24));
    }

    private static Glide Frequencies(TextLine line, string word, string text)
    {
        int at = text.IndexOf('>');
        if (Pitch.TryRead(at < 0 ? text : text.AsSpan(0, at), out float from))
        {
            if (at < 0) return from;
            if (Pitch.TryRead(text.AsSpan(at + 1), out float to)) return new(from, to);
        }
        throw line.Fault($"\"{word}\" needs a note or a frequency from 5 to 20000, or two with \">\" between them");
    }
}
