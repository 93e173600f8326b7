namespace Varno.Engine;

/// <summary>One recording on its way to the speakers. The main thread sets it, the sound card's thread plays it.</summary>
internal sealed class MixLine
{
    private const float FadeSeconds = 0.008f, ReleaseSeconds = 0.08f;

    private Recording _recording = null!;
    private double _position, _speed;
    private float _gain, _fade;
    private volatile bool _closing;

    public volatile float Volume;
    public volatile bool Held;
    public volatile bool Over;

    public void Open(Recording recording, float speed)
    {
        (_recording, _speed, _position, _gain, _closing, Over) = (recording, speed, 0, -1, false, false);
        _fade = 1 / (FadeSeconds * Score.Rate);
    }

    public void Close(bool release)
    {
        if (release) _fade = 1 / (ReleaseSeconds * Score.Rate);
        _closing = true;
    }

    /// <summary>Adds its samples. Its volume moves smoothly, because a jump would click.</summary>
    public void Mix(Span<float> stereo)
    {
        float aim = _closing || Held ? 0 : Volume;
        if (_gain < 0) _gain = aim;
        short[] data = _recording.Samples;
        int channels = _recording.Channels;
        int ready = _recording.Ready;
        bool done = ready == _recording.Frames;
        for (int i = 0; i < stereo.Length; i += 2)
        {
            if (_gain != aim) _gain = _gain < aim ? Math.Min(aim, _gain + _fade) : Math.Max(aim, _gain - _fade);
            if (_gain == 0 && (_closing || Held))
            {
                Over = _closing;
                return;
            }
            int at = (int)_position;
            if (at + 1 >= ready)
            {
                if (!done) return;
                if (_recording.LoopStart < 0)
                {
                    Over = true;
                    return;
                }
                _position -= ready - _recording.LoopStart;
                at = (int)_position;
            }
            float part = (float)(_position - at), scale = _gain / short.MaxValue;
            int k = at * channels, right = channels - 1;
            stereo[i] += (data[k] + (data[k + channels] - data[k]) * part) * scale;
            stereo[i + 1] += (data[k + right] + (data[k + right + channels] - data[k + right]) * part) * scale;
            _position += _speed;
        }
    }
}

/// <summary>Adds up everything that sounds and keeps the sum within what a speaker can do.</summary>
internal sealed class Mixer
{
    private const float Ceiling = 0.95f;

    private readonly Lock _gate = new();
    private readonly List<MixLine> _lines = [];
    private readonly Stack<MixLine> _free = [];
    private readonly Random _sway = new(1);
    private float _press = 1;

    public float Volume { get; set; } = 0.8f;

    /// <summary>Takes over what the game's sounds say now.</summary>
    public void Follow(List<Voice> voices)
    {
        lock (_gate)
        {
            foreach (Voice voice in voices)
            {
                if (voice.Line is null)
                {
                    if (!_free.TryPop(out MixLine? line)) line = new();
                    line.Open(voice.Cue.Recording, 1 + voice.Cue.Score.Sway * (_sway.NextSingle() * 2 - 1));
                    voice.Line = line;
                    _lines.Add(line);
                }
                voice.Line.Volume = voice.Player.Volume;
                voice.Line.Held = voice.Paused;
            }
            for (int i = _lines.Count - 1; i >= 0; i--)
            {
                if (!_lines[i].Over || IsHeldBy(voices, _lines[i])) continue;
                _free.Push(_lines[i]);
                _lines.RemoveAt(i);
            }
        }
    }

    /// <summary>The next samples, left and right in turns.</summary>
    public void Fill(Span<float> stereo)
    {
        stereo.Clear();
        lock (_gate)
            foreach (MixLine line in _lines)
                if (!line.Over) line.Mix(stereo);
        for (int i = 0; i < stereo.Length; i += 2)
        {
            float left = stereo[i] * Volume, right = stereo[i + 1] * Volume;
            float peak = Math.Max(Math.Abs(left), Math.Abs(right));
            // Many sounds together are pressed down at once and let go within a fifth of a second.
            if (peak * _press > Ceiling) _press = Ceiling / peak;
            else _press += (1 - _press) * (5f / Score.Rate);
            stereo[i] = left * _press;
            stereo[i + 1] = right * _press;
        }
    }

    // A game's sound may last a few milliseconds longer than its line; until then the line must not serve another one.
    private static bool IsHeldBy(List<Voice> voices, MixLine line)
    {
        foreach (Voice voice in voices)
            if (voice.Line == line) return true;
        return false;
    }
}
