namespace Varno.Desktop;

/// <summary>The program: window, settings, registries and the local server.</summary>
internal static class Program
{
    private static int Main(string[] args) => 0;
}
