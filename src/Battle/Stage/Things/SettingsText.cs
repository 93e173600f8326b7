using System.Globalization;

namespace Varno.Battle;

/// <summary>Numbers and names parted by commas, read in their order. What isn't a number counts as 0.</summary>
internal sealed class SettingsText(string text)
{
    private readonly string[] _parts = text.Split(',');
    private int _at;

    private bool HasMore => _at < _parts.Length;

    public string Name() => HasMore ? _parts[_at++] : throw new InvalidDataException("its settings end too early");
    public float Number() => float.TryParse(Name(), NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : 0;
    public int Whole() => int.TryParse(Name(), NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    public string NameIfAny() => HasMore ? Name() : "";
    public float NumberIfAny() => HasMore ? Number() : 0;
    public int WholeIfAny() => HasMore ? Whole() : 0;

    /// <summary>How many there are, then each.</summary>
    public List<T> List<T>(Func<T> one)
    {
        var all = new List<T>();
        for (int left = WholeIfAny(); left > 0; left--) all.Add(one());
        return all;
    }
}
