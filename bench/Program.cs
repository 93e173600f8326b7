namespace Varno.Bench;

/// <summary>Measures the game beside its floors.</summary>
internal static class Program
{
    private static int Main(string[] args)
    {
        UiBench.Run();
        return 0;
    }
}
