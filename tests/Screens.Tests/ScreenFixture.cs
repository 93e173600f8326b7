using Varno.Screens.Title;

namespace Varno.Screens.Tests;

/// <summary>A new player who has just come home.</summary>
public abstract class ScreenFixture : ServedGame
{
    private static readonly string Fetched = Path.Combine(Path.GetTempPath(), $"varno-bundles-{Guid.NewGuid():N}");
    private static string _fetchedList = "";

    static ScreenFixture() => AppDomain.CurrentDomain.ProcessExit += (_, _) => { if (Directory.Exists(Fetched)) Directory.Delete(Fetched, recursive: true); };

    /// <param name="day">How many days after the usual Tuesday.</param>
    protected ScreenFixture(int day = 0)
    {
        WallClock.Set(WallClock.UtcNow.AddDays(day));
        TakeBundles();
        try { ComeHome(); }
        catch
        {
            // Nobody else does it, and others want the bundles.
            Dispose();
            throw;
        }
    }

    private void ComeHome()
    {
        Start();
        Until(() => UIManager.Instance.LastUI is TitleNewUI { IsLock: false } && !Net.LoggingIn);
        ((TitleNewUI)UIManager.Instance.LastUI!).OnClickLogin();
        Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
        ((CommonUI)UIManager.Instance.LastUI!).OnClickYes();        // what a new player lacks is fetched on the way
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && UIManager.Instance is { IsLoading: false, LastUI.IsLock: false }, 60);
    }

    private string Bundles => Path.Combine(Folder, "files", "bundles");

    /// <summary>Thousands of bundles are fetched once, and go from test to test.</summary>
    private void TakeBundles()
    {
        if (_fetchedList.Length == 0) return;
        Directory.CreateDirectory(Path.GetDirectoryName(Bundles)!);
        Directory.Move(Fetched, Bundles);
        Prefs.Set(AssetsBundleManager.PLAYERPREFS_AB_KEY, _fetchedList);
    }

    public override void Dispose()
    {
        _fetchedList = Directory.Exists(Bundles) ? Prefs.GetString(AssetsBundleManager.PLAYERPREFS_AB_KEY) : "";
        if (_fetchedList.Length > 0) Directory.Move(Bundles, Fetched);
        base.Dispose();
    }

    /// <summary>Opens a screen as its callers do, and waits until it answers.</summary>
    protected static T Open<T>(string name, Action<T> setup) where T : VarnoUIBase
    {
        T? opened = null;
        UI.Open(new ScreenId<T>(name), ui => setup(opened = ui));
        Until(() => opened is { IsLock: false });
        return opened!;
    }

    protected static T Shown<T>(string name) where T : VarnoUIBase
    {
        Until(() => UI.Find(new ScreenId<T>(name)) is { IsLock: false });
        return UI.Find(new ScreenId<T>(name))!;
    }

    /// <summary>Clears stages without their battles, with all stars.</summary>
    protected static void Clear(params ReadOnlySpan<int> stages)
    {
        foreach (int stage in stages) Clear(stage, stars: 7);
    }

    protected static void Clear(int stage, sbyte stars)
    {
        Ask<string>(done => Net.StageStartReq(stage, "", 0, done));
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = stage, Result = (sbyte)StageResult.Win, Star = stars }, done));
    }

    /// <summary>The player reaches a level, and is congratulated.</summary>
    protected void Reach(int level)
    {
        Action<int> notice = VarnoGameManager.Instance.NoticeLevel<int>(null);
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP - Me.Exp);
        notice(0);
        VarnoGameManager.Instance.DisplayLvPerform(null);
    }

    /// <summary>Waits until a screen has gone for good.</summary>
    protected static void Gone(VarnoUIBase screen) => Until(() => !EngineObject.Exists(screen));

    /// <summary>The part of a screen that the layout calls so.</summary>
    protected static T Part<T>(VarnoUIBase screen, string name, int index = 0) where T : class =>
        screen.SceneObject.GetAllBelow<Transform>(includeOff: true).Where(t => t.SceneObject.Name == name).ElementAt(index).SceneObject.Get<T>()!;
}
