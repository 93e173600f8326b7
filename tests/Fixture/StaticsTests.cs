using System.Reflection;

namespace Varno.Tests;

/// <summary>Guards the promise that one reset gives a fresh game.</summary>
public class StaticsTests
{
    /// <summary>The tests of an area look after the assemblies that carry its name.</summary>
    public static TheoryData<string> Assemblies()
    {
        string area = typeof(StaticsTests).Assembly.GetName().Name!.Replace(".Tests", "");
        return [.. Directory.EnumerateFiles(AppContext.BaseDirectory, area + "*.dll").Select(f => Path.GetFileNameWithoutExtension(f)).Where(n => !n.EndsWith(".Tests", StringComparison.Ordinal))];
    }

    [Theory]
    [MemberData(nameof(Assemblies))]
    public void A_reset_clears_every_static_field_that_changes(string assembly)
    {
        IReadOnlyList<string> missed = StaticState.Missed(Assembly.Load(assembly));
        Assert.True(missed.Count == 0, "Clear these in Statics.OnReset, or mark them with [OutlivesReset]:\n" + string.Join('\n', missed));
    }
}
