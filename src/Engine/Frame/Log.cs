namespace Varno.Engine;

/// <summary>The engine's log: one line a message on standard error, or wherever a test sends it.</summary>
public static class Log
{
    /// <summary>Receives every line; tests replace it.</summary>
    [OutlivesReset("whoever replaces it puts it back")]
    public static Action<string> Sink { get; set; } = Console.Error.WriteLine;

    /// <summary>Something worth knowing that needs no action.</summary>
    public static void Info(string message) => Sink(message);

    /// <summary>Something from outside that was wrong and was dealt with.</summary>
    public static void Warn(string message) => Sink("warning: " + message);

    /// <summary>A bug, or a failure that the player will notice.</summary>
    public static void Error(string message) => Sink("error: " + message);

    /// <summary>A failure inside a callback, with its stack.</summary>
    public static void Error(string where, Exception exception) => Sink($"error: {where}: {exception}");
}
