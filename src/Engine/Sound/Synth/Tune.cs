namespace Varno.Engine;

/// <summary>What plays notes: layers, and its place in the orchestra.</summary>
internal sealed record Instrument
{
    public required string Name { get; init; }
    public required Layer[] Layers { get; init; }
    public float Volume { get; init; } = 1;
    /// <summary>-1 left to 1 right.</summary>
    public float Pan { get; init; }
    /// <summary>Above 0 two play it, one at each side, so many hundredths of a half tone apart.</summary>
    public float Wide { get; init; }
    /// <summary>How much of it the room and the echo get.</summary>
    public float Wet { get; init; } = 1;
    /// <summary>Where its chord tones lie.</summary>
    public int Octave { get; init; } = 4;
}

/// <summary>One note of a tune, in seconds.</summary>
internal readonly record struct Note(float Time, float Gate, Instrument Instrument, float Pitch, float Volume, float Pan);

/// <summary>A piece of music. It is made second by second, much faster than it is heard.</summary>
internal sealed record Tune : Score
{
    private const float LongestRing = 4;

    /// <summary>Writes its notes, in the order in which they begin. Most tunes of a sheet are never heard.</summary>
    public required Func<Note[]> Compose { get; init; }
    /// <summary>Seconds until it begins again.</summary>
    public required float Round { get; init; }
    public Air Air { get; init; }
    public float Volume { get; init; } = 1;

    public override float Length => Round;

    // A loop jumps back to where the first notes have rung out, so that the end may ring into its next round.
    private float Again => Math.Min(LongestRing, Round);

    public override Recording NewRecording() => Loops ? new(Frames(Round + Again), 2, Frames(Again)) : new(Frames(Round + LongestRing), 2, -1);

    public override void Record(Recording into)
    {
        Note[] notes = Compose();
        var made = new Dictionary<(Instrument, float, float), float[]>();
        float longest = notes.Length == 0 ? 0 : notes.Max(n => n.Gate + n.Instrument.Layers.Max(l => l.Length)) + 0.1f;
        int block = Rate, all = Frames(longest) + block;
        float[] dry = new float[all * 2], wet = new float[all * 2], outgoing = new float[block * 2];
        var air = new Reverberation(Air);
        int next = 0, rounds = 0;
        for (int from = 0; from < into.Frames; from += block)
        {
            while (notes.Length > 0)
            {
                if (next == notes.Length)
                {
                    if (!Loops) break;
                    (next, rounds) = (0, rounds + 1);
                }
                Note note = notes[next];
                int at = Frames(note.Time + rounds * Round) - from;
                if (at >= block) break;
                next++;
                var key = (note.Instrument, note.Pitch, note.Gate);
                if (!made.TryGetValue(key, out float[]? sound)) made[key] = sound = Play(note);
                Put(sound, dry, at, note, 1 - note.Instrument.Wet);
                Put(sound, wet, at, note, note.Instrument.Wet);
            }
            for (int i = 0; i < outgoing.Length; i += 2)
            {
                float left = wet[i], right = wet[i + 1];
                if (!Air.IsNone) air.Pass(ref left, ref right);
                outgoing[i] = Soft((left + dry[i]) * Volume);
                outgoing[i + 1] = Soft((right + dry[i + 1]) * Volume);
            }
            into.Add(outgoing);
            foreach (float[] line in (ReadOnlySpan<float[]>)[dry, wet])
            {
                line.AsSpan(block * 2).CopyTo(line);
                line.AsSpan(^(block * 2)).Clear();
            }
        }
    }

    private static float[] Play(Note note)
    {
        var samples = new float[Frames(note.Gate + note.Instrument.Layers.Max(l => l.Length) + 0.05f)];
        foreach (Layer layer in note.Instrument.Layers) layer.Mix(samples, note.Pitch, note.Instrument.Volume, 1, gate: note.Gate);
        return samples;
    }

    private static void Put(float[] sound, float[] into, int at, Note note, float part)
    {
        if (part == 0) return;
        float left = note.Volume * part * MathF.Min(1, 1 - note.Pan), right = note.Volume * part * MathF.Min(1, 1 + note.Pan);
        for (int i = 0, k = at * 2; i < sound.Length && k < into.Length; i++, k += 2)
        {
            into[k] += sound[i] * left;
            into[k + 1] += sound[i] * right;
        }
    }

    // Loud moments bend instead of breaking.
    private static float Soft(float x) => Math.Abs(x) < 0.6f ? x : Math.Sign(x) * (0.6f + 0.4f * MathF.Tanh((Math.Abs(x) - 0.6f) / 0.4f));

    private static int Frames(float seconds) => (int)(seconds * Rate);
}
