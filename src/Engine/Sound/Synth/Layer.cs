namespace Varno.Engine;

/// <summary>What swings. The first five are mixtures of pure tones, each with its own way of dying away.</summary>
internal enum Wave { Tone, Bowl, Clay, Bell, Pipe, Reed, Saw, Pulse, Wind }

/// <summary>One part of a sound: a wave with its pitch, its rise and fall, and its filters.</summary>
internal sealed record Layer
{
    private const int Stretch = 32;

    // How high the partial tones of each material lie above the first, how loud they begin, and how much sooner they die.
    private static readonly (float Ratio, float Level, float Haste)[][] Partials =
    [
        [(1, 1, 0)],
        [(1, 0.75f, 0), (2.32f, 0.45f, 0.8f), (4.25f, 0.3f, 2), (6.63f, 0.16f, 4)],
        [(1, 0.9f, 0), (3.93f, 0.35f, 3), (9.2f, 0.14f, 8)],
        [(0.5f, 0.3f, 0), (1, 0.6f, 0.3f), (1.19f, 0.25f, 0.6f), (2, 0.4f, 1), (2.74f, 0.22f, 2), (5.4f, 0.12f, 5)],
        [(1, 0.85f, 0), (2, 0.12f, 0.5f), (3, 0.16f, 1)],
    ];

    public Wave Wave { get; init; }
    public Glide Frequency { get; init; } = 440;
    /// <summary>For instruments: its pitch over that of the note.</summary>
    public float Ratio { get; init; } = 1;
    public float Volume { get; init; } = 1;
    public float Delay { get; init; }
    public float Attack { get; init; } = 0.002f;
    public float Hold { get; init; }
    public float Fall { get; init; } = 0.3f;
    /// <summary>Sounds at full volume as long as its note.</summary>
    public bool Held { get; init; }
    public Glide Low { get; init; }
    public Glide High { get; init; }
    public float Peak { get; init; } = 0.7f;
    /// <summary>Times a second, half tones.</summary>
    public (float Rate, float Depth) Wobble { get; init; }
    /// <summary>Times a second, part of the volume.</summary>
    public (float Rate, float Depth) Tremble { get; init; }
    public float Drive { get; init; }
    public int Times { get; init; } = 1;
    public float Every { get; init; } = 0.1f;
    public float Up { get; init; } = 1;
    public float Fade { get; init; } = 1;
    public float[] Notes { get; init; } = [];

    /// <summary>Seconds from its beginning to its end.</summary>
    public float Length => Delay + (Times - 1) * Every + Attack + Hold + Fall;

    /// <summary>Adds it to the samples. One with a round goes on to their end, and repeats after so many seconds; <paramref name="gate"/> is how long a note is held.</summary>
    public void Mix(Span<float> into, float pitch, float volume, uint seed, float round = 0, float gate = 0)
    {
        for (int i = 0; i < Times; i++)
        {
            int start = (int)((Delay + i * Every) * Score.Rate);
            if (start >= into.Length) return;
            Glide f = Notes.Length > 0 ? Notes[i % Notes.Length] : Frequency;
            float scale = pitch * Ratio * MathF.Pow(Up, i);
            float hold = Held ? Math.Max(0, gate - Attack) : Hold;
            Swing(into[start..], new(f.From * scale, f.To * scale), volume * Volume * MathF.Pow(Fade, i), seed + (uint)i * 7919, round, hold);
        }
    }

    private void Swing(Span<float> into, Glide frequency, float volume, uint seed, float round, float hold)
    {
        bool steady = round > 0;
        float whole = Attack + hold + Fall, seconds = 1f / Score.Rate;
        float wobbles = Whole(Wobble.Rate, round), trembles = Whole(Tremble.Rate, round);
        int count = steady ? into.Length : Math.Min(into.Length, (int)(whole * Score.Rate));
        var partials = Wave <= Wave.Pipe ? Partials[(int)Wave] : Partials[0];
        Span<float> phases = stackalloc float[partials.Length], paces = stackalloc float[partials.Length], levels = stackalloc float[partials.Length], slopes = stackalloc float[partials.Length];
        Filter low = default, high = default;
        uint noise = seed | 1;
        float before = 0;
        for (int from = 0; from < count; from += Stretch)
        {
            float time = from * seconds, next = (from + Stretch) * seconds, part = time / whole;
            // Players let a note tremble only after it has begun.
            float bend = seconds;
            if (Wobble.Rate > 0) bend *= MathF.Pow(2, Wobble.Depth / 12 * (Held ? Math.Min(1, time * time * 8) : 1) * MathF.Sin(MathF.Tau * wobbles * time));
            float pitch = frequency.At(part), step = Whole(pitch, round) * bend;
            float loud = Level(time, hold, steady, trembles), later = Level(next, hold, steady, trembles);
            for (int p = 0; p < partials.Length; p++)
            {
                (float ratio, float level, float haste) = partials[p];
                if (steady) haste = 0;
                paces[p] = Whole(pitch * ratio, round) * bend;
                levels[p] = volume * level * loud * Haste(time, hold, haste);
                slopes[p] = (volume * level * later * Haste(next, hold, haste) - levels[p]) / Stretch;
            }
            if (Low.From > 0) low.Set(Low.At(part), Peak);
            if (High.From > 0) high.Set(High.At(part), 0.7f);
            int end = Math.Min(count, from + Stretch);
            for (int i = from; i < end; i++)
            {
                float sample = 0;
                if (Wave <= Wave.Pipe)
                {
                    for (int p = 0; p < partials.Length; p++)
                    {
                        float pace = paces[p];
                        if (pace > 0.45f) continue;
                        phases[p] += pace;
                        if (phases[p] >= 1) phases[p] -= 1;
                        sample += Sine(phases[p]) * levels[p];
                        levels[p] += slopes[p];
                    }
                }
                else
                {
                    phases[0] += step;
                    if (phases[0] >= 1) phases[0] -= MathF.Floor(phases[0]);
                    noise ^= noise << 13;
                    noise ^= noise >> 17;
                    noise ^= noise << 5;
                    sample = levels[0] * Wave switch
                    {
                        Wave.Reed => 4 * MathF.Abs(phases[0] - 0.5f) - 1,
                        Wave.Saw => 2 * phases[0] - 1 - Corner(phases[0], step),
                        Wave.Pulse => (phases[0] < 0.5f ? 1 : -1) + Corner(phases[0], step) - Corner((phases[0] + 0.5f) % 1, step),
                        _ => (int)noise / 2147483648f,
                    };
                    levels[0] += slopes[0];
                }
                if (Drive > 0)
                {
                    sample *= Drive;
                    sample /= 1 + MathF.Abs(sample);
                }
                if (Low.From > 0) sample = low.Low(sample);
                if (High.From > 0) sample = high.High(sample);
                into[i] += sample;
                before = sample;
            }
        }
        // What the filters still hold would end with a click.
        for (int i = count; i < into.Length && !steady && Math.Abs(before) > 1e-4f; i++) into[i] += before *= 0.98f;
    }

    // What swings a whole number of times in a loop's round meets itself at the seam.
    private static float Whole(float rate, float round) => round > 0 && rate > 0 ? Math.Max(1, MathF.Round(rate * round)) / round : rate;

    private float Level(float time, float hold, bool steady, float trembles)
    {
        float level = time < Attack ? time / Attack : 1;
        float left = 1 - (time - Attack - hold) / Fall;
        if (!steady && left < 1) level *= left <= 0 ? 0 : left * left * left;
        return Tremble.Rate > 0 ? level * (1 - Tremble.Depth * (0.5f - 0.5f * MathF.Cos(MathF.Tau * trembles * time))) : level;
    }

    private float Haste(float time, float hold, float haste) => haste == 0 ? 1 : MathF.Exp(-haste * 2.5f * time / (hold + Fall));

    // Rounds the corner of a steep wave, which would ring falsely otherwise.
    private static float Corner(float phase, float step)
    {
        if (phase < step)
        {
            phase /= step;
            return phase + phase - phase * phase - 1;
        }
        if (phase <= 1 - step) return 0;
        phase = (phase - 1) / step;
        return phase * phase + phase + phase + 1;
    }

    // One turn from 0 to 1; an even curve whose overtones stay 60 dB below.
    private static float Sine(float turn)
    {
        float x = 2 * turn - 1;
        float y = 4 * x * (MathF.Abs(x) - 1);
        return y * (0.775f + 0.225f * MathF.Abs(y));
    }
}
