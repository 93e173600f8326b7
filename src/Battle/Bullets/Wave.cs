using static Varno.Shared.ShotLine;

namespace Varno.Battle;

/// <summary>Lets a shot swing up and down on its way.</summary>
internal sealed class Wave
{
    private float _height, _last;
    /// <summary>None for one that flies straight.</summary>
    private ShotLine? _line;

    /// <summary>Waves a second, as an angle; a twin swings the other way.</summary>
    public float Omega { get; set; } = 30;
    public bool IsOn => _line is not null;

    public void Begin(ShotLine line, bool isTwin)
    {
        _line = line is Threefold or Twin or WideTwin ? line : null;
        (_height, _last) = (line switch { Threefold => 0.9f, WideTwin => 3.8f, _ => 0.3f }, 0);
        if (!isTwin) Omega = line == WideTwin ? 8 : 30;
    }

    public Vector3 Apply(Vector3 at, Vector3 from, float age)
    {
        float swing = _height * SteadyMath.Sin(Omega * age);
        at.Y = _line == WideTwin ? from.Y + swing : at.Y + swing - _last;
        _last = swing;
        return at;
    }
}
