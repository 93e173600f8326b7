using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>Offers to fetch everything that is still missing in one go, and leads home afterwards.</summary>
public sealed class PatchLoadHelper : SceneSingleton<PatchLoadHelper>
{
    private static readonly string[] HomeMusic = ["BGM01", "BGM02"];

    private long keepSize;
    /// <summary>Whoever goes back to the title meanwhile logs in anew, and comes home that way.</summary>
    private bool _leadsHome;

    /// <summary>True when something is missing and the player has been asked; the way home then begins here.</summary>
    public bool NeedLoadPatchData()
    {
        if (keepSize <= 0) keepSize = HomeMusic.Sum(sheet => AudioManager.Instance.GetFileSize(sheet, true)) + AssetsBundleManager.Instance.GetSizeNotyetDownload();
        if (keepSize <= 0) return false;
        AssetsBundleManager.AskToFetch(keepSize, Fetch, null);
        return true;
    }

    /// <summary>Much has come another way: the next offer tells what is left.</summary>
    public void CountAgain() => keepSize = 0;

    protected override void OnEnabled() => this.Hear(EventManager.ID.SWITCH_SCENE, Leave);

    private void Leave() => (_leadsHome, keepSize) = (false, 0);

    private void Fetch()
    {
        _leadsHome = true;
        AudioManager.Instance.StopBGM();
        UIManager ui = UIManager.Instance;
        ui.OpenLoadingUI(() =>
        {
            if (_leadsHome) ui.CloseAllUI(() => AssetsBundleManager.Instance.UnloadAllBundleCache(FetchMusic, false));
        }, VarnoSceneManager.LoadingType.PATCH);
    }

    private void FetchMusic()
    {
        StartRoutine(ShowProgress());
        AudioManager.Instance.PreloadAtomSource(HomeMusic, () =>
        {
            StopAllRoutines();
            Tell(EventManager.ID.UPDATE_SCENE_PROGRESS, 1);
            AssetsBundleManager.Instance.FetchMissing(GoHome);
        });
    }

    private static IEnumerator<Wait?> ShowProgress()
    {
        while (true)
        {
            Tell(EventManager.ID.UPDATE_SCENE_PROGRESS, VarnoWebRequestLoad.Instance.DownloadProgress);
            yield return null;
        }
    }

    private void GoHome()
    {
        keepSize = 0;
        if (!_leadsHome) return;
        Tell(EventManager.ID.UPDATE_LOADING_PROGRESS, 1);
        StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.LOGIN_BONUS;
        UIManager.Instance.CloseLoadingUI(() => VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.TIP, null, true), 0.01f);
    }

    private static void Tell(EventManager.ID what, float part) => GenericEventManager.Instance.NotifyEvent(what, part);
}
