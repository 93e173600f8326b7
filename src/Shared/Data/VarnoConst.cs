using System.Reflection;

namespace Varno.Shared;

/// <summary>The named numbers of the game's design. They come with the table files; one that a file lacks reads 0.</summary>
public static partial class VarnoConst
{
    private static readonly PropertyInfo[] All = [.. typeof(VarnoConst).GetProperties(BindingFlags.Public | BindingFlags.Static).Where(p => p.PropertyType == typeof(int))];
    private static readonly Dictionary<string, PropertyInfo> ByName = All.ToDictionary(p => p.Name);

    /// <summary>The names of all constants.</summary>
    public static IEnumerable<string> Names => All.Select(p => p.Name);

    /// <summary>A constant by its name, where the name is put together from what it belongs to.</summary>
    public static int Of(string name) => (int)ByName[name].GetValue(null)!;

    /// <summary>Where <see cref="ConstInit"/> takes them from.</summary>
    public static TemDataReader? Reader { get; set; }

    /// <summary>Takes every constant over from the reader.</summary>
    public static void ConstInit()
    {
        TemDataReader reader = Reader ?? throw new InvalidOperationException("the constants have no reader");
        foreach (PropertyInfo p in All) p.SetValue(null, reader[p.Name]);
    }

    /// <summary>Back to 0, as before the first load.</summary>
    public static void Clear()
    {
        Reader = null;
        foreach (PropertyInfo p in All) p.SetValue(null, 0);
    }
}
