using System.Reflection;

namespace Varno.Shared;

/// <summary>The named numbers of the game's design. They come with the table files; one that a file lacks reads 0.</summary>
public static partial class VarnoConst
{
    /// <summary>Reflection would compile code of its own for each of the hundreds of values, at every start.</summary>
    private sealed record Constant(string Name, Func<int> Get, Action<int> Set);

    private static readonly Constant[] All =
    [
        .. typeof(VarnoConst).GetProperties(BindingFlags.Public | BindingFlags.Static).Where(p => p.PropertyType == typeof(int))
            .Select(p => new Constant(p.Name, p.GetMethod!.CreateDelegate<Func<int>>(), p.SetMethod!.CreateDelegate<Action<int>>())),
    ];
    private static readonly Dictionary<string, Constant> ByName = All.ToDictionary(one => one.Name);

    /// <summary>The names of all constants.</summary>
    public static IEnumerable<string> Names => All.Select(one => one.Name);

    /// <summary>A constant by its name, where the name is put together from what it belongs to.</summary>
    public static int Of(string name) => ByName[name].Get();

    /// <summary>Where <see cref="ConstInit"/> takes them from.</summary>
    public static TemDataReader? Reader { get; set; }

    /// <summary>Takes every constant over from the reader.</summary>
    public static void ConstInit()
    {
        TemDataReader reader = Reader ?? throw new InvalidOperationException("the constants have no reader");
        foreach (Constant one in All) one.Set(reader[one.Name]);
    }

    /// <summary>Back to 0, as before the first load.</summary>
    public static void Clear()
    {
        Reader = null;
        foreach (Constant one in All) one.Set(0);
    }
}
