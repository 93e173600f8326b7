namespace Varno.Content.Mobs;

/// <summary>The round that a stage gives to a foe that flies: in a circle, there and back, or once to its end.</summary>
public sealed class Patrol
{
    private const int Near = 60, Tries = 4;
    private const float Still = 0.001f;
    /// <summary>Thousandths. What lies no farther to a side is above or below.</summary>
    private const int Sideways = 50;

    private Vector3[] _points = [];
    private bool _loops, _stays;
    private int _next, _step = 1;
    /// <summary>How far it was from its next point, and for how many ticks it has come no nearer.</summary>
    private float _left;
    private int _waits;

    /// <summary>Thousandths a second; 0 without a round.</summary>
    public int Speed { get; private set; }
    /// <summary>It has come to its only point, and hangs there.</summary>
    public bool IsOver { get; private set; }

    public void Set(bool loops, int speed, Vector3[] points, bool stays = false) => (_loops, Speed, IsOver, _points, _stays, _next, _step, _left, _waits) = (loops, points.Length == 0 ? 0 : speed, false, points, stays, 0, 1, float.MaxValue, 0);
    public void Clear() => Set(false, 0, []);

    /// <summary>The side to which its next point lies; where it only rises or sinks, the one to which it looks.</summary>
    public int Side(Controller2D body, int now) => _points.Length > 0 && new VInt3(_points[_next]).x - body.LogicPosition.x is var way && Math.Abs(way) > Sideways ? Math.Sign(way) : now;

    /// <summary>How to fly on; not at all without points, or for a tick at each of them. Where something stands before a point, or the picture of a fight ends, that is as far as it gets.</summary>
    public VInt3 Velocity(Controller2D body)
    {
        if (_points.Length == 0) return VInt3.zero;
        Vector3 way = (new VInt3(_points[_next]) - body.LogicPosition).vec3;
        Controller2D.CollisionInfo met = body.Collisions;
        bool isBlocked = MathF.Abs(way.X) > MathF.Abs(way.Y) ? way.X < 0 ? met.left : met.right : way.Y < 0 ? met.below : met.above;
        _waits = way.Length() > _left - Still ? _waits + 1 : 0;
        _left = way.Length();
        if (!isBlocked && _waits < Tries && way.Length() * 1000 >= Near + Speed * GameLogicUpdateManager.m_fFrameLen) return new(Vector3.Normalize(way) * (Speed * 0.001f));
        (_left, _waits, IsOver) = (float.MaxValue, 0, _points.Length == 1);
        if (_loops) _next = (_next + 1) % _points.Length;
        else if (_points.Length > 1 && !(_stays && _next == _points.Length - 1))
        {
            if (_next + _step < 0 || _next + _step >= _points.Length) _step = -_step;
            _next += _step;
        }
        return VInt3.zero;
    }
}
