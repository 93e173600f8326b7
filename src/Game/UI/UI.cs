namespace Varno.Game;

/// <summary>Opens screens and finds open ones, by their ids.</summary>
public static class UI
{
    /// <summary>Opens a screen that knows what to show.</summary>
    /// <param name="screen">If it isn't built yet, the player is told so, and it counts as closed at once.</param>
    /// <param name="closed">Runs when the screen begins to close, but not when all screens are thrown away.</param>
    public static void Open(ScreenId screen, Callback? closed = null) => UIManager.Instance.Open(screen, opened => opened.Setup(), closed);

    /// <summary>Opens a screen and tells it what to show. While another screen loads, it waits its turn.</summary>
    /// <inheritdoc cref="Open(ScreenId, Callback)"/>
    public static void Open<T>(ScreenId<T> screen, Action<T> setup, Callback? closed = null) where T : class =>
        UIManager.Instance.Open(screen, opened => setup(As(screen, opened)), closed);

    /// <summary>Opens a screen that comes with the program without waiting for anything: it stands when the call returns.</summary>
    public static T OpenNow<T>(ScreenId<T> screen, Action<T>? setup = null) where T : VarnoUIBase => UIManager.Instance.OpenNow(screen, setup);

    /// <summary>The open screen; null when it isn't open.</summary>
    public static VarnoUIBase? Find(ScreenId screen) => UIManager.Instance.Find(screen);

    /// <summary>The open screen; null when it isn't open.</summary>
    public static T? Find<T>(ScreenId<T> screen) where T : class => UIManager.Instance.Find(screen) is { } open ? As(screen, open) : null;

    /// <summary>Hands the screen over if it is open, or else opens it.</summary>
    public static void FindOrOpen<T>(ScreenId<T> screen, Action<T> found) where T : class =>
        UIManager.Instance.FindOrOpen(screen, opened => found(As(screen, opened)));

    public static bool IsOpen(ScreenName screen) => UIManager.Instance.Find(screen) is not null;

    /// <summary>Whether the player has come to a screen through another one, which lies below it.</summary>
    public static bool IsBelow(VarnoUIBase above, ScreenName screen) => UIManager.Instance.IsBelow(above, screen);

    /// <summary>Whether the screen is built. Ask before something that should show only then; opening asks by itself.</summary>
    public static bool Has(ScreenName screen) => UIManager.HasScreen(screen.Layout);

    /// <summary>Fetches a screen's bundle, so that it opens at once later.</summary>
    public static void Preload(ScreenName screen, Callback? fetched) => AssetsBundleManager.Instance.LoadAssets([UIManager.BundleOf(screen.Layout)], fetched);

    private static T As<T>(ScreenId<T> screen, VarnoUIBase opened) where T : class =>
        opened as T ?? throw new InvalidCastException($"{screen.Layout} is a {opened.GetType().Name} and no {typeof(T).Name}");
}
