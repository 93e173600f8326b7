namespace Varno.Engine;

/// <summary>A value that moves from one number to another, evenly to the ear.</summary>
internal readonly record struct Glide(float From, float To)
{
    public static implicit operator Glide(float value) => new(value, value);

    public bool Moves => From != To;
    public float At(float part) => Moves ? From * MathF.Pow(To / From, Math.Clamp(part, 0, 1)) : From;
}

/// <summary>Reads frequencies: plain numbers, and notes such as A4, F#3 or Eb5.</summary>
internal static class Pitch
{
    private const string Names = "C D EF G A B";

    /// <summary>The half tone of a note's name without its octave, counted from C, and how many letters it took; -1 when it is none.</summary>
    public static int Name(ReadOnlySpan<char> text, out int letters)
    {
        letters = 0;
        int tone = text.IsEmpty || text[0] == ' ' ? -1 : Names.IndexOf(char.ToUpperInvariant(text[0]));
        if (tone < 0) return -1;
        letters = 1;
        if (text.Length > 1 && text[1] is '#' or 'b') return tone + (text[letters++] == '#' ? 1 : -1);
        return tone;
    }

    /// <summary>Half tones above C0.</summary>
    public static bool TryNote(ReadOnlySpan<char> text, out int note)
    {
        note = Name(text, out int letters);
        if (note < 0 && letters == 0 || text.Length != letters + 1 || !char.IsAsciiDigit(text[^1])) return false;
        note += 12 * (text[^1] - '0');
        return true;
    }

    public static bool TryRead(ReadOnlySpan<char> text, out float frequency)
    {
        if (TryNote(text, out int note)) frequency = Of(note);
        else if (!TextLine.TryNumber(text, out frequency)) return false;
        return frequency is >= 5 and <= 20000;
    }

    public static float Of(int note) => 16.3516f * MathF.Pow(2, note / 12f);
}
