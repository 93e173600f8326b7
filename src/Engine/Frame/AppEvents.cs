namespace Varno.Engine;

/// <summary>Tells all components when the application is paused, loses the focus or ends.</summary>
public static class AppEvents
{
    private static readonly Queue<(Hooks Kind, bool Flag)> Waiting = [];

    private static bool _focused = true;

    static AppEvents() => Statics.OnReset(() =>
    {
        Waiting.Clear();
        _focused = HasFocus = true;
    });

    /// <summary>Whether the player's keys come here, and not to another window.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>The application goes to the background, or comes back, with the next frame.</summary>
    public static void Pause(bool paused) => Waiting.Enqueue((Hooks.AppPaused, paused));

    /// <summary>The window gains or loses the focus with the next frame.</summary>
    public static void Focus(bool focused) => Waiting.Enqueue((Hooks.AppFocus, focused));

    internal static void WatchFocus(bool focused)
    {
        if (focused == _focused) return;
        _focused = focused;
        Focus(focused);
    }

    /// <summary>The application ends: whoever is told says goodbye at once.</summary>
    public static void Quit() => Tell(Hooks.AppQuit, true);

    internal static void Step()
    {
        while (Waiting.TryDequeue(out var e))
        {
            if (e.Kind == Hooks.AppFocus) HasFocus = e.Flag;
            Tell(e.Kind, e.Flag);
        }
    }

    private static void Tell(Hooks kind, bool flag)
    {
        foreach (Component c in Scenes.FindAll<Component>())
        {
            if (c.IsRemoved) continue;
            if (kind == Hooks.AppPaused) c.TellPaused(flag);
            else if (kind == Hooks.AppFocus) c.TellFocus(flag);
            else c.TellQuit();
        }
    }
}
