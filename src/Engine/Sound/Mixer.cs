namespace Varno.Engine;

/// <summary>One recording on its way to the speakers. The main thread sets it, the sound card's thread plays it.</summary>
internal sealed class MixLine
{
    private const float FadeSeconds = 0.008f, ReleaseSeconds = 0.08f, MusicReleaseSeconds = 0.3f, Patience = 0.12f;

    private Recording _recording = null!;
    private double _position, _speed;
    private float _gain, _fade, _waited, _strength;
    private volatile bool _closing;

    public volatile float Volume;
    public volatile bool Held;
    public volatile bool Over;
    /// <summary>Another one is heard in its place.</summary>
    public bool IsSilent => _strength == 0;

    public void Open(Recording recording, float speed, float strength)
    {
        (_recording, _speed, _strength, _position, _gain, _closing, Over) = (recording, speed, strength, 0, -1, false, false);
        _waited = 0;
        _fade = 1 / (FadeSeconds * Score.Rate);
    }

    public void Close(bool release)
    {
        // A tune that stops as fast as a sound seems to break off.
        if (release) _fade = 1 / ((_recording.Channels == 1 ? ReleaseSeconds : MusicReleaseSeconds) * Score.Rate);
        _closing = true;
    }

    /// <summary>Lets go of the recording, which may be minutes of music.</summary>
    public void Forget() => _recording = null!;

    /// <summary>Adds its samples. Its volume moves smoothly, because a jump would click.</summary>
    public void Mix(Span<float> stereo)
    {
        bool closing = _closing, ending = closing || Held;
        float aim = ending ? 0 : Volume * _strength, gain = _gain < 0 ? aim : _gain, fade = _fade;
        double position = _position, speed = _speed;
        short[] data = _recording.Samples;
        int channels = _recording.Channels, right = channels - 1, ready = _recording.Ready, loopStart = _recording.LoopStart;
        bool done = ready == _recording.Frames;
        if (ready == 0 && loopStart < 0 && channels == 1)
        {
            // A shot that comes too late is worse than none. Music may wait.
            _waited += stereo.Length / 2f / Score.Rate;
            Over = _waited > Patience || closing;
            return;
        }
        for (int i = 0; i + 1 < stereo.Length; i += 2)
        {
            if (gain != aim) gain = gain < aim ? Math.Min(aim, gain + fade) : Math.Max(aim, gain - fade);
            if (gain == 0 && ending)
            {
                Over = closing;
                break;
            }
            int at = (int)position;
            if (at + 1 >= ready)
            {
                if (!done) break;
                if (loopStart < 0)
                {
                    Over = true;
                    break;
                }
                position -= ready - loopStart;
                at = (int)position;
            }
            float part = (float)(position - at), scale = gain / short.MaxValue;
            int k = at * channels;
            float left = (data[k] + (data[k + channels] - data[k]) * part) * scale;
            stereo[i] += left;
            stereo[i + 1] += right == 0 ? left : (data[k + 1] + (data[k + 3] - data[k + 1]) * part) * scale;
            position += speed;
        }
        (_gain, _position) = (gain, position);
    }
}

/// <summary>Adds up everything that sounds and keeps the sum within what a speaker can do.</summary>
internal sealed class Mixer
{
    private const float Ceiling = 0.95f, Nearly = 0.7f;
    /// <summary>Seconds in which nobody tells two beginnings apart.</summary>
    private const double Moment = 0.045;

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
                    float sway = voice.Cue.Score.Sway, strength = 1 - Math.Min(0.4f, sway * 4) * _sway.NextSingle();
                    line.Open(voice.Cue.Recording, 1 + sway * (_sway.NextSingle() * 2 - 1), IsDrowned(voices, voice) ? 0 : strength);
                    voice.Line = line;
                    _lines.Add(line);
                }
                voice.Line.Volume = voice.Player.Volume;
                voice.Line.Held = voice.Paused;
            }
            for (int i = _lines.Count - 1; i >= 0; i--)
            {
                if (!_lines[i].Over || IsHeldBy(voices, _lines[i])) continue;
                _lines[i].Forget();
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

    // Ten shots that leave in the same moment are one sound, as loud as the nearest of them; added up they would cover all others. A beam of sixty shots a second is twenty.
    private static bool IsDrowned(List<Voice> voices, Voice voice)
    {
        if (voice.Cue.Score.Loops) return false;
        double rest = Math.Max(Moment, voice.Cue.Score.Rest);
        bool isBefore = true;
        foreach (Voice other in voices)
            if (other == voice) isBefore = false;
            else if (other.Cue != voice.Cue || other.Paused || other.Time >= rest) continue;
            else if (other.Time > 0 ? other.Line is { IsSilent: false } && other.Player.Volume >= voice.Player.Volume * Nearly
                : isBefore ? other.Player.Volume >= voice.Player.Volume : other.Player.Volume > voice.Player.Volume) return true;
        return false;
    }

    // A game's sound may last a few milliseconds longer than its line; until then the line must not serve another one.
    private static bool IsHeldBy(List<Voice> voices, MixLine line)
    {
        foreach (Voice voice in voices)
            if (voice.Line == line) return true;
        return false;
    }
}
