using Varno.Game.Controls;
using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>The one place where scenes change: it covers the screen, clears what belonged to the old scene, and loads the new one.</summary>
public sealed partial class VarnoSceneManager : SceneSingleton<VarnoSceneManager>
{
    public const string SCENE_NAME_BOOTUP = "bootup", SCENE_NAME_SWITCH = "switch", SCENE_NAME_TITLE = "title", SCENE_NAME_HOMETOP = "hometop",
        SCENE_NAME_STAGE_TEST = "StageTest", SCENE_NAME_WORLD_VIEW = "WorldView", SCENE_NAME_GUILD_MAIN = "GuildMain";

    public enum LoadingType { DEFAULT, BLACK, WHITE, STAGE, PVP, FULL, TIP, PATCH, TITLE }

    private const float Cover = 0.5f;

    private readonly List<string> _additiveSceneList = [];
    /// <summary>Counts the changes: one that was given up must not go on with a late answer.</summary>
    private int _change;

    public string NowScene { get; private set; } = "";
    public bool IsLoading { get; private set; }
    public bool IsBattleScene => NowScene == SCENE_NAME_STAGE_TEST;
    /// <summary>Bundles that the next change loads together with the scene.</summary>
    public List<string> ListExtraLoadingAssets { get; } = [];

    /// <summary>Closes all screens on the way.</summary>
    public void GoToTitle() => UIManager.Instance.CloseAllUI(() => ChangeScene(SCENE_NAME_SWITCH, LoadingType.DEFAULT));

    /// <summary>One change at a time. Only the way to the title may break another one off: its server may have gone.</summary>
    public void ChangeScene(string scene, LoadingType type, Callback? changeSceneCallback = null, bool clearSE = false)
    {
        bool breaksOff = IsLoading && scene == SCENE_NAME_SWITCH;
        if (!breaksOff && (IsLoading || scene == NowScene)) return;
        if (breaksOff)
        {
            StopAllRoutines();
            ListExtraLoadingAssets.Clear();
        }
        IsLoading = true;
        int change = ++_change;
        ForgetCameras();
        // The title has the tune that is heard since the start.
        if (scene != SCENE_NAME_TITLE) AudioManager.Instance.StopBGM();
        if (clearSE) AudioManager.Instance.StopSE();
        else AudioManager.Instance.StopPageLoops();
        VarnoTimerManager.ReturnAll();
        IBattle.Current.OnChangeScene();
        bool closeAll = NowScene is SCENE_NAME_STAGE_TEST or SCENE_NAME_TITLE || scene is SCENE_NAME_SWITCH or SCENE_NAME_STAGE_TEST;
        if (NowScene == SCENE_NAME_STAGE_TEST)
        {
            StageRun.Current.IsHost = true;
            VarnoBattleServerManager.Instance.LeaveForGood();
        }
        if (scene == SCENE_NAME_SWITCH)
        {
            VarnoBattleServerManager.Instance.BattleServerLogout();
            VarnoMatchManager.Instance.MatchServerLogout();
            VarnoCommunityManager.Instance.CommunityServerLogout();
        }
        _additiveSceneList.Clear();
        _additiveSceneList.Add(NowScene = scene);
        // One picture stands from the old scene to the title.
        if (scene == SCENE_NAME_TITLE && UIManager.Instance.IsLoading) Go();
        else UIManager.Instance.OpenLoadingUI(() =>
        {
            // A battle begins only once the server has told the time; a failed question doesn't hold it up for ever.
            if (scene == SCENE_NAME_STAGE_TEST) Net.Send(new RetrieveResetTimeReq(), completed: _ => Go());
            else Go();
        }, scene is SCENE_NAME_SWITCH or SCENE_NAME_TITLE ? LoadingType.TITLE : type, Cover);

        void Go()
        {
            if (change == _change) StartRoutine(Change(type, closeAll, changeSceneCallback));
        }
    }

    private IEnumerator<Wait?> Change(LoadingType type, bool closeAll, Callback? done)
    {
        int change = _change;
        if (InputManager.HasInstance) InputManager.Instance.DestroyVirtualPad();
        IBattle.Current.Clear();
        if (closeAll) UIManager.Instance.CloseAllUI();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.SWITCH_SCENE);
        if (PoolManager.HasInstance)
        {
            bool cleared = false;
            PoolManager.Instance.AsyncClearPoolAll(() => cleared = true);
            yield return Wait.Until(() => cleared);
        }
        Texts.ClearTextureCache(false);
        bool unloaded = false;
        AssetsBundleManager.Instance.UnloadAllBundleCache(() => unloaded = true, false);
        yield return Wait.Until(() => unloaded);

        float share = ListExtraLoadingAssets.Count > 0 ? 0.5f : 1;
        SceneLoad load = Scenes.Load(NowScene);
        while (!load.IsDone)
        {
            Tell(load.Progress * share);
            yield return null;
        }
        Tell(share);
        if (ListExtraLoadingAssets.Count > 0)
        {
            string[] extra = [.. ListExtraLoadingAssets];
            ListExtraLoadingAssets.Clear();
            yield return Wait.For(LoadExtra(extra, share));
        }
        VarnoGameManager.Instance.SetDesignContentScale();
        IBattle.Current.OnSceneReady(IsBattleScene);
        // The tip pages stay up until the new scene is ready and closes them itself, and so does the title's picture.
        if (type is (LoadingType.DEFAULT or LoadingType.FULL) && NowScene is not (SCENE_NAME_SWITCH or SCENE_NAME_TITLE)) UIManager.Instance.CloseLoadingUI(Complete, Cover);
        else Complete();

        void Complete()
        {
            if (change != _change) return;
            done.CheckTargetToInvoke();
            IsLoading = false;
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.SCENE_INIT);
        }
    }

    /// <summary>Loads bundles for as long as the scene lasts, and tells how far they are after the share that is done.</summary>
    private static IEnumerator<Wait?> LoadExtra(string[] bundles, float share)
    {
        bool loaded = false;
        void Forward(float part) => Tell(share + (1 - share) * part);
        GenericEventManager.Instance.AttachEvent<float>(EventManager.ID.UPDATE_LOADING_PROGRESS, Forward);
        try
        {
            AssetsBundleManager.Instance.LoadAssets(bundles, () => loaded = true, AssetsBundleManager.AssetKeepMode.KEEP_IN_SCENE, false);
            yield return Wait.Until(() => loaded);
        }
        finally { GenericEventManager.Instance.DetachEvent<float>(EventManager.ID.UPDATE_LOADING_PROGRESS, Forward); }
        Tell(1);
    }

    private static void Tell(float part) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SCENE_PROGRESS, part);

    /// <summary>Lays a scene over the present one. When that one has changed meanwhile, nothing comes of it.</summary>
    public void AdditiveScene(string sceneName, Callback? cb, string[]? extraLoadingAssets = null)
    {
        if (_additiveSceneList.Contains(sceneName)) return;
        int change = _change;
        if (extraLoadingAssets is { Length: > 0 }) StartRoutine(LoadAll());
        else Load();

        IEnumerator<Wait?> LoadAll()
        {
            yield return Wait.For(LoadExtra(extraLoadingAssets, 0));
            Load();
        }

        void Load()
        {
            if (change != _change) return;
            Scenes.Load(sceneName, additive: true).Done += _ =>
            {
                if (change != _change)
                {
                    Scenes.Unload(sceneName);
                    return;
                }
                _additiveSceneList.Add(sceneName);
                OnTop(cb);
            };
        }
    }

    public void UnloadScene(string sceneName, Callback? cb)
    {
        if (!_additiveSceneList.Contains(sceneName)) return;
        Scenes.Unload(sceneName).Done += _ =>
        {
            _additiveSceneList.Remove(sceneName);
            OnTop(cb);
        };
    }

    private void OnTop(Callback? cb)
    {
        NowScene = _additiveSceneList[^1];
        if (Scenes.Loaded.FirstOrDefault(s => s.Name == NowScene) is { } scene) Scenes.Active = scene;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.SCENE_INIT);
        cb.CheckTargetToInvoke();
    }

    public bool IsActiveScene(string sceneName) => Scenes.Active.Name == sceneName;
}

/// <summary>Drives one scene; told each time that a scene is ready.</summary>
public abstract class VarnoSceneController : Component
{
    protected override void OnCreated() => GenericEventManager.Instance.AttachEvent(EventManager.ID.SCENE_INIT, SceneInit);
    protected override void OnDisabled() => GenericEventManager.Instance.DetachEvent(EventManager.ID.SCENE_INIT, SceneInit);

    protected abstract void SceneInit();
}
