namespace Varno.Screens.Tests;

/// <summary>A logged-in player with the game's screens at hand.</summary>
public abstract class ScreenFixture : ServedPlayer
{
    protected ScreenFixture()
    {
        AssetBundles.LoadBuiltIn(Path.Combine(Environment.GetEnvironmentVariable("VARNO_ASSETS")!, "builtin.bundle"));
        AssetsBundleManager.Instance.Init();
        Until(() => AssetsBundleManager.Instance.IsLoadManifest);
        LocalizationManager.Instance.Setup();
    }

    /// <summary>Opens a screen as its callers do, and waits until it answers.</summary>
    protected static T Open<T>(string name, Action<T> setup) where T : VarnoUIBase
    {
        UIManager.Instance.LoadUI(name, setup);
        return Shown<T>(name);
    }

    protected static T Shown<T>(string name) where T : VarnoUIBase
    {
        Until(() => UIManager.Instance.GetUI<T>(name) is { IsLock: false });
        return UIManager.Instance.GetUI<T>(name)!;
    }

    /// <summary>Waits until a screen has gone for good.</summary>
    protected static void Gone(VarnoUIBase screen) => Until(() => !EngineObject.Exists(screen));

    /// <summary>The part of a screen that the layout calls so.</summary>
    protected static T Part<T>(VarnoUIBase screen, string name, int index = 0) where T : class =>
        screen.SceneObject.GetAllBelow<Transform>(includeOff: true).Where(t => t.SceneObject.Name == name).ElementAt(index).SceneObject.Get<T>()!;
}
