namespace Varno.Game;

/// <summary>Marks the services that the start-up creates as managers.</summary>
public interface IManager;

/// <summary>Marks the services that the start-up creates as scene components.</summary>
public interface IReflector;

/// <summary>A service that is started and reset together with all others of its kind.</summary>
public abstract class ManagerBase : IManager, IDisposable
{
    /// <summary>Builds the manager's state; runs again at every start-up.</summary>
    public abstract void Initialize();

    public abstract void Dispose();

    /// <summary>Clears what belongs to one account.</summary>
    public virtual void Reset() { }
}

/// <summary>Knows all managers in the order of their first use, and starts and resets them in it.</summary>
public static class SingletonManager
{
    private static readonly Dictionary<Type, ManagerBase> Registered = [];
    private static readonly List<ManagerBase> Order = [];

    static SingletonManager() => Statics.OnReset(() => { Registered.Clear(); Order.Clear(); });

    public static ManagerBase? FindManagerInstance<T>() => Registered.GetValueOrDefault(typeof(T));

    /// <summary>The first manager of a class stays; later ones are ignored.</summary>
    public static void RegisterManager(ManagerBase manager)
    {
        if (Registered.TryAdd(manager.GetType(), manager)) Order.Add(manager);
    }

    // Walked by index: a manager that is first used by another's start-up joins the walk.
    public static void Startup()
    {
        for (int i = 0; i < Order.Count; i++) Order[i].Initialize();
    }

    /// <summary>Resets all managers, except one if it is named.</summary>
    public static void Reset(ManagerBase? but = null)
    {
        for (int i = 0; i < Order.Count; i++)
            if (Order[i] != but) Order[i].Reset();
    }
}
