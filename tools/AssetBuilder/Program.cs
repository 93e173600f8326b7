namespace Varno.AssetBuilder;

/// <summary>Builds and checks every asset of the game.</summary>
internal static class Program
{
    private static int Main(string[] args) => args switch
    {
        ["listen", var folder, var outFolder, .. var rest] => Listening.Run(folder, outFolder, rest.Length > 0 ? rest[0] : ""),
        _ => 0,
    };
}
