using System.Runtime.CompilerServices;

namespace Varno.Engine;

/// <summary>A call that a clip makes when its time comes: an operation by name, with whichever of the values it takes.</summary>
public sealed record ClipEvent(float Time, string Function, string Text, float Float, int Int);

/// <summary>What a curve moves.</summary>
internal enum Channel { X, Y, Z, RX, RY, RZ, SX, SY, SZ, Show }

/// <summary>One value of one node over time, smooth between its keys.</summary>
internal sealed class Curve(string node, Channel channel, float[] times, float[] values)
{
    private float[]? _slopes;

    public string Node { get; } = node;
    public Channel Channel { get; } = channel;
    public float[] Times { get; } = times;
    public float[] Values { get; } = values;
    /// <summary>Added to every value: a variant of a clip bends a node without new keys.</summary>
    public float Offset;

    public float At(float time)
    {
        float[] t = Times, v = Values;
        int last = t.Length - 1;
        if (last == 0 || time <= t[0]) return v[0] + Offset;
        if (time >= t[last]) return v[last] + Offset;
        int i = 1;
        while (t[i] < time) i++;
        float length = t[i] - t[i - 1], u = (time - t[i - 1]) / length;
        if (Channel == Channel.Show) return v[i - 1];
        float[] s = _slopes ??= Slopes();
        float u2 = u * u, u3 = u2 * u;
        return Offset + (2 * u3 - 3 * u2 + 1) * v[i - 1] + (u3 - 2 * u2 + u) * length * s[i - 1] + (3 * u2 - 2 * u3) * v[i] + (u3 - u2) * length * s[i];
    }

    /// <summary>Ends where it began, or whole turns away from there.</summary>
    private bool Closes => Channel is Channel.RX or Channel.RY or Channel.RZ ? (Values[^1] - Values[0]) % 360 == 0 : Values[^1] == Values[0];

    /// <summary>Flat at turning points, so that a curve never leaves the range of its keys; a loop that closes stays smooth over its seam.</summary>
    private float[] Slopes()
    {
        int last = Times.Length - 1;
        var slopes = new float[last + 1];
        float Rise(int i) => (Values[i + 1] - Values[i]) / (Times[i + 1] - Times[i]);
        for (int i = 1; i < last; i++) slopes[i] = Between(Rise(i - 1), Rise(i));
        if (Closes) slopes[0] = slopes[last] = Between(Rise(last - 1), Rise(0));
        return slopes;

        static float Between(float before, float after) => before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }

    public Curve Copy() => new(Node, Channel, Times, Values) { Offset = Offset };
}

/// <summary>Curves that move the nodes of a model, and the calls that go with them.</summary>
public sealed class AnimationClip
{
    /// <summary>The name that states and code know it by.</summary>
    public string Name { get; set; } = "";
    /// <summary>In seconds, never 0.</summary>
    public float Length { get; set; } = 1;
    /// <summary>Whether it begins again when it ends. Its time counts on either way.</summary>
    public bool Loops { get; set; }
    /// <summary>How often it can pass its events.</summary>
    internal int Plays => Loops ? int.MaxValue : 1;
    /// <summary>In the order of their times.</summary>
    public IReadOnlyList<ClipEvent> Events { get; set; } = [];

    /// <summary>The lowest sole stays on the ground, whatever legs and body do.</summary>
    internal bool Stands { get; set; }

    internal List<Curve> Curves { get; } = [];

    internal ClipWords Words => field ??= new(Name);

    /// <summary>The same picture with left and right changed: the other hand does the work, on a mirrored model, so that the viewer still sees it.</summary>
    internal AnimationClip OtherHand => field ??= MakeOtherHand();

    private AnimationClip MakeOtherHand()
    {
        var clip = new AnimationClip { Name = Name, Length = Length, Loops = Loops, Stands = Stands, Events = Events };
        foreach (Curve c in Curves)
        {
            if (c is { Node: "Bip", Channel: Channel.SX }) continue;
            // Whatever hangs on the mirrored body goes and turns aside the other way.
            int way = c.Node != "Bip" && c.Channel is (Channel.X or Channel.RY or Channel.RZ) ? -1 : 1;
            clip.Curves.Add(new(ClipText.Mirrored(c.Node), c.Channel, c.Times, way > 0 ? c.Values : Array.ConvertAll(c.Values, v => -v)) { Offset = way * c.Offset });
        }
        clip.Curves.Add(new("Bip", Channel.SX, [0], [-1]));
        return clip;
    }

    // Which node each curve moves, for each shape of model that played it and still exists.
    private readonly ConditionalWeakTable<FigureShape, int[]> _bindings = [];

    /// <summary>Gives a node's value its keys: "x", "y", "z" move, "rx", "ry", "rz" turn, "sx", "sy", "sz" scale.</summary>
    public void SetCurve(string node, string channel, params ReadOnlySpan<(float Time, float Value)> keys)
    {
        var times = new float[keys.Length];
        var values = new float[keys.Length];
        for (int i = 0; i < keys.Length; i++) (times[i], values[i]) = keys[i];
        Channel c = Enum.Parse<Channel>(channel, ignoreCase: true);
        Curves.RemoveAll(old => old.Node == node && old.Channel == c);
        Curves.Add(new(node, c, times, values));
        _bindings.Clear();
    }

    /// <summary>Where in the clip a count of plays stands, in seconds.</summary>
    internal float TimeAt(float normalized)
    {
        if (Loops) return (normalized - MathF.Floor(normalized)) * Length;
        return Math.Clamp(normalized, 0, 1) * Length;
    }

    internal int[] Bind(FigureShape shape)
    {
        if (_bindings.TryGetValue(shape, out int[]? nodes)) return nodes;
        nodes = new int[Curves.Count];
        for (int i = 0; i < nodes.Length; i++) nodes[i] = Array.IndexOf(shape.Names, Curves[i].Node);
        _bindings.Add(shape, nodes);
        return nodes;
    }

    /// <inheritdoc/>
    public override string ToString() => Name;
}
