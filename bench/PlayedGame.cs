using Varno.LocalServer;
using Varno.Screens.LoginBonus;

namespace Varno.Bench;

/// <summary>The game with its servers, played from its first scene, without a window unless one is asked for. It needs the built assets; run it from the project's folder.</summary>
internal sealed class PlayedGame : IDisposable
{
    private const string Assets = ".build/assets";
    private const int LongestWay = 60 * 120;

    private readonly Servers _servers;

    /// <summary>Starts as the program does; an empty profile means a new player.</summary>
    public PlayedGame(string profile = "", bool window = false)
    {
        Statics.Reset();
        EngineHost.Start(new EngineOptions { Assets = Assets, Profile = profile, Window = window, FrameTime = window ? 1 / 60f : 0 });
        System.Reflection.Assembly.Load("Varno.Screens");           // scenes and layouts name its classes
        AssetBundles.LoadBuiltIn(Path.Combine(Assets, "builtin.bundle"));
        _servers = Servers.Start(Path.Combine(Assets, "content"), Path.Combine(AppFiles.ProfileDir, "server")).GetAwaiter().GetResult();
        _servers.StartsAtHome = true;
        ServerConfig.ContentAddress = _servers.Address;
    }

    /// <summary>Goes home, past the presents of the day.</summary>
    public static void GoHome()
    {
        Scenes.Load("splash");
        // A new player is asked whether the rest of the game may be fetched.
        Until(() => UIManager.HasInstance && UIManager.Instance.LastUI is CommonUI { IsLock: false });
        ((CommonUI)UIManager.Instance.LastUI!).OnClickYes();
        Until(() => UI.Find(LoginBonusLoopUI.Id) is not null);
        Until(() =>
        {
            UI.Find(LoginBonusLoopUI.Id)?.OnClickCloseBtn();
            return !UI.IsOpen(LoginBonusLoopUI.Id);
        });
        for (int i = 0; i < 300; i++) ListPage.Frame();
    }

    public static void Until(Func<bool> reached)
    {
        for (int i = 0; !reached(); i++)
        {
            if (i > LongestWay) throw new InvalidOperationException("the game doesn't get there");
            ListPage.Frame();
        }
    }

    public void Dispose() => _servers.DisposeAsync().AsTask().GetAwaiter().GetResult();
}
