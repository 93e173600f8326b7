namespace Varno.Game;

/// <summary>A manager that is created, initialised and registered on first use.</summary>
public abstract class ManagedSingleton<T> : ManagerBase where T : ManagedSingleton<T>, new()
{
    private static readonly Lock CriticalSession = new();
    private static T? _instance;

    static ManagedSingleton() => Statics.OnReset(() => _instance = null);

    public static T Instance => _instance ?? Make();

    // Apart, so that the usual case costs no call.
    private static T Make()
    {
        if (SingletonManager.FindManagerInstance<T>() is T registered) return _instance = registered;
        lock (CriticalSession)
        {
            if (_instance is { } made) return made;
            // Published first: whatever Initialize calls may ask for the instance again.
            T created = _instance = new T();
            created.Initialize();
            SingletonManager.RegisterManager(created);
            return created;
        }
    }
}
