namespace Varno.Game;

/// <summary>The event bus for raisers that pass their arguments as one array of objects.</summary>
public partial class EventManager : SceneSingleton<EventManager>
{
    private readonly Dictionary<ID, List<CallbackObjs?>> _events = [];

    public void AttachEvent(ID p_eventId, CallbackObjs p_cb)
    {
        if (!_events.TryGetValue(p_eventId, out var handlers)) _events[p_eventId] = handlers = [];
        handlers.Add(p_cb);
    }

    public void DetachEvent(ID p_eventId, CallbackObjs p_cb)
    {
        if (_events.TryGetValue(p_eventId, out var handlers)) handlers.Remove(p_cb);
    }

    /// <summary>Calls the handlers that are attached at this moment.</summary>
    public void NotifyEvent(ID p_eventId, params object?[] p_param)
    {
        if (!_events.TryGetValue(p_eventId, out var handlers)) return;
        foreach (CallbackObjs? handler in handlers.ToArray()) handler.CheckTargetToInvoke(p_param);
    }

    public void DetachAllEvent() => _events.Clear();

    protected override void OnDisabled() => DetachAllEvent();

    protected override void OnRemoved()
    {
        DetachAllEvent();
        base.OnRemoved();
    }
}
