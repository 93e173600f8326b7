namespace Varno.Engine;

/// <summary>Takes away what lies above or below a frequency.</summary>
internal struct Filter
{
    private float _a, _b, _c, _damp, _one, _two;

    public void Set(float frequency, float peak)
    {
        float g = MathF.Tan(MathF.PI * Math.Clamp(frequency, 20, Score.Rate * 0.45f) / Score.Rate);
        _damp = 1 / peak;
        _a = 1 / (1 + g * (g + _damp));
        _b = g * _a;
        _c = g * _b;
    }

    public float Low(float x)
    {
        Turn(x, out _, out float low);
        return low;
    }

    public float High(float x)
    {
        Turn(x, out float band, out float low);
        return x - _damp * band - low;
    }

    private void Turn(float x, out float band, out float low)
    {
        float rest = x - _two;
        band = _a * _one + _b * rest;
        low = _two + _b * _one + _c * rest;
        _one = 2 * band - _one;
        _two = 2 * low - _two;
    }
}
