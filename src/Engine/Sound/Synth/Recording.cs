namespace Varno.Engine;

/// <summary>Samples that are made on another thread and can be played while they still grow.</summary>
internal sealed class Recording(int frames, int channels, int loopStart)
{
    private volatile int _ready;

    public short[] Samples { get; } = new short[frames * channels];
    public int Frames => frames;
    public int Channels => channels;
    /// <summary>The frame that follows the last one; -1 ends the sound there.</summary>
    public int LoopStart => loopStart;
    /// <summary>How many frames can be played by now.</summary>
    public int Ready => _ready;

    public static Recording Begin(Score score)
    {
        var recording = score.NewRecording();
        Task.Run(() =>
        {
            try
            {
                score.Record(recording);
            }
            catch (Exception e)
            {
                Log.Error("making a sound", e);
            }
        });
        return recording;
    }

    public void Add(ReadOnlySpan<float> samples)
    {
        Span<short> room = Samples.AsSpan(_ready * channels);
        int count = Math.Min(room.Length, samples.Length);
        for (int i = 0; i < count; i++) room[i] = (short)(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
        _ready += count / channels;
    }
}

/// <summary>How a sound or a tune is made.</summary>
internal abstract record Score
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 44100;

    /// <summary>Seconds until it ends, or a loop's first round does.</summary>
    public abstract float Length { get; }
    public bool Loops { get; init; }
    /// <summary>By how much each play may be faster or slower, and up to four times as much softer, so that steps and shots don't sound like a machine.</summary>
    public float Sway { get; init; }
    /// <summary>Seconds in which it isn't heard again, unless from nearer by: a hail of it would rattle.</summary>
    public float Rest { get; init; }

    public abstract Recording NewRecording();
    public abstract void Record(Recording into);
}
