namespace Varno.Content.Tests;

/// <summary>What a law finds: a line for each culprit.</summary>
internal static class Faults
{
    public static void None(IEnumerable<string> faults)
    {
        string all = string.Join('\n', faults);
        Assert.True(all.Length == 0, all);
    }
}
