using System.Globalization;
using System.Text.Json;

namespace Varno.Engine;

/// <summary>Small values that survive restarts. They lie outside the persistent folder, so that wiping it keeps them.</summary>
public static class Prefs
{
    // A slider changes them in every frame, and a full disk doesn't get better by asking again.
    private const double BetweenWrites = 1, AfterFailure = 5;

    private static Dictionary<string, string>? _values;
    private static bool _changed;
    private static double _nextWrite, _nextTry;

    static Prefs() => Statics.OnReset(() => (_values, _changed, _nextWrite, _nextTry) = (null, false, 0, 0));

    private static string File => Path.Combine(AppFiles.Profile, "preferences.json");

    /// <summary>The state of the last start, for the day on which the file itself is damaged.</summary>
    private static string Spare => File + ".last";

    private const string OnceEnding = ".once";

    /// <summary>A file for each text that must not get lost.</summary>
    private static string FileOf(string key) => Path.Combine(AppFiles.Profile, key + OnceEnding);

    private static Dictionary<string, string> Values => _values ??= Read();

    private static Dictionary<string, string> Read()
    {
        if (ReadFile(File) is { } whole)
        {
            AppFiles.WriteSafely(Spare, JsonSerializer.SerializeToUtf8Bytes(whole));
            return whole;
        }
        Dictionary<string, string>? last = ReadFile(Spare);
        _changed = last is not null;
        if (!System.IO.File.Exists(File)) return last ?? [];
        string aside = PutAside(File);
        if (last is null) PutAside(Spare);
        Log.Error($"the preferences can't be read and {(last is null ? "begin anew" : "go back to the last start")}; the damaged ones are kept as {Path.GetFileName(aside)}");
        return last ?? [];
    }

    /// <summary>Keeps a damaged file, so that whoever knows better can still read it.</summary>
    private static string PutAside(string file)
    {
        string aside = file + ".damaged";
        try { if (System.IO.File.Exists(file)) System.IO.File.Move(file, aside, overwrite: true); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
        return aside;
    }

    private static Dictionary<string, string>? ReadFile(string file)
    {
        // A null is no value.
        try { return JsonSerializer.Deserialize<Dictionary<string, string?>>(System.IO.File.ReadAllBytes(file))?.Where(v => v.Value is not null).ToDictionary(v => v.Key, v => v.Value!); }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException) { return null; }
    }

    /// <summary>Whether there is a value.</summary>
    public static bool Has(string key) => Values.ContainsKey(key);
    /// <summary>A whole number.</summary>
    public static int GetInt(string key, int otherwise = 0) => int.TryParse(Values.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int v) ? v : otherwise;
    /// <summary>A number.</summary>
    public static float GetFloat(string key, float otherwise = 0) => float.TryParse(Values.GetValueOrDefault(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float v) ? v : otherwise;
    /// <summary>A text.</summary>
    public static string GetString(string key, string otherwise = "") => Values.GetValueOrDefault(key, otherwise);
    /// <summary>Keeps a whole number.</summary>
    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    /// <summary>Keeps a number.</summary>
    public static void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    /// <summary>Keeps a text.</summary>
    public static void Set(string key, string value)
    {
        if (Values.TryGetValue(key, out string? old) && old == value) return;
        Values[key] = value;
        _changed = true;
    }

    /// <summary>What leads to an account must not get lost: it has a file of its own as well, which no damage to the others can reach. The first whole one counts; null for none.</summary>
    internal static T? Safe<T>(string key) where T : class
    {
        string file = FileOf(key);
        return (System.IO.File.Exists(file) ? Parse(System.IO.File.ReadAllText(file)) : null) ?? Parse(GetString(key));

        static T? Parse(string text)
        {
            try { return text.Length > 0 ? JsonSerializer.Deserialize<T>(text) : null; }
            catch (JsonException) { return null; }
        }
    }

    internal static void SetSafe<T>(string key, T value) where T : class
    {
        string text = JsonSerializer.Serialize(value);
        Set(key, text);
        AppFiles.WriteSafely(FileOf(key), System.Text.Encoding.UTF8.GetBytes(text));
    }

    /// <summary>A text that games before kept in this way.</summary>
    internal static string GetOnce(string key) => GetString(key) is { Length: > 0 } text ? text : System.IO.File.Exists(FileOf(key)) ? System.IO.File.ReadAllText(FileOf(key)) : "";

    /// <summary>Forgets a value.</summary>
    public static void Delete(string key) => _changed |= Values.Remove(key);

    /// <summary>Forgets all, and what is kept beside it for bad days.</summary>
    public static void DeleteAll()
    {
        Values.Clear();
        _changed = false;
        foreach (string files in new[] { Path.GetFileName(File) + "*", "*" + OnceEnding })
            foreach (string file in Directory.GetFiles(AppFiles.Profile, files)) AppFiles.Delete(file);
    }

    /// <summary>Writes what has changed. The engine does it by itself soon after a change, and when the game ends; when the disk is full, every few seconds.</summary>
    public static void Flush()
    {
        if (!_changed || GameTime.RealNow < _nextTry) return;
        _changed = !AppFiles.WriteSafely(File, JsonSerializer.SerializeToUtf8Bytes(Values));
        _nextWrite = GameTime.RealNow + BetweenWrites;
        _nextTry = _changed ? GameTime.RealNow + AfterFailure : 0;
    }

    internal static void Step()
    {
        if (GameTime.RealNow >= _nextWrite) Flush();
    }
}
