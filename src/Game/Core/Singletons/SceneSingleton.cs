namespace Varno.Game;

/// <summary>A service that needs frame steps or scene objects: found in the scene or created on first use, and kept across scenes.</summary>
public abstract class SceneSingleton<T> : Component, IReflector where T : SceneSingleton<T>, new()
{
    private static T? _instance;

    static SceneSingleton() => Statics.OnReset(() => _instance = null);

    public static T Instance
    {
        get
        {
            if (_instance is { } instance && Exists(instance)) return instance;
            T made = Scenes.FindFirst<T>() ?? new SceneObject(typeof(T).Name).Add<T>();
            _instance = made;
            made.SceneObject.KeepAcrossScenes();
            return made;
        }
    }

    /// <summary>Whether the service is there already; asking does not create it.</summary>
    public static bool HasInstance => Exists(_instance);

    protected override void OnRemoved() => _instance = null;
}
