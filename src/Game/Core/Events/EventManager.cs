namespace Varno.Game;

/// <summary>The event bus for raisers that pass their arguments as one array of objects.</summary>
public partial class EventManager : SceneSingleton<EventManager>
{
    private readonly Dictionary<ID, List<CallbackObjs?>> _events = [];

    public void DetachAllEvent() => _events.Clear();

    protected override void OnDisabled() => DetachAllEvent();

    protected override void OnRemoved()
    {
        DetachAllEvent();
        base.OnRemoved();
    }
}
