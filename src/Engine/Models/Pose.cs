using System.Numerics;

namespace Varno.Engine;

/// <summary>Gathers what clips say of every node of a figure, each with its weight, then moves the nodes.</summary>
internal sealed class Pose
{
    [OutlivesReset("a scratch pad")]
    public static readonly Pose Shared = new();

    private Vector3[] _move = new Vector3[Rig.MostNodes], _turn = new Vector3[Rig.MostNodes], _scale = new Vector3[Rig.MostNodes];
    private float[] _show = new float[Rig.MostNodes];
    private bool[] _touched = new bool[Rig.MostNodes];
    private int _count;
    private float _stands;

    public void Clear(int nodes)
    {
        if (nodes > _move.Length)
        {
            int size = nodes * 2;
            (_move, _turn, _scale, _show, _touched) = (new Vector3[size], new Vector3[size], new Vector3[size], new float[size], new bool[size]);
        }
        (_count, _stands) = (nodes, 0);
        Array.Clear(_move, 0, nodes);
        Array.Clear(_turn, 0, nodes);
        Array.Fill(_scale, Vector3.One, 0, nodes);
        Array.Fill(_show, -2, 0, nodes);
        Array.Clear(_touched, 0, nodes);
    }

    /// <summary>Adds a clip at a time in seconds. Weights of one blend add up to 1.</summary>
    public void Add(AnimationClip clip, FigureShape shape, float time, float weight)
    {
        if (clip.Stands) _stands += weight;
        int[] nodes = clip.Bind(shape);
        for (int i = 0; i < nodes.Length; i++)
        {
            int n = nodes[i];
            if (n < 0) continue;
            Curve curve = clip.Curves[i];
            float value = curve.At(time);
            _touched[n] = true;
            switch (curve.Channel)
            {
                case Channel.X: _move[n].X += value * weight; break;
                case Channel.Y: _move[n].Y += value * weight; break;
                case Channel.Z: _move[n].Z += value * weight; break;
                case Channel.RX: _turn[n].X += value * weight; break;
                case Channel.RY: _turn[n].Y += value * weight; break;
                case Channel.RZ: _turn[n].Z += value * weight; break;
                case Channel.SX: _scale[n].X += (value - 1) * weight; break;
                case Channel.SY: _scale[n].Y += (value - 1) * weight; break;
                case Channel.SZ: _scale[n].Z += (value - 1) * weight; break;
                default: _show[n] = value; break;
            }
        }
    }

    /// <summary>An upper layer replaces the nodes that its clip moves.</summary>
    public void Replace(AnimationClip clip, FigureShape shape, float time, float weight)
    {
        if (weight <= 0) return;
        int[] nodes = clip.Bind(shape);
        for (int i = 0; i < nodes.Length; i++)
            if (nodes[i] is >= 0 and int n && (i == 0 || Array.IndexOf(nodes, n, 0, i) < 0))
            {
                _move[n] *= 1 - weight;
                _turn[n] *= 1 - weight;
                _scale[n] = Vector3.Lerp(_scale[n], Vector3.One, weight);
            }
        Add(clip, shape, time, weight);
    }

    public void Apply(Figure figure)
    {
        FigureShape shape = figure.Shape;
        bool stands = _stands > 0 && shape.Soles.Length > 0, moves = _touched[0] || stands;
        // The top node belongs to whoever placed the model, once what the last clip did with it is undone.
        bool isPlaced = !moves && !figure.IsMoved;
        figure.IsMoved = moves;
        for (int i = 0; i < _count; i++)
        {
            Transform node = figure.Nodes[i];
            if (node.IsRemoved || i == 0 && isPlaced) continue;
            node.LocalPosition = shape.Places[i] + _move[i];
            node.LocalRotation = _turn[i] == Vector3.Zero ? shape.Turns[i]
                : shape.Turns[i].IsIdentity ? Rotations.Euler(_turn[i]) : shape.Turns[i] * Rotations.Euler(_turn[i]);
            node.LocalScale = shape.Scales[i] * _scale[i];
            if (_show[i] > -2) node.SceneObject.Get<PictureSlot>()?.Show((int)_show[i]);
        }
        if (stands) Stand(figure);
    }

    /// <summary>Moves the body up or down until the lowest sole is on the ground, or as high above it as the clip lifts the body.</summary>
    private void Stand(Figure figure)
    {
        float lowest = float.MaxValue;
        foreach ((int node, Vector3 point) in figure.Shape.Soles)
        {
            Vector3 p = point;
            for (Transform? t = figure.Nodes[node]; t is not null && !ReferenceEquals(t, figure.Transform); t = t.Parent)
                p = Vector3.Transform(p * t.LocalScale, t.LocalRotation) + t.LocalPosition;
            lowest = MathF.Min(lowest, p.Y);
        }
        figure.Nodes[0].LocalPosition -= new Vector3(0, (lowest - _move[0].Y) * MathF.Min(_stands, 1), 0);
    }
}
