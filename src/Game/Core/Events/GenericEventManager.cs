using System.Runtime.CompilerServices;

namespace Varno.Game;

/// <summary>The event bus of the game: for each event the handlers of one argument list, called in the order they came. A handler that fails is logged and stops no other.</summary>
public class GenericEventManager : Singleton<GenericEventManager>
{
    // One array an event, replaced when it changes: a running notification goes on with the one it began with.
    private readonly Delegate[]?[] _handlers = new Delegate[]?[Enum.GetValues<EventManager.ID>().Length];

    public void AttachEvent(EventManager.ID p_eventId, Action? p_cb) => Attach(p_eventId, p_cb);
    public void AttachEvent<T>(EventManager.ID p_eventId, Action<T>? p_cb) => Attach(p_eventId, p_cb);
    public void AttachEvent<T1, T2>(EventManager.ID p_eventId, Action<T1, T2>? p_cb) => Attach(p_eventId, p_cb);
    public void AttachEvent<T1, T2, T3>(EventManager.ID p_eventId, Action<T1, T2, T3>? p_cb) => Attach(p_eventId, p_cb);
    public void AttachEvent<T1, T2, T3, T4>(EventManager.ID p_eventId, Action<T1, T2, T3, T4>? p_cb) => Attach(p_eventId, p_cb);

    public void DetachEvent(EventManager.ID p_eventId, Action? p_cb) => Detach(p_eventId, p_cb);
    public void DetachEvent<T>(EventManager.ID p_eventId, Action<T>? p_cb) => Detach(p_eventId, p_cb);
    public void DetachEvent<T1, T2>(EventManager.ID p_eventId, Action<T1, T2>? p_cb) => Detach(p_eventId, p_cb);
    public void DetachEvent<T1, T2, T3>(EventManager.ID p_eventId, Action<T1, T2, T3>? p_cb) => Detach(p_eventId, p_cb);
    public void DetachEvent<T1, T2, T3, T4>(EventManager.ID p_eventId, Action<T1, T2, T3, T4>? p_cb) => Detach(p_eventId, p_cb);

    public void NotifyEvent(EventManager.ID p_eventId)
    {
        Delegate[]? all = _handlers[(int)p_eventId];
        for (int i = 0; i < all?.Length; i++)
            try { for (; i < all.Length; i++) As<Action>(all[i])(); }
            catch (Exception e) { Report(p_eventId, e); }
    }

    public void NotifyEvent<T>(EventManager.ID p_eventId, T p_param)
    {
        Delegate[]? all = _handlers[(int)p_eventId];
        for (int i = 0; i < all?.Length; i++)
            try { for (; i < all.Length; i++) As<Action<T>>(all[i])(p_param); }
            catch (Exception e) { Report(p_eventId, e); }
    }

    public void NotifyEvent<T1, T2>(EventManager.ID p_eventId, T1 p_param1, T2 p_param2)
    {
        Delegate[]? all = _handlers[(int)p_eventId];
        for (int i = 0; i < all?.Length; i++)
            try { for (; i < all.Length; i++) As<Action<T1, T2>>(all[i])(p_param1, p_param2); }
            catch (Exception e) { Report(p_eventId, e); }
    }

    public void NotifyEvent<T1, T2, T3>(EventManager.ID p_eventId, T1 p_param1, T2 p_param2, T3 p_param3)
    {
        Delegate[]? all = _handlers[(int)p_eventId];
        for (int i = 0; i < all?.Length; i++)
            try { for (; i < all.Length; i++) As<Action<T1, T2, T3>>(all[i])(p_param1, p_param2, p_param3); }
            catch (Exception e) { Report(p_eventId, e); }
    }

    public void NotifyEvent<T1, T2, T3, T4>(EventManager.ID p_eventId, T1 p_param1, T2 p_param2, T3 p_param3, T4 p_param4)
    {
        Delegate[]? all = _handlers[(int)p_eventId];
        for (int i = 0; i < all?.Length; i++)
            try { for (; i < all.Length; i++) As<Action<T1, T2, T3, T4>>(all[i])(p_param1, p_param2, p_param3, p_param4); }
            catch (Exception e) { Report(p_eventId, e); }
    }

    /// <summary>The exact class is tested first: it saves the slow test for handlers that take a base class.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static TAction As<TAction>(Delegate handler) where TAction : Delegate =>
        handler.GetType() == typeof(TAction) ? Unsafe.As<TAction>(handler) : (TAction)handler;

    internal void Attach(EventManager.ID id, Delegate? handler)
    {
        if (handler is null) return;
        Delegate[] before = _handlers[(int)id] ?? [];
        if (before.Length > 0 && before[0].GetType() != handler.GetType())
            throw new InvalidCastException($"{id}: a handler of {handler.GetType().Name} among handlers of {before[0].GetType().Name}");
        _handlers[(int)id] = [.. before, .. handler.GetInvocationList()];
    }

    /// <summary>Takes out the last run of handlers that equals this one.</summary>
    internal void Detach(EventManager.ID id, Delegate? handler)
    {
        if (handler is null || _handlers[(int)id] is not { } before) return;
        Delegate[] gone = handler.GetInvocationList();
        int at = before.AsSpan().LastIndexOf(gone);
        if (at >= 0) _handlers[(int)id] = [.. before[..at], .. before[(at + gone.Length)..]];
    }

    private static void Report(EventManager.ID id, Exception e) => Log.Error($"a handler of {id}", e);
}
