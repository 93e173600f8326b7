namespace Varno.Engine;

/// <summary>Clears every static instance at once, so that one process can play a fresh game after another.</summary>
public static class Statics
{
    [OutlivesReset("it is the reset")]
    private static readonly List<Action> Clearings = [];

    /// <summary>Registers what <see cref="Reset"/> runs; call it from the static constructor of the class that holds the state.</summary>
    public static void OnReset(Action clear)
    {
        lock (Clearings) Clearings.Add(clear);
    }

    /// <summary>Runs every registered clearing, the newest first, because later classes stand on earlier ones.</summary>
    public static void Reset()
    {
        Action[] all;
        lock (Clearings) all = [.. Clearings];
        for (int i = all.Length - 1; i >= 0; i--) all[i]();
    }
}

/// <summary>Marks static state that a reset may leave alone, and says why: facts that never change once found, or things of the whole process.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class)]
public sealed class OutlivesResetAttribute(string why) : Attribute
{
    /// <summary>The reason.</summary>
    public string Why { get; } = why;
}
