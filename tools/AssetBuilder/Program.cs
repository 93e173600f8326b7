using System.Diagnostics;

namespace Varno.AssetBuilder;

/// <summary>Builds and checks every asset of the game: AssetBuilder build SOURCE OUT, check SOURCE, or listen SOUNDS OUT [NAME].</summary>
internal static class Program
{
    private const int FaultsShown = 200;

    private static int Main(string[] args)
    {
        if (args is ["listen", _, _, ..]) return Listening.Run(args[1], args[2], args.Length > 3 ? args[3] : "");
        if (args is not (["build", _, _] or ["check", _]))
        {
            Console.Error.WriteLine("usage: AssetBuilder build SOURCE OUT | check SOURCE | listen SOUNDS OUT [NAME]");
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
