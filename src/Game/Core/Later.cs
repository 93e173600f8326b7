using System.Runtime.CompilerServices;

namespace Varno.Game;

/// <summary>The body of an operation whose subsystem is still to come: says so once and answers the default.</summary>
public static class Later
{
    private static readonly HashSet<(string, string)> Told = [];

    static Later() => Statics.OnReset(Told.Clear);

    /// <summary>Stands for an operation without a result.</summary>
    public static void Call([CallerMemberName] string member = "", [CallerFilePath] string file = "") => Tell(member, file);

    /// <summary>Stands for an operation with a result.</summary>
    public static T Call<T>([CallerMemberName] string member = "", [CallerFilePath] string file = "")
    {
        Tell(member, file);
        return default!;
    }

    private static void Tell(string member, string file)
    {
        if (Told.Add((file, member))) Log.Info($"not built yet: {Path.GetFileNameWithoutExtension(file)}.{member}");
    }
}
