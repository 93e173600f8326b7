namespace Varno.Engine;

/// <summary>Reads the text assets that come with the game: rigs, clips, controllers, effects. Bases come before what stands on them.</summary>
public static class TextAssets
{
    private static readonly (string Ending, Action<string, string, Action<string>> Read)[] Kinds =
    [
        (".rig", ModelLibrary.ReadRigs),
        (".clip", ClipLibrary.Read),
        (".controller", ModelLibrary.ReadControllers),
        (".effect", EffectLibrary.Read),
        (".layout", (file, text, _) => Layouts.Add(file, text)),
        (".template", (file, text, _) => Templates.Add(file, text)),
        (".scene", (file, text, _) => Templates.AddScene(file, text)),
    ];

    /// <summary>Reads all files of a folder and below, files of the top folders first. Faults are told one by one; what is right counts.</summary>
    public static void ReadFolder(string folder, Action<string>? fault = null)
    {
        if (!Directory.Exists(folder)) return;
        string[] files = [.. Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Select(f => Path.GetRelativePath(folder, f).Replace('\\', '/')).OrderBy(f => f.Count(c => c == '/')).ThenBy(f => f, StringComparer.Ordinal)];
        foreach (var (ending, read) in Kinds)
            foreach (string file in files)
                if (file.EndsWith(ending, StringComparison.Ordinal)) read(file, File.ReadAllText(Path.Combine(folder, file)), fault ?? Log.Error);
    }
}
