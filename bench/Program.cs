namespace Varno.Bench;

/// <summary>Measures the game beside its floors: Bench runs all groups of figures, Bench NAME those whose name holds that text.</summary>
internal static class Program
{
    private static int Main(string[] args)
    {
        Type[] groups = [.. typeof(Program).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Benchmark))).OrderBy(t => t.Name, StringComparer.Ordinal)];
        groups = [.. groups.Where(g => args.Length == 0 || args.Any(a => g.Name.Contains(a, StringComparison.OrdinalIgnoreCase)))];
        if (groups.Length == 0)
        {
            Console.Error.WriteLine("there are no such figures");
            return 2;
        }
        Console.WriteLine($"{"",-56}{"found",12}{"floor",12}{"ratio",8}{"aim",12}");
        foreach (Type group in groups)
        {
            Statics.Reset();
            GC.Collect();                                  // what an earlier group left would slow this one
            EngineHost.Start(new EngineOptions());
            ((Benchmark)Activator.CreateInstance(group)!).Run();
        }
        return 0;
    }
}
