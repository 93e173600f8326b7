namespace Varno.Engine;

/// <summary>
/// Reads clips from text, at 30 frames a second:
/// <code>
/// clips human                      the family or model that the clips are for
/// pose step                        a still, to be used in keys
///   "Bip L Thigh" rx -30
/// clip run_loop 20 loop            name, frames, whether it loops; "&lt; other" takes over another clip
///   key 0 step                     a whole pose at a frame; "mirror" swaps left and right
///   key 10 step mirror
///   Bip y 0:0 5:.05 10:0           keys of one value
///   "Bip R Thigh" = "Bip L Thigh" +10
///   "Bip Spine" rx -45             one number bends all its keys
///   event 6 PlaySE "BattleSE,step"
/// </code>
/// </summary>
internal sealed class ClipText
{
    public const float FramesPerSecond = 30;

    private sealed class Still { public readonly Dictionary<(string Node, Channel Channel), float> Values = []; }

    private readonly string _file;
    private readonly Func<string, string, AnimationClip?> _known;
    private readonly Dictionary<string, Still> _poses = [];
    private readonly List<(float Time, Still Pose, bool Mirror)> _keys = [];
    private readonly List<ClipEvent> _events = [];
    private string _set = "";
    private Still? _pose;
    private AnimationClip? _clip;
    private int _frames;

    private ClipText(string file, Func<string, string, AnimationClip?> known) => (_file, _known) = (file, known);

    /// <summary>Reads a file into (set, clip) pairs; lines with a fault are left out, and the fault is told.</summary>
    public static List<(string Set, AnimationClip Clip)> Read(string file, string text, Func<string, string, AnimationClip?> known, Action<string> fault)
    {
        var clips = new List<(string, AnimationClip)>();
        ClipText? reader = null;
        reader = new(file, (set, name) => clips.FindLast(c => c.Item2.Name == name && c.Item1 == set).Item2 ?? known(set, name));
        foreach (TextLine line in TextLine.Of(file, text))
            try { reader.Read(line, clips); }
            catch (FormatException e) { fault(e.Message); }
        reader.Finish();
        return clips;
    }

    private void Read(TextLine line, List<(string, AnimationClip)> clips)
    {
        switch (line[0])
        {
            case "clips":
                Finish();
                _set = line[1];
                return;
            case "pose":
                Finish();
                _poses[line[1]] = _pose = new();
                if (line[2] == "<")
                    foreach (var (key, value) in Find(line, line[3]).Values) _pose.Values[key] = value;
                return;
            case "clip":
                Finish();
                clips.Add((_set, Begin(line)));
                return;
        }
        if (_pose is not null) ReadStill(line, _pose);
        else if (_clip is null) throw line.Fault($"\"{line[0]}\" stands before the first clip");
        else if (line[0] == "key") _keys.Add((line.Number(1) / FramesPerSecond, Find(line, line[2]), line[3] == "mirror"));
        else if (line[0] == "event") _events.Add(Event(line));
        else if (line[1] == "=") Follow(line);
        else ReadCurves(line);
    }

    private Still Find(TextLine line, string pose) => _poses.GetValueOrDefault(pose) ?? throw line.Fault($"there is no pose \"{pose}\"");

    private AnimationClip Begin(TextLine line)
    {
        int from = line.Find("<");
        AnimationClip? source = null;
        if (from > 0) source = _known(_set, line[from + 1]) ?? throw line.Fault($"there is no clip \"{line[from + 1]}\"");
        _frames = line.Count > 2 && TextLine.TryNumber(line[2], out float frames) ? (int)frames
            : source is not null ? (int)MathF.Round(source.Length * FramesPerSecond) : throw line.Fault("a clip needs its number of frames");
        if (_frames <= 0) throw line.Fault("a clip needs at least one frame");
        _clip = new() { Name = line[1], Length = _frames / FramesPerSecond, Loops = line.Find("loop") > 0 || source?.Loops == true && line.Find("once") < 0 };
        if (source is null) return _clip;
        float stretch = _clip.Length / source.Length;
        foreach (Curve c in source.Curves)
            _clip.Curves.Add(stretch == 1 ? c.Copy() : new(c.Node, c.Channel, Array.ConvertAll(c.Times, t => t * stretch), c.Values) { Offset = c.Offset });
        _events.AddRange(source.Events.Select(e => e with { Time = e.Time * stretch }));
        return _clip;
    }

    private static void ReadStill(TextLine line, Still pose)
    {
        for (int i = 1; i < line.Count; i += 2) pose.Values[(line[0], ChannelAt(line, i))] = line.Number(i + 1);
    }

    private static Channel ChannelAt(TextLine line, int index) =>
        Enum.TryParse(line[index], ignoreCase: true, out Channel c) && !char.IsAsciiDigit(line[index][0]) ? c : throw line.Fault($"\"{line[index]}\" is no value of a node (x y z rx ry rz sx sy sz show)");

    private void ReadCurves(TextLine line)
    {
        for (int i = 1; i < line.Count;)
        {
            Channel channel = ChannelAt(line, i++);
            int start = i;
            while (i < line.Count && (line[i].Contains(':') || TextLine.TryNumber(line[i], out _))) i++;
            if (i == start) throw line.Fault($"{line[start - 1]} has no keys");
            SetCurve(line, line[0], channel, line.Words[start..i]);
        }
    }

    private void SetCurve(TextLine line, string node, Channel channel, string[] keys)
    {
        List<Curve> curves = _clip!.Curves;
        int old = curves.FindIndex(c => c.Node == node && c.Channel == channel);
        if (keys.Length == 1 && TextLine.TryNumber(keys[0], out float offset))
        {
            if (old < 0) curves.Add(new(node, channel, [0], [offset]));
            else curves[old].Offset += offset;
            return;
        }
        var times = new float[keys.Length];
        var values = new float[keys.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            string[] pair = keys[i].Split(':');
            if (pair.Length != 2 || !TextLine.TryNumber(pair[0], out float frame) || !TextLine.TryNumber(pair[1], out values[i])) throw line.Fault($"\"{keys[i]}\" is no key like 5:.1");
            times[i] = frame / FramesPerSecond;
            if (i > 0 && times[i] <= times[i - 1]) throw line.Fault($"the keys of {node} don't run forward");
        }
        if (old >= 0) curves.RemoveAt(old);
        curves.Add(new(node, channel, times, values));
    }

    /// <summary>The same curves on another node, some frames later; what leaves the end comes in at the start.</summary>
    private void Follow(TextLine line)
    {
        float shift = line.Count > 3 ? line.Number(3) / FramesPerSecond : 0, length = _clip!.Length;
        foreach (Curve c in _clip.Curves.FindAll(c => c.Node == line[2]))
        {
            var keys = new SortedDictionary<float, float>();
            for (int i = 0; i < c.Times.Length; i++)
            {
                float time = c.Times[i] + shift;
                if (time > length + 1e-4f) time -= length;
                keys[MathF.Round(time, 4)] = c.Values[i];
            }
            if (shift != 0)
            {
                // A loop needs the same value at both ends.
                float seam = c.At((length - shift % length) % length) - c.Offset;
                keys[0] = keys[MathF.Round(length, 4)] = seam;
            }
            _clip.Curves.RemoveAll(o => o.Node == line[0] && o.Channel == c.Channel);
            _clip.Curves.Add(new(line[0], c.Channel, [.. keys.Keys], [.. keys.Values]) { Offset = c.Offset });
        }
    }

    private static ClipEvent Event(TextLine line)
    {
        string text = "";
        float number = 0;
        int whole = 0;
        for (int i = 3; i < line.Count; i++)
        {
            if (line[i].StartsWith("int=", StringComparison.Ordinal)) whole = int.TryParse(line[i].AsSpan(4), out int w) ? w : throw line.Fault($"\"{line[i]}\"");
            else if (TextLine.TryNumber(line[i], out float n) && text.Length > 0 | i > 3) number = n;
            else text = line[i];
        }
        return new(line.Number(1) / FramesPerSecond, line[2], text, number, whole);
    }

    /// <summary>Turns the whole poses of a clip into curves.</summary>
    private void Finish()
    {
        if (_clip is not null)
        {
            if (_keys.Count > 0) AddKeyedPoses(_clip);
            _clip.Events = [.. _events.OrderBy(e => e.Time)];
        }
        _keys.Clear();
        _events.Clear();
        _clip = null;
        _pose = null;
    }

    private void AddKeyedPoses(AnimationClip clip)
    {
        var all = new HashSet<(string Node, Channel Channel)>();
        foreach (var (_, pose, mirror) in _keys)
            foreach (var key in pose.Values.Keys) all.Add(mirror ? (Mirrored(key.Node), key.Channel) : key);
        foreach ((string node, Channel channel) in all)
        {
            if (clip.Curves.Exists(c => c.Node == node && c.Channel == channel && c.Times.Length > 1)) continue;
            float constant = clip.Curves.Find(c => c.Node == node && c.Channel == channel) is { } bend ? bend.Values[0] + bend.Offset : 0;
            clip.Curves.RemoveAll(c => c.Node == node && c.Channel == channel);
            float rest = channel is Channel.SX or Channel.SY or Channel.SZ ? 1 : 0;
            clip.Curves.Add(new(node, channel, [.. _keys.Select(k => k.Time)], [.. _keys.Select(k => Value(k.Pose, k.Mirror, node, channel, rest))]) { Offset = constant });
        }
    }

    private static float Value(Still pose, bool mirror, string node, Channel channel, float rest)
    {
        if (!mirror) return pose.Values.GetValueOrDefault((node, channel), rest);
        float value = pose.Values.GetValueOrDefault((Mirrored(node), channel), rest);
        return channel is Channel.X or Channel.RY or Channel.RZ ? -value : value;
    }

    private static string Mirrored(string node)
    {
        char[] name = node.ToCharArray();
        for (int i = 0; i < name.Length; i++)
            if ((i == 0 || name[i - 1] is ' ' or '_') && (i + 1 == name.Length || name[i + 1] is ' ' or '_') && name[i] is 'L' or 'R') name[i] = name[i] == 'L' ? 'R' : 'L';
        return new(name);
    }
}
