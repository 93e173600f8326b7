namespace Varno.Engine;

/// <summary>A number in the text of an effect: fixed, drawn anew for every particle (2-5), or changing over its life (2>0).</summary>
internal readonly record struct Amount(float Min, float Max, float End = float.NaN)
{
    public static implicit operator Amount(float value) => new(value, value);

    /// <summary>The highest it can be.</summary>
    public float Most => float.IsNaN(End) ? Max : Math.Max(Max, End);

    /// <summary>What a particle starts with; <paramref name="chance"/> runs from 0 to 1.</summary>
    public float Pick(float chance) => Min + (Max - Min) * chance;

    /// <summary>Its value at a point of the particle's life, from 0 to 1.</summary>
    public float At(float chance, float life) => float.IsNaN(End) ? Pick(chance) : float.Lerp(Pick(chance), End, life);

    /// <summary>The same as a factor on what the particle started with.</summary>
    public float Growth(float life) => float.IsNaN(End) ? 1 : float.Lerp(1, End / Math.Max((Min + Max) / 2, 0.001f), life);

    public static bool TryParse(ReadOnlySpan<char> text, out Amount amount)
    {
        amount = default;
        float end = float.NaN;
        int change = text.IndexOf('>');
        if (change >= 0)
        {
            if (!TextLine.TryNumber(text[(change + 1)..], out end)) return false;
            text = text[..change];
        }
        // A minus at the start belongs to the number.
        int dash = text.Length > 1 ? text[1..].IndexOf('-') + 1 : 0;
        if (!TextLine.TryNumber(dash > 0 ? text[..dash] : text, out float min)) return false;
        float max = min;
        if (dash > 0 && !TextLine.TryNumber(text[(dash + 1)..], out max)) return false;
        amount = new(min, max, end);
        return true;
    }
}
