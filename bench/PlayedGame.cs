using System.Diagnostics;
using Varno.LocalServer;
using Varno.Screens.LoginBonus;
using Varno.Screens.Title;

namespace Varno.Bench;

/// <summary>The game with its servers, played from its first scene, without a window unless one is asked for. It needs the built assets; run it from the project's folder.</summary>
internal sealed class PlayedGame : IDisposable
{
    private const string Assets = ".build/assets";
    private const int LongestWay = 60 * 120;
    /// <summary>Frames follow each other at once, while servers take their time.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    private readonly Task<Servers> _servers;

    /// <summary>Starts as the program does; an empty profile means a new player.</summary>
    public PlayedGame(string profile = "", bool window = false)
    {
        Statics.Reset();
        EngineHost.Start(new EngineOptions { Assets = Assets, Profile = profile, Window = window, FrameTime = window ? 1 / 60f : 0 });
        string state = Path.Combine(AppFiles.ProfileDir, "server");
        _servers = Task.Run(() => Servers.Start(Path.Combine(Assets, "content"), state));
        (ServerConfig.Opening, ServerConfig.IsContentHere) = (AtHome(), true);
        System.Reflection.Assembly.Load("Varno.Screens");           // scenes and layouts name its classes
        AssetBundles.LoadBuiltIn(Path.Combine(Assets, "builtin.bundle"));
    }

    private async Task<string> AtHome()
    {
        Servers servers = await _servers;
        servers.StartsAtHome = true;
        return servers.Address;
    }

    /// <summary>Goes home, past the presents of the day.</summary>
    public static void GoHome()
    {
        Scenes.Load("splash");
        // The title waits for a new player.
        Until(() => UIManager.HasInstance && UIManager.Instance is { IsLoading: false, LastUI: TitleNewUI { IsLock: false } });
        for (int i = 0; i < 60; i++) Frame();
        ((TitleNewUI)UIManager.Instance.LastUI!).OnClickLogin();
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
        long since = Stopwatch.GetTimestamp();
        for (int i = 0; !reached(); i++)
        {
            if (i > LongestWay && Stopwatch.GetElapsedTime(since) > Patience) throw new InvalidOperationException($"the game doesn't get further than {(UIManager.HasInstance ? UIManager.Instance.LastUI?.SceneObject.Name : null) ?? "no screen"} in {VarnoSceneManager.Instance.NowScene}");
            Frame();
        }
    }

    /// <summary>Hears how many milliseconds each frame takes by itself: without painting, and without the answers that it waits for.</summary>
    public static Action<double>? Measured { get; set; }

    public static void Frame()
    {
        TimeSpan waited = OpenWork.Waited;
        long from = Stopwatch.GetTimestamp();
        ListPage.Frame();
        Measured?.Invoke((Stopwatch.GetElapsedTime(from) - (OpenWork.Waited - waited)).TotalMilliseconds);
    }

    public void Dispose() => _servers.GetAwaiter().GetResult().DisposeAsync().AsTask().GetAwaiter().GetResult();
}
