namespace Varno.Engine;

/// <summary>A chord by its name: C, Am, F#7, Dm7, Gmaj7, Esus.</summary>
internal readonly struct Chord
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11], ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9], ["sus"] = [0, 5, 7], ["sus2"] = [0, 2, 7], ["dim"] = [0, 3, 6], ["aug"] = [0, 4, 8], ["5"] = [0, 7, 12], ["9"] = [0, 4, 7, 14],
    };

    private readonly int _root;
    private readonly int[] _steps;

    public Chord(TextLine line, string name)
    {
        _root = Pitch.Name(name, out int letters);
        if (letters == 0 || !Kinds.TryGetValue(name[letters..], out _steps!)) throw line.Fault($"there is no chord \"{name}\"");
    }

    /// <summary>Its tones upward from the root: root, third, fifth, and again an octave higher.</summary>
    public int Tone(int index, int octave) => _root + _steps[index % 3] + 12 * (octave + index / 3);

    /// <summary>All its tones within one octave, so that one chord leads to the next without a leap.</summary>
    public int[] Close(int octave)
    {
        int root = _root;
        return Array.ConvertAll(_steps, s => (root + s + 12) % 12 + 12 * octave);
    }
}
