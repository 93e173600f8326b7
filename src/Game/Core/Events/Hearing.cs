namespace Varno.Game;

/// <summary>Lets a component hear of an event; it ends by itself.</summary>
public static class Hearing
{
    /// <summary>For as long as it works. Called in OnEnabled.</summary>
    public static void Hear(this Component who, EventManager.ID what, Action told) => Begin(who.UntilOff, what, told);
    public static void Hear<T>(this Component who, EventManager.ID what, Action<T> told) => Begin(who.UntilOff, what, told);
    public static void Hear<T1, T2>(this Component who, EventManager.ID what, Action<T1, T2> told) => Begin(who.UntilOff, what, told);
    public static void Hear<T1, T2, T3>(this Component who, EventManager.ID what, Action<T1, T2, T3> told) => Begin(who.UntilOff, what, told);

    /// <summary>For as long as it exists, also while it is off. Called once, in OnCreated or OnStarted.</summary>
    public static void HearAlways(this Component who, EventManager.ID what, Action told) => Begin(who.UntilRemoved, what, told);
    public static void HearAlways<T>(this Component who, EventManager.ID what, Action<T> told) => Begin(who.UntilRemoved, what, told);
    public static void HearAlways<T1, T2>(this Component who, EventManager.ID what, Action<T1, T2> told) => Begin(who.UntilRemoved, what, told);
    public static void HearAlways<T1, T2, T3>(this Component who, EventManager.ID what, Action<T1, T2, T3> told) => Begin(who.UntilRemoved, what, told);

    private static void Begin(Action<Action> until, EventManager.ID what, Delegate told)
    {
        GenericEventManager events = GenericEventManager.Instance;
        events.Attach(what, told);
        until(() => events.Detach(what, told));
    }
}
