namespace Varno.Engine;

/// <summary>Numbers that stand for names of states, parameters and shader values; the names can be asked back.</summary>
[OutlivesReset("assets are the same for every game")]
public static class NameHash
{
    private static readonly Dictionary<int, string> Names = [];

    /// <summary>The same number for the same name on every machine; 0 stands for no name.</summary>
    public static int Of(string name)
    {
        if (name.Length == 0) return 0;
        int value = Number(name);
        lock (Names)
            if (!Names.TryAdd(value, name) && Names[value] != name) throw new InvalidOperationException($"\"{name}\" and \"{Names[value]}\" have the same hash; rename one");
        return value;
    }

    /// <summary>The same number without remembering the name.</summary>
    internal static int Number(ReadOnlySpan<char> name)
    {
        uint hash = 2166136261;
        foreach (char c in name) hash = (hash ^ c) * 16777619;
        return hash == 0 ? 1 : (int)hash;
    }

    /// <summary>The name behind a number that was hashed in this process.</summary>
    public static string? NameOf(int hash)
    {
        lock (Names) return Names.GetValueOrDefault(hash);
    }
}
