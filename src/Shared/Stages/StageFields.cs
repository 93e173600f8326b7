using System.Globalization;

namespace Varno.Shared;

/// <summary>Takes the fields of a list one after the other; what is missing or no number counts as nothing.</summary>
internal ref struct StageFields(string[] fields)
{
    private int _next;

    public readonly bool More => _next < fields.Length;

    public string Next() => More ? fields[_next++] : "";
    public bool Bool(bool missing = false) => More ? Next() == "1" : missing;
    public int Int(int missing = 0) => !More ? missing : int.TryParse(Next(), NumberStyles.Integer, CultureInfo.InvariantCulture, out int i) ? i : 0;
    public float Float(float missing = 0) => !More ? missing : float.TryParse(Next(), NumberStyles.Float, CultureInfo.InvariantCulture, out float f) ? f : 0;
}
