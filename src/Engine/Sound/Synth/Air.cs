namespace Varno.Engine;

/// <summary>What a sound gets from where it is heard: an echo, and the ring of a room.</summary>
internal readonly record struct Air(float EchoSeconds, float Echo, float Room)
{
    /// <summary>Seconds until nothing of it is heard any more.</summary>
    public float Tail => Math.Max(Echo > 0 ? EchoSeconds * MathF.Ceiling(MathF.Log(0.02f) / MathF.Log(Echo)) : 0, Room > 0 ? 0.9f : 0);
    public bool IsNone => Echo == 0 && Room == 0;
}

/// <summary>Sends samples through the air; the echo comes from left and right in turns.</summary>
internal sealed class Reverberation(Air air)
{
    private static readonly int[] Walls = [1423, 1777, 2137, 2473];

    private readonly float[] _left = new float[Math.Max(1, (int)(air.EchoSeconds * Score.Rate))];
    private readonly float[] _right = new float[Math.Max(1, (int)(air.EchoSeconds * Score.Rate))];
    private readonly float[][] _walls = [.. Walls.Select(length => new float[length])];
    private readonly int[] _at = new int[Walls.Length];
    private readonly float[] _soft = new float[Walls.Length];
    private readonly Scatter[] _scatter = [new(241), new(613), new(277), new(557)];
    private int _echoAt;
    private float _softLeft, _softRight;

    public void Pass(ref float left, ref float right)
    {
        float dryLeft = left, dryRight = right;
        if (air.Echo > 0)
        {
            float backLeft = _left[_echoAt], backRight = _right[_echoAt];
            _softLeft += 0.45f * (backLeft - _softLeft);
            _softRight += 0.45f * (backRight - _softRight);
            _left[_echoAt] = dryLeft + _softRight * air.Echo;
            _right[_echoAt] = dryRight * 0.4f + _softLeft * air.Echo;
            if (++_echoAt == _left.Length) _echoAt = 0;
            left += backLeft * air.Echo;
            right += backRight * air.Echo;
        }
        if (air.Room > 0) Ring(left, right, ref left, ref right);
    }

    // Four delays that feed one another: each wall throws back what the other three send.
    private void Ring(float inLeft, float inRight, ref float left, ref float right)
    {
        inLeft = _scatter[1].Pass(_scatter[0].Pass(inLeft));
        inRight = _scatter[3].Pass(_scatter[2].Pass(inRight));
        float a = Back(0), b = Back(1), c = Back(2), d = Back(3);
        float half = (a + b + c + d) * 0.5f;
        Throw(0, inLeft + (a - half) * 0.78f);
        Throw(1, inRight + (b - half) * 0.78f);
        Throw(2, (c - half) * 0.78f);
        Throw(3, (d - half) * 0.78f);
        left += (a + c) * air.Room;
        right += (b + d) * air.Room;
    }

    /// <summary>Makes many small echoes of one, as a rough wall does; without it a drum would flutter.</summary>
    private sealed class Scatter(int length)
    {
        private readonly float[] _line = new float[length];
        private int _at;

        public float Pass(float x)
        {
            float old = _line[_at], inner = x + old * 0.6f;
            _line[_at] = inner;
            if (++_at == _line.Length) _at = 0;
            return old - inner * 0.6f;
        }
    }

    private float Back(int wall) => _soft[wall] += 0.5f * (_walls[wall][_at[wall]] - _soft[wall]);

    private void Throw(int wall, float value)
    {
        _walls[wall][_at[wall]] = value;
        if (++_at[wall] == _walls[wall].Length) _at[wall] = 0;
    }
}
