namespace Varno.Content.Tests;

/// <summary>A law is for everybody, or only for those whom a variable such as VARNO_FOE names.</summary>
internal static class Asked
{
    /// <summary>Foes may be written as stages call them: "wheel_gunner".</summary>
    public static bool Names(string variable, string somebody) =>
        (Environment.GetEnvironmentVariable(variable) ?? "").Replace('_', ' ').Split(',').Any(name => somebody.Contains(name, StringComparison.OrdinalIgnoreCase));

    public static T[] Of<T>(string variable, IEnumerable<T> all, Func<T, string> name)
    {
        T[] asked = [.. all.Where(one => Names(variable, name(one)))];
        Assert.True(asked.Length > 0, $"{variable} names nobody");
        return asked;
    }
}
