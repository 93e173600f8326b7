using System.Globalization;
using System.IO.Hashing;
using System.Text;

namespace Varno.Engine;

/// <summary>The list of all files that were installed, with their check sums: one glance tells whether any is missing or damaged.</summary>
public static class InstalledFiles
{
    /// <summary>The list's own name in the folder.</summary>
    public const string List = "files.list";

    /// <summary>The list of some files by their paths, with slashes.</summary>
    public static byte[] Write(IEnumerable<KeyValuePair<string, byte[]>> files) =>
        Encoding.UTF8.GetBytes(string.Concat(files.Select(f => $"{Crc32.HashToUInt32(f.Value):x8} {f.Key}\n")));

    /// <summary>The first file that isn't as it was installed; null when all are.</summary>
    public static string? FindDamaged(string folder)
    {
        if (Read(folder, List) is not { Length: > 0 } list || list[^1] != '\n') return List;
        foreach (string line in Encoding.UTF8.GetString(list).Split('\n', StringSplitOptions.RemoveEmptyEntries))
            if (line.Split(' ', 2) is not [var sum, var file]) return List;
            else if (Read(folder, file) is not { } bytes || Crc32.HashToUInt32(bytes).ToString("x8", CultureInfo.InvariantCulture) != sum) return file;
        return null;
    }

    private static byte[]? Read(string folder, string file)
    {
        try { return File.ReadAllBytes(Path.Combine(folder, file)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return null; }
    }
}
