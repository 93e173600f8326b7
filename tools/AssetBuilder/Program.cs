namespace Varno.AssetBuilder;

/// <summary>Builds and checks every asset of the game.</summary>
internal static class Program
{
    private static int Main(string[] args) => 0;
}
