namespace Varno.Engine;

/// <summary>The colours of an effect: its heart, itself, and what it fades to.</summary>
internal readonly record struct Palette(Color Hot, Color Main, Color Cool)
{
    /// <summary>Around one colour, as an effect gets it when the game recolours it.</summary>
    public static Palette Of(Color c) => new(Color.Lerp(c, Color.White, 0.75f).Fade(c.A), c, new(c.R * 0.55f, c.G * 0.5f, c.B * 0.62f, c.A));

    /// <summary>The colour at a point of a particle's life, from 0 to 1.</summary>
    public Color At(float life) => life < 0.4f ? Color.Lerp(Hot, Main, life / 0.4f) : Color.Lerp(Main, Cool, (life - 0.4f) / 0.6f);

    public static bool TryParse(string text, out Palette palette)
    {
        palette = default;
        if (text.Split('>') is not [var hot, var main, var cool]) return false;
        if (!Color.TryParse(hot, out Color a) || !Color.TryParse(main, out Color b) || !Color.TryParse(cool, out Color c)) return false;
        palette = new(a, b, c);
        return true;
    }
}
