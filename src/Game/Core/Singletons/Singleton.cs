namespace Varno.Game;

/// <summary>A service that is created on first use and never reset.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static readonly Lock CriticalSession = new();
    private static T? _instance;

    static Singleton() => Statics.OnReset(() => _instance = null);

    public static T Instance => _instance ?? Make();

    private static T Make()
    {
        lock (CriticalSession) return _instance ??= new T();
    }
}
