namespace Varno.Engine;

/// <summary>
/// Reads clips from text, at 30 frames a second:
/// <code>
/// clips ch001_000 : human          the model or family that the clips are for, and whose poses and clips they may use
/// temper proud ch002_000 ch007_000 these models take the clips of the set "proud" before those of their family; each may have several
/// pose step &lt; stand aim            a still, to be used in keys; starts from others, the later ones first
///   "Bip L Thigh" rx -30
/// clip run_loop 20 loop stands     name, frames, whether it loops and keeps a foot on the ground; "&lt; other" takes over another clip
///   key 0 step                     a whole pose at a frame; "mirror" swaps left and right
///   key 10 step mirror
///   hold aim                       these nodes keep this pose all the time
///   Bip y 0:0 5:.05 10:0           keys of one value
///   "Bip R Thigh" = "Bip L Thigh" +10
///   "Bip Spine" rx -45             one number bends all its keys
///   event 6 PlaySE "BattleSE,step"
/// clip run_atk_mid 20 aims up down  makes run_atk_up and run_atk_down too, bent by these poses
/// clip thrust 20 hangs aloft       makes thrust_jump too, which keeps this pose in the air
/// attack skill_01 rear bite snap   four clips: skill_01, and its _start, _loop and _end. It draws back, strikes, and stays so, stirring toward the third pose
/// </code>
/// </summary>
internal sealed partial class ClipText
{
    public const float FramesPerSecond = 30;

    private readonly Func<string, string, AnimationClip?> _known;
    private readonly List<(string Set, AnimationClip Clip)> _clips = [];
    private readonly List<ClipEvent> _events = [];
    private string _set = "", _base = "";
    private Still? _pose;
    private AnimationClip? _clip;

    private ClipText(Func<string, string, AnimationClip?> known) => _known = known;

    /// <summary>Reads a file into (set, clip) pairs; lines with a fault are left out, and the fault is told.</summary>
    public static List<(string Set, AnimationClip Clip)> Read(string file, string text, Func<string, string, AnimationClip?> known, Action<string> fault)
    {
        var reader = new ClipText(known);
        foreach (TextLine line in TextLine.Of(file, text))
            try { reader.Read(line); }
            catch (FormatException e) { fault(e.Message); }
        reader.Finish();
        return reader._clips;
    }

    private void Read(TextLine line)
    {
        switch (line[0])
        {
            case "clips":
                Finish();
                (_set, _base) = (line[1], line[2] == ":" ? line[3] : "");
                return;
            case "temper":
                Finish();
                for (int i = 2; i < line.Count; i++) ClipLibrary.GiveTemper(line[i], line[1]);
                return;
            case "pose":
                Finish();
                BeginPose(line);
                return;
            case "clip":
                Finish();
                BeginClip(line);
                return;
            case "attack":
                Finish();
                AddAttack(line);
                return;
        }
        if (_pose is not null) ReadStill(line, _pose);
        else if (_clip is null) throw line.Fault($"\"{line[0]}\" stands before the first clip");
        else if (line[0] == "key") _keys.Add((line.Number(1) / FramesPerSecond, FindPose(line, line[2]), line[3] == "mirror"));
        else if (line[0] == "hold") Hold(_clip, FindPose(line, line[1]));
        else if (line[0] == "event") _events.Add(Event(line));
        else if (line[1] == "=") Follow(line);
        else ReadCurves(line);
    }

    private AnimationClip FindClip(TextLine line, string name) =>
        ClipOf(_set, name) ?? ClipOf(_base, name) ?? throw line.Fault($"there is no clip \"{name}\"");

    private AnimationClip? ClipOf(string set, string name) => _clips.FindLast(c => c.Clip.Name == name && c.Set == set).Clip ?? _known(set, name);

    private void BeginClip(TextLine line)
    {
        int from = line.Find("<"), aims = line.Find("aims"), hangs = line.Find("hangs");
        AnimationClip? source = from > 0 ? FindClip(line, line[from + 1]) : null;
        int frames = TextLine.TryNumber(line[2], out float number) ? (int)number
            : source is not null ? (int)MathF.Round(source.Length * FramesPerSecond) : throw line.Fault("a clip needs its number of frames");
        if (frames <= 0) throw line.Fault("a clip needs at least one frame");
        if (aims > 0)
        {
            if (!line[1].Contains("_mid")) throw line.Fault("a clip that aims has \"_mid\" in its name");
            _bends = [("_up", FindPose(line, line[aims + 1])), ("_down", FindPose(line, line[aims + 2]))];
        }
        if (hangs > 0) _aloft = FindPose(line, line[hangs + 1]);
        _clip = new()
        {
            Name = line[1], Length = frames / FramesPerSecond,
            Loops = line.Find("loop") > 0 || source?.Loops == true && line.Find("once") < 0,
            Stands = line.Find("stands") > 0 || source?.Stands == true && line.Find("flies") < 0,
        };
        _clips.Add((_set, _clip));
        if (source is null) return;
        float stretch = _clip.Length / source.Length;
        foreach (Curve c in source.Curves)
            _clip.Curves.Add(stretch == 1 ? c.Copy() : new(c.Node, c.Channel, Array.ConvertAll(c.Times, t => t * stretch), c.Values) { Offset = c.Offset });
        _events.AddRange(source.Events.Select(e => e with { Time = e.Time * stretch }));
    }

    private static Channel ChannelAt(TextLine line, int index) =>
        Enum.TryParse(line[index], ignoreCase: true, out Channel c) && !char.IsAsciiDigit(line[index][0]) ? c
            : throw line.Fault($"\"{line[index]}\" is no value of a node (x y z rx ry rz sx sy sz show)");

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
        if (keys.Length == 1 && TextLine.TryNumber(keys[0], out float offset))
        {
            Bend(_clip!, node, channel, offset);
            return;
        }
        var times = new float[keys.Length];
        var values = new float[keys.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            string[] pair = keys[i].Split(':');
            if (pair.Length != 2 || !TextLine.TryNumber(pair[0], out float frame) || !TextLine.TryNumber(pair[1], out values[i]))
                throw line.Fault($"\"{keys[i]}\" is no key like 5:.1");
            times[i] = frame / FramesPerSecond;
            if (i > 0 && times[i] <= times[i - 1]) throw line.Fault($"the keys of {node} don't run forward");
        }
        _clip!.Curves.RemoveAll(c => c.Node == node && c.Channel == channel);
        _clip.Curves.Add(new(node, channel, times, values));
        _own.Add((node, channel));
    }

    private static void Bend(AnimationClip clip, string node, Channel channel, float offset)
    {
        if (clip.Curves.Find(c => c.Node == node && c.Channel == channel) is { } curve) curve.Offset += offset;
        else clip.Curves.Add(new(node, channel, [0], [offset]));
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
            _own.Add((line[0], c.Channel));
        }
    }

    private static ClipEvent Event(TextLine line)
    {
        string text = "";
        float number = 0;
        int whole = 0;
        for (int i = 3; i < line.Count; i++)
        {
            if (line[i].StartsWith("int=", StringComparison.Ordinal))
                whole = int.TryParse(line[i].AsSpan(4), out int w) ? w : throw line.Fault($"\"{line[i]}\" is no whole number like int=3");
            else if (TextLine.TryNumber(line[i], out float n)) number = n;
            else text = line[i];
        }
        return new(line.Number(1) / FramesPerSecond, line[2], text, number, whole);
    }
}
