namespace Varno.Engine;

/// <summary>Whole poses, and how they become curves.</summary>
internal sealed partial class ClipText
{
    private sealed class Still { public readonly Dictionary<(string Node, Channel Channel), float> Values = []; }

    // Later files use the poses of earlier ones.
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<(string Set, string Name), Still> Poses = [];

    private readonly List<(float Time, Still Pose, bool Mirror)> _keys = [];
    private readonly HashSet<(string Node, Channel Channel)> _own = [];
    private (string Ending, Still Pose)[] _bends = [];
    private Still? _aloft;

    private void BeginPose(TextLine line)
    {
        var pose = new Still();
        if (line[2] == "<")
            for (int i = 3; i < line.Count; i++)
                foreach (var (key, value) in FindPose(line, line[i]).Values) pose.Values[key] = value;
        Poses[(_set, line[1])] = _pose = pose;
    }

    private Still? KnownPose(string name) => Poses.GetValueOrDefault((_set, name)) ?? Poses.GetValueOrDefault((_base, name));

    private Still FindPose(TextLine line, string name) => KnownPose(name) ?? throw line.Fault($"there is no pose \"{name}\"");

    private static void ReadStill(TextLine line, Still pose)
    {
        for (int i = 1; i < line.Count; i += 2) pose.Values[(line[0], ChannelAt(line, i))] = line.Number(i + 1);
    }

    private void Hold(AnimationClip clip, Still pose)
    {
        clip.Curves.RemoveAll(c => pose.Values.Keys.Any(k => k.Node == c.Node));
        foreach (var (key, value) in pose.Values)
        {
            clip.Curves.Add(new(key.Node, key.Channel, [0], [value]));
            _own.Add(key);
        }
    }

    private void AddAttack(TextLine line)
    {
        Still rest = KnownPose("rest") ?? new(), back = FindPose(line, line[2]), strike = FindPose(line, line[3]);
        Still stir = line.Count > 4 && line[4] != "stands" ? FindPose(line, line[4]) : strike;
        Add("", 24, (0, rest), (5, back), (8, back), (11, strike), (16, strike), (24, rest));
        Add("_start", 12, (0, rest), (5, back), (8, back), (12, strike));
        Add("_loop", 16, (0, strike), (8, stir), (16, strike));
        Add("_end", 12, (0, strike), (12, rest));

        void Add(string phase, int frames, params (int Frame, Still Pose)[] keys)
        {
            var clip = new AnimationClip { Name = line[1] + phase, Length = frames / FramesPerSecond, Loops = phase == "_loop" };
            clip.Stands = line.Find("stands") > 0;
            foreach (var (frame, pose) in keys) _keys.Add((frame / FramesPerSecond, pose, false));
            AddKeyedPoses(clip);
            _keys.Clear();
            _clips.Add((_set, clip));
        }
    }

    /// <summary>Ends a clip: its whole poses become curves, and those that aim or hang in the air get their variants.</summary>
    private void Finish()
    {
        if (_clip is not null)
        {
            if (_keys.Count > 0) AddKeyedPoses(_clip);
            _clip.Events = [.. _events.OrderBy(e => e.Time)];
            foreach (var (ending, bend) in _bends)
            {
                AnimationClip bent = Copy(_clip.Name.Replace("_mid", ending), _clip.Stands);
                foreach (var (key, value) in bend.Values) Bend(bent, key.Node, key.Channel, value);
            }
            if (_aloft is not null) Hold(Copy(_clip.Name + "_jump", stands: false), _aloft);
        }
        _keys.Clear();
        _events.Clear();
        _own.Clear();
        _bends = [];
        _aloft = null;
        _clip = null;
        _pose = null;
    }

    private AnimationClip Copy(string name, bool stands)
    {
        var clip = new AnimationClip { Name = name, Length = _clip!.Length, Loops = _clip.Loops, Stands = stands, Events = _clip.Events };
        clip.Curves.AddRange(_clip.Curves.Select(c => c.Copy()));
        _clips.Add((_set, clip));
        return clip;
    }

    /// <summary>Nodes with keys of their own keep them; a single number bends the poses.</summary>
    private void AddKeyedPoses(AnimationClip clip)
    {
        var all = new HashSet<(string Node, Channel Channel)>();
        foreach (var (_, pose, mirror) in _keys)
            foreach (var key in pose.Values.Keys) all.Add(mirror ? (Mirrored(key.Node), key.Channel) : key);
        foreach ((string node, Channel channel) in all)
        {
            if (_own.Contains((node, channel))) continue;
            Curve? taken = clip.Curves.Find(c => c.Node == node && c.Channel == channel);
            clip.Curves.RemoveAll(c => ReferenceEquals(c, taken));
            float rest = channel is Channel.SX or Channel.SY or Channel.SZ ? 1 : 0;
            clip.Curves.Add(new(node, channel, [.. _keys.Select(k => k.Time)], [.. _keys.Select(k => Value(k.Pose, k.Mirror, node, channel, rest))])
            {
                Offset = taken is null ? 0 : taken.Times.Length == 1 ? taken.At(0) : taken.Offset,
            });
        }
    }

    private static float Value(Still pose, bool mirror, string node, Channel channel, float rest)
    {
        if (!mirror) return pose.Values.GetValueOrDefault((node, channel), rest);
        float value = pose.Values.GetValueOrDefault((Mirrored(node), channel), rest);
        return channel is Channel.X or Channel.RY or Channel.RZ ? -value : value;
    }

    public static string Mirrored(string node)
    {
        char[] name = node.ToCharArray();
        bool IsEdge(int i) => i < 0 || i == name.Length || name[i] is ' ' or '_';
        for (int i = 0; i < name.Length; i++)
            if (name[i] is 'L' or 'R' && IsEdge(i - 1) && IsEdge(i + 1)) name[i] = name[i] == 'L' ? 'R' : 'L';
        return new(name);
    }
}
