using System.Globalization;
using System.Text.Json;

namespace Varno.Engine;

/// <summary>Small values that survive restarts. They lie outside the persistent folder, so that wiping it keeps them.</summary>
public static class Prefs
{
    private const double Patience = 5;

    private static Dictionary<string, string>? _values;
    private static bool _changed;
    private static double _nextTry;

    static Prefs() => Statics.OnReset(() => (_values, _changed, _nextTry) = (null, false, 0));

    private static string File => Path.Combine(AppFiles.Profile, "preferences.json");

    private static Dictionary<string, string> Values => _values ??= Read();

    private static Dictionary<string, string> Read()
    {
        if (!System.IO.File.Exists(File)) return [];
        try { return JsonSerializer.Deserialize<Dictionary<string, string>>(System.IO.File.ReadAllBytes(File)) ?? []; }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            // Kept, so that whoever knows better can still read it.
            string aside = File + ".damaged";
            try { System.IO.File.Copy(File, aside, overwrite: true); }
            catch (IOException) { }
            Log.Error($"the preferences can't be read and begin anew; the old ones are kept as {Path.GetFileName(aside)}");
            return [];
        }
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

    /// <summary>Forgets a value.</summary>
    public static void Delete(string key) => _changed |= Values.Remove(key);

    /// <summary>Forgets all.</summary>
    public static void DeleteAll()
    {
        _changed |= Values.Count > 0;
        Values.Clear();
    }

    /// <summary>Writes what has changed. The engine does it at the end of every frame with changes; when the disk is full, every few seconds.</summary>
    public static void Flush()
    {
        if (!_changed || GameTime.RealNow < _nextTry) return;
        _changed = !AppFiles.WriteSafely(File, JsonSerializer.SerializeToUtf8Bytes(Values));
        _nextTry = _changed ? GameTime.RealNow + Patience : 0;
    }
}
