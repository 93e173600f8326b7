using System.Diagnostics;

namespace Varno.AssetBuilder;

/// <summary>Builds and checks every asset of the game: AssetBuilder build SOURCE OUT, or check SOURCE.</summary>
internal static class Program
{
    private const int FaultsShown = 200;

    private static int Main(string[] args)
    {
        if (args is ["listen", var folder, var outFolder, .. var rest]) return Listening.Run(folder, outFolder, rest.Length > 0 ? rest[0] : "");
        if (args is not (["build", _, _] or ["check", _]))
        {
            Console.Error.WriteLine("usage: AssetBuilder build SOURCE OUT | check SOURCE | listen SOURCE OUT [NAME]");
            return 2;
        }
        long start = Stopwatch.GetTimestamp();
        var build = new Build(args[1]);
        build.Run();
        foreach (string fault in build.Faults.Take(FaultsShown)) Console.Error.WriteLine(fault);
        if (build.Faults.Count > FaultsShown) Console.Error.WriteLine($"and {build.Faults.Count - FaultsShown} more");
        if (args[0] == "build") build.Write(args[2]);
        Console.WriteLine($"{build.Sources.Count} sources, {build.Bundles.Count} bundles, {build.Faults.Count} faults, {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s");
        return build.Faults.Count == 0 ? 0 : 1;
    }
}
