namespace Varno.Game;

/// <summary>Lets a component hear of an event. It ends by itself: whoever is removed hears nothing more, not even in the same frame.</summary>
public static class Hearing
{
    /// <summary>For as long as it works. Called in OnEnabled.</summary>
    public static void Hear(this Component who, EventManager.ID what, Action told) => Begin(who.UntilOff, what, Living(who, told));
    public static void Hear<T>(this Component who, EventManager.ID what, Action<T> told) => Begin(who.UntilOff, what, Living(who, told));
    public static void Hear<T1, T2>(this Component who, EventManager.ID what, Action<T1, T2> told) => Begin(who.UntilOff, what, Living(who, told));
    public static void Hear<T1, T2, T3>(this Component who, EventManager.ID what, Action<T1, T2, T3> told) => Begin(who.UntilOff, what, Living(who, told));

    /// <summary>For as long as it exists, also while it is off. Called once, in OnCreated or OnStarted.</summary>
    public static void HearAlways(this Component who, EventManager.ID what, Action told) => Begin(who.UntilRemoved, what, Living(who, told));
    public static void HearAlways<T>(this Component who, EventManager.ID what, Action<T> told) => Begin(who.UntilRemoved, what, Living(who, told));
    public static void HearAlways<T1, T2>(this Component who, EventManager.ID what, Action<T1, T2> told) => Begin(who.UntilRemoved, what, Living(who, told));
    public static void HearAlways<T1, T2, T3>(this Component who, EventManager.ID what, Action<T1, T2, T3> told) => Begin(who.UntilRemoved, what, Living(who, told));

    /// <summary>The same for what a socket server tells, by the type of its message.</summary>
    public static void Hear(this Component who, Enum message, Action<object?> told) => Begin(who.UntilOff, message, Living(who, told));
    public static void HearAlways(this Component who, Enum message, Action<object?> told) => Begin(who.UntilRemoved, message, Living(who, told));

    /// <summary>The same for what a part of the game tells.</summary>
    public static void Hear(this Component who, News<Action> news, Action told) => Begin(who.UntilOff, news, Living(who, told));
    public static void Hear<T>(this Component who, News<Action<T>> news, Action<T> told) => Begin(who.UntilOff, news, Living(who, told));
    public static void Hear<T1, T2>(this Component who, News<Action<T1, T2>> news, Action<T1, T2> told) => Begin(who.UntilOff, news, Living(who, told));
    public static void HearAlways(this Component who, News<Action> news, Action told) => Begin(who.UntilRemoved, news, Living(who, told));
    public static void HearAlways<T>(this Component who, News<Action<T>> news, Action<T> told) => Begin(who.UntilRemoved, news, Living(who, told));
    public static void HearAlways<T1, T2>(this Component who, News<Action<T1, T2>> news, Action<T1, T2> told) => Begin(who.UntilRemoved, news, Living(who, told));
    public static void HearAlways<T1, T2, T3, T4, T5>(this Component who, News<Action<T1, T2, T3, T4, T5>> news, Action<T1, T2, T3, T4, T5> told) => Begin(who.UntilRemoved, news, Living(who, told));

    private static void Begin<T>(Action<Action> until, News<T> news, T told) where T : Delegate
    {
        news.Add(told);
        until(() => news.Remove(told));
    }

    private static void Begin(Action<Action> until, Enum message, Action<object?> told)
    {
        SignalDispatcher messages = SignalDispatcher.Instance;
        messages.AddHandler(message, told);
        until(() => messages.RemoveHandler(message, told));
    }

    private static void Begin(Action<Action> until, EventManager.ID what, Delegate told)
    {
        GenericEventManager events = GenericEventManager.Instance;
        events.Attach(what, told);
        until(() => events.Detach(what, told));
    }

    private static Action Living(Component who, Action told) => () => { if (EngineObject.Exists(who)) told(); };
    private static Action<T> Living<T>(Component who, Action<T> told) => one => { if (EngineObject.Exists(who)) told(one); };
    private static Action<T1, T2> Living<T1, T2>(Component who, Action<T1, T2> told) => (one, two) => { if (EngineObject.Exists(who)) told(one, two); };
    private static Action<T1, T2, T3> Living<T1, T2, T3>(Component who, Action<T1, T2, T3> told) => (one, two, three) => { if (EngineObject.Exists(who)) told(one, two, three); };
    private static Action<T1, T2, T3, T4, T5> Living<T1, T2, T3, T4, T5>(Component who, Action<T1, T2, T3, T4, T5> told) => (one, two, three, four, five) => { if (EngineObject.Exists(who)) told(one, two, three, four, five); };
}
