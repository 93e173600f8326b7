namespace Varno.Bench;

/// <summary>Measures the game beside its floors.</summary>
internal static class Program
{
    private static int Main(string[] args)
    {
        OwnedLists.Run();
        return 0;
    }
}
