namespace Varno.Bench;

/// <summary>Measures the game beside its floors.</summary>
internal static class Program
{
    private static int Main(string[] args)
    {
        ListPage.Run();                                    // first: it measures a cold start
        OwnedLists.Run();
        return 0;
    }
}
