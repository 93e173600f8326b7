using System.Security.Cryptography;
using SkiaSharp;

namespace Varno.AssetBuilder;

/// <summary>Finished work by the hash of all that it was made from, in one folder for all work trees: $VARNO_CACHE, or ~/.cache/varno.</summary>
internal static class BuildCache
{
    /// <summary>Several times what one build makes, which is about 4,000: work trees share the folder.</summary>
    private const int Kept = 30000;

    private static string Folder => Path.Combine(
        Environment.GetEnvironmentVariable("VARNO_CACHE") is { Length: > 0 } set ? set
            : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache", "varno"), "assets");

    /// <summary>The code that draws, and the fonts in which it finds each script: what was drawn before they were installed shows boxes. What it has drawn outlives every change of the game.</summary>
    public static string Drawing { get; } = Code(true, "Engine", "AssetBuilder") + string.Join(',', "Aあ漢한ก".Select(letter => SKFontManager.Default.MatchCharacter("Noto Sans", letter)?.FamilyName));

    /// <summary>The code that finds ways through stages. Games change every hour, but heroes seldom jump otherwise.</summary>
    public static string Ways { get; } = Code(true, "AssetBuilder", "Shared");

    /// <summary>The code that decides over files and faults. Of battle, screens and content only the shape counts.</summary>
    public static string Program { get; } = Drawing + Code(true, "Shared", "Game") + Code(false, "Battle", "Screens", "Content.Heroes", "Content.Bosses", "Content.Mobs");

    /// <summary>The key of something that a maker has made from these parts.</summary>
    public static string Key(string maker, IEnumerable<(string Name, ReadOnlyMemory<byte> Bytes)> parts)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(System.Text.Encoding.UTF8.GetBytes(maker));
        foreach ((string name, ReadOnlyMemory<byte> bytes) in parts)
        {
            hash.AppendData(System.Text.Encoding.UTF8.GetBytes($"{name}\n{bytes.Length}\n"));
            hash.AppendData(bytes.Span);
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    /// <summary>What was kept under a key, or null.</summary>
    public static byte[]? Find(string key)
    {
        try
        {
            string file = Path.Combine(Folder, key);
            if (!File.Exists(file)) return null;
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            return File.ReadAllBytes(file);
        }
        catch (IOException) { return null; }
        catch (UnauthorizedAccessException) { return null; }
    }

    /// <summary>Keeps it, moved into place whole, since other work trees read at the same time. Without a writable folder every build does all its work.</summary>
    public static void Keep(string key, byte[] bytes)
    {
        try
        {
            Directory.CreateDirectory(Folder);
            string beside = Path.Combine(Folder, $"{key}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}");
            File.WriteAllBytes(beside, bytes);
            File.Move(beside, Path.Combine(Folder, key), overwrite: true);
        }
        catch (IOException) { }
        catch (UnauthorizedAccessException) { }
    }

    /// <summary>Kept, or made now.</summary>
    public static byte[] Get(string key, Func<byte[]> make)
    {
        if (Find(key) is { } kept) return kept;
        byte[] made = make();
        Keep(key, made);
        return made;
    }

    /// <summary>Drops what was not used for longest.</summary>
    public static void Tidy()
    {
        if (!Directory.Exists(Folder)) return;
        foreach (FileInfo old in new DirectoryInfo(Folder).EnumerateFiles().OrderByDescending(f => f.LastWriteTimeUtc).Skip(Kept))
            try { old.Delete(); }
            catch (IOException) { }
    }

    private static string Code(bool withWork, params string[] parts) =>
        string.Concat(parts.Select(part => CodeShape.Of(Path.Combine(AppContext.BaseDirectory, $"Varno.{part}.dll"), withWork)));
}
