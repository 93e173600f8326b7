using System.Globalization;

namespace Varno.Shared;

/// <summary>
/// Save texts: the name of the type, then the settings without a single comma, since commas part the fields around them.
/// Those of objects that lie inside others mark their commas by a digit, so that each level reads back only its own.
/// </summary>
public static class StageText
{
    /// <summary>JSON with semicolons for commas.</summary>
    public static string Save<T>(T record) where T : IStageRecord => T.Type + JsonHelper.Serialize(record).Replace(',', ';');

    /// <summary>JSON whose commas are a semicolon and a digit: that of the depth, or the next one that the text leaves free.</summary>
    public static string SaveMarked<T>(T record, int depth = 1) where T : IStageRecord
    {
        string json = JsonHelper.Serialize(record);
        int mark = Enumerable.Range(0, 10).Select(i => (depth + i) % 10).First(d => !json.Contains($";{d}", StringComparison.Ordinal));
        return $"{T.Type}{mark}{json.Replace(",", $";{mark}")}";
    }

    /// <summary>Reads both kinds. Throws when there is no record after the type's name.</summary>
    public static T Load<T>(string text) where T : class, IStageRecord
    {
        string rest = Rest<T>(text);
        if (rest.Length > 0 && rest[0] != '{') rest = rest[1..].Replace(";" + rest[0], ",");
        else rest = rest.Replace(';', ',');
        return JsonHelper.Deserialize<T>(rest) ?? throw new InvalidDataException($"{T.Type} without settings");
    }

    /// <summary>What follows the type's name.</summary>
    internal static string Rest<T>(string text) where T : IStageRecord => text.Length < T.Type.ToString().Length ? "" : text[T.Type.ToString().Length..];

    /// <summary>The property text of an object.</summary>
    public static string Property(StageObjType type, string save = "") => save.Length == 0 ? Text((int)type) : $"{(int)type},{save}";

    /// <summary>The parts of a property text.</summary>
    public static (StageObjType Type, string Save) OfProperty(string property)
    {
        string[] parts = property.Split(',');
        return ((StageObjType)(parts[0].Length == 0 ? 0 : int.Parse(parts[0], CultureInfo.InvariantCulture)), parts.Length > 1 ? parts[1] : "");
    }

    internal static string Text(bool value) => value ? "1" : "0";
    internal static string Text(int value) => value.ToString(CultureInfo.InvariantCulture);
    internal static string Text(float value, string format = "0.0000") => value.ToString(format, CultureInfo.InvariantCulture);
}
