namespace Varno.Game;

/// <summary>Lets a component hear of an event for as long as it works. Call it in OnEnabled; it ends by itself.</summary>
public static class Hearing
{
    public static void Hear(this Component who, EventManager.ID what, Action told) => Begin(who, what, told);
    public static void Hear<T>(this Component who, EventManager.ID what, Action<T> told) => Begin(who, what, told);
    public static void Hear<T1, T2>(this Component who, EventManager.ID what, Action<T1, T2> told) => Begin(who, what, told);
    public static void Hear<T1, T2, T3>(this Component who, EventManager.ID what, Action<T1, T2, T3> told) => Begin(who, what, told);

    private static void Begin(Component who, EventManager.ID what, Delegate told)
    {
        GenericEventManager events = GenericEventManager.Instance;
        events.Attach(what, told);
        who.UntilOff(() => events.Detach(what, told));
    }
}
