#pragma warning disable CS8981 // templates know them by these names
namespace Varno.Game;

/// <summary>A number that may be drawn anew every time.</summary>
[TemplateData]
public sealed class RandomRange
{
    public bool useRandom;
    public float min, max = 1, def = 1;

    public RandomRange() { }
    public RandomRange(float def, float min, float max) => (useRandom, this.def, this.min, this.max) = (true, def, min, max);

    public float Value => useRandom ? LooseRandom.Range(min, max) : def;
}

/// <summary>The same in whole numbers; the upper end is never drawn.</summary>
[TemplateData]
public sealed class RandomRangeInt
{
    public bool useRandom;
    public int min = 10, max = 1000, def = 24;

    public RandomRangeInt() { }
    public RandomRangeInt(int def, int min, int max) => (useRandom, this.def, this.min, this.max) = (true, def, min, max);

    public int Value => useRandom ? LooseRandom.Range(min, max) : def;
}

/// <summary>Any colour within ranges of hue, saturation and value.</summary>
[TemplateData]
public sealed class RandomColor
{
    public float minHue, maxHue = 1, minSaturation, maxSaturation = 1, minValue, maxValue = 1;

    public RandomColor() { }
    public RandomColor(float minHue, float maxHue, float minSaturation, float maxSaturation, float minValue, float maxValue) =>
        (this.minHue, this.maxHue, this.minSaturation, this.maxSaturation, this.minValue, this.maxValue) = (minHue, maxHue, minSaturation, maxSaturation, minValue, maxValue);

    public Color Value => FromHsv(LooseRandom.Range(minHue, maxHue), LooseRandom.Range(minSaturation, maxSaturation), LooseRandom.Range(minValue, maxValue));

    private static Color FromHsv(float h, float s, float v)
    {
        return new(Channel(5), Channel(3), Channel(1));

        float Channel(float n)
        {
            float k = (n + h * 6) % 6;
            return v - v * s * Math.Clamp(Math.Min(k, 4 - k), 0, 1);
        }
    }
}

/// <summary>True now and then.</summary>
[TemplateData]
public sealed class boolchance
{
    public bool boolean;
    public float chance;

    public bool Value => boolean && LooseRandom.Value <= chance;
}
