using System.Diagnostics;

namespace Varno.AssetBuilder;

/// <summary>Builds and checks every asset of the game: AssetBuilder build SOURCE OUT, check SOURCE, look SOURCE SHEET.png [NAME], draft CLASS, listen SOUNDS OUT [NAME], or shots FOLDER SHEET.png. "unchanged FILE PLACE ..." tells play.cmd whether it has to build.</summary>
internal static class Program
{
    private const int FaultsShown = 200;

    private static int Main(string[] args)
    {
        if (args is ["look", _, _, ..]) return ContactSheet.Run(args[1], args[2], args.Length > 3 ? args[3] : "");
        if (args is ["shots", _, _]) return ShotSheet.Run(args[1], args[2]);
        if (args is ["listen", _, _, ..]) return Listening.Run(args[1], args[2], args.ElementAtOrDefault(3) ?? "", args.ElementAtOrDefault(4) ?? "");
        if (args is ["draft", _]) return LayoutDraft.Run(args[1]);
        if (args is ["unchanged", _, ..]) return Array.Exists(args[2..], place => IsNewer(place, File.GetLastWriteTimeUtc(args[1]))) ? 1 : 0;
        bool isDraft = args is ["build", _, _, "draft"];
        if (args is not (["build", _, _] or ["build", _, _, "draft"] or ["check", _] or ["print", _, _]))
        {
            Console.Error.WriteLine("usage: tools/assets check | print UNIT | look SHEET.png [NAME] | draft CLASS | listen OUT [NAME [INSTRUMENT,...]] | shots FOLDER SHEET.png | build SOURCE OUT [draft]");
            return 2;
        }
        long start = Stopwatch.GetTimestamp();
        var build = new Build(args[1]);
        build.Run(useCache: args[0] != "print");
        if (args[0] == "print")
        {
            string[] lines = [.. build.Describe(args[2])];
            Console.WriteLine(lines.Length > 0 ? string.Join('\n', lines) : $"there is no unit {args[2]}");
            return lines.Length > 0 ? 0 : 1;
        }
        foreach (string text in build.Copies.Concat(isDraft ? build.Unwritten : [])) Console.Error.WriteLine(text);
        if (!isDraft) build.Faults.AddRange(build.Unwritten.Concat(build.StandIns.Where(s => !IsScreen(s.Key)).Select(s => $"{s.Value}: there is no {s.Key}")));
        foreach (string fault in build.Faults.Take(FaultsShown)) Console.Error.WriteLine(fault);
        if (build.Faults.Count > FaultsShown) Console.Error.WriteLine($"and {build.Faults.Count - FaultsShown} more");
        if (args[0] == "build") build.Write(args[2]);
        // Whoever plays a draft wants to know what is missing, but not which screens are still to come.
        foreach ((string name, string askedBy) in build.StandIns)
            if (isDraft != IsScreen(name)) Console.WriteLine($"only a stand-in: {name} ({askedBy})");
        double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        Console.WriteLine($"{build.Sources.Count} sources, {build.StandIns.Count} names with a stand-in, {build.Faults.Count} faults, {seconds:0.0} s");
        return build.Faults.Count == 0 ? 0 : 1;

        static bool IsScreen(string standIn) => standIn.StartsWith("screen ", StringComparison.Ordinal);
    }

    /// <summary>Something there was saved, added or removed since then; what a build makes doesn't count. Windows has no command that could tell play.cmd.</summary>
    private static bool IsNewer(string path, DateTime then) =>
        File.GetLastWriteTimeUtc(path) > then
        || Directory.Exists(path) && Directory.EnumerateFileSystemEntries(path).Any(entry => Path.GetFileName(entry) is not ("bin" or "obj") && IsNewer(entry, then));
}
