namespace Varno.Battle;

/// <summary>Lets a shot swing up and down on its way.</summary>
internal sealed class Wave
{
    private const int Threefold = 3, Double = 4, Wide = 6;

    private float _height, _last;
    private int _line;

    /// <summary>Waves a second, as an angle; a twin swings the other way.</summary>
    public float Omega { get; set; } = 30;
    public bool IsOn => _line != 0;

    public void Begin(int line, bool isTwin)
    {
        _line = line is Threefold or Double or Wide ? line : 0;
        (_height, _last) = (line switch { Threefold => 0.9f, Wide => 3.8f, _ => 0.3f }, 0);
        if (!isTwin) Omega = line == Wide ? 8 : 30;
    }

    public Vector3 Apply(Vector3 at, Vector3 from, float age)
    {
        float swing = _height * SteadyMath.Sin(Omega * age);
        at.Y = _line == Wide ? from.Y + swing : at.Y + swing - _last;
        _last = swing;
        return at;
    }
}
