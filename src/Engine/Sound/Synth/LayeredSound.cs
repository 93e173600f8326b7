namespace Varno.Engine;

/// <summary>A sound of a few layers, made from one line of text.</summary>
internal sealed record LayeredSound : Score
{
    private const float Ceiling = 0.9f, Loudness = 0.3f, Overlap = 0.12f;

    public required Layer[] Layers { get; init; }
    public Air Air { get; init; }
    public float Volume { get; init; } = 1;
    public float Pitch { get; init; } = 1;
    public float Round { get; init; } = 1;
    public uint Seed { get; init; } = 1;

    // A loop first plays what rises and glides, and then repeats what stays.
    private float Rise => Overlap + Layers.Max(l => l.Delay + l.Attack + (l.Frequency.Moves || l.Low.Moves || l.High.Moves ? l.Length : 0));

    public override float Length => Loops ? Rise + Round : Math.Max(Rest, Layers.Max(l => l.Length));

    // The air rings on after the game counts the sound as over.
    public override Recording NewRecording() => new(Frames(Loops ? Length : Length + Air.Tail), 1, Loops ? Frames(Rise) : -1);

    public override void Record(Recording into)
    {
        var samples = new float[into.Frames];
        foreach (Layer layer in Layers) layer.Mix(samples, Pitch, 1, Seed, Loops ? Round : 0);
        if (!Air.IsNone)
        {
            var air = new Reverberation(Air);
            foreach (ref float sample in samples.AsSpan())
            {
                float left = sample, right = sample;
                air.Pass(ref left, ref right);
                sample = (left + right) / 2;
            }
        }
        if (into.LoopStart >= 0)
        {
            // The end fades into what comes before the loop's beginning, so that the jump back isn't heard.
            int over = Frames(Overlap);
            Span<float> end = samples.AsSpan(^over), before = samples.AsSpan(into.LoopStart - over, over);
            float alike = Alike(end, before);
            for (int i = 0; i < over; i++)
            {
                float part = (i + 1f) / over, old = MathF.Sqrt(1 - part), fresh = MathF.Sqrt(part);
                end[i] = (end[i] * old + before[i] * fresh) / MathF.Sqrt(1 + 2 * old * fresh * alike);
            }
        }
        Level(samples);
        into.Add(samples);
    }

    // 1 for a tone that meets itself, which would swell there, and 0 for noise, which needs both sides in full.
    private static float Alike(ReadOnlySpan<float> one, ReadOnlySpan<float> other)
    {
        float both = 0, all = 1e-9f;
        for (int i = 0; i < one.Length; i++)
        {
            both += one[i] * other[i];
            all += (one[i] * one[i] + other[i] * other[i]) / 2;
        }
        return Math.Max(0, both / all);
    }

    private static int Frames(float seconds) => Math.Max(2, (int)(seconds * Rate));

    // All sounds get the same loudness, by their loudest twentieth of a second as an ear hears it; "v" then sets them apart.
    private void Level(float[] samples)
    {
        const int window = Rate / 20;
        float peak = 0, loudest = 0, sum = 0, slow = 0, bass = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            peak = Math.Max(peak, Math.Abs(samples[i]));
            bass += 0.03f * (samples[i] - bass);
            slow += 0.25f * (samples[i] - slow);
            float heard = samples[i] - bass * 0.8f + (samples[i] - slow) * 0.6f;
            sum += heard * heard;
            if (i % window != window - 1 && i != samples.Length - 1) continue;
            loudest = Math.Max(loudest, sum);
            sum = 0;
        }
        if (peak == 0) return;
        float scale = Math.Min(Ceiling / peak, Loudness / MathF.Sqrt(loudest / window)) * Volume;
        foreach (ref float sample in samples.AsSpan()) sample *= scale;
    }
}
