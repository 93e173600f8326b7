namespace Varno.Content.Tests;

/// <summary>Whom the laws find today, as their lines begin. These lists only get shorter: whoever stands on one and keeps the law fails the test, too.</summary>
internal static class Known
{
    public static readonly string[]
        SecondLivesOfWardens = ["8811 Tolv", "8841 Tolv, Long Queue"];

    public static void Only(List<string> faults, params string[] known)
    {
        IEnumerable<string> found = faults.Where(fault => !known.Any(name => fault.StartsWith(name, StringComparison.Ordinal)));
        IEnumerable<string> mended = known.Where(name => !faults.Exists(fault => fault.StartsWith(name, StringComparison.Ordinal))).Select(name => $"{name} keeps the law now: take it off the list");
        string all = string.Join('\n', found.Concat(mended));
        Assert.True(all.Length == 0, all);
    }
}
