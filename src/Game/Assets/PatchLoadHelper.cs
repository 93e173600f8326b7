namespace Varno.Game;

/// <summary>Offers to fetch everything that is still missing in one go, and leads home afterwards.</summary>
public sealed class PatchLoadHelper : SceneSingleton<PatchLoadHelper>
{
    private static readonly string[] HomeMusic = ["BGM01", "BGM02"];

    /// <summary>So little comes unasked, when it is first needed.</summary>
    private const long TooLittleToAsk = 10 << 20;

    private long keepSize;

    /// <summary>True when something is missing and the player has been asked; the way home then begins here.</summary>
    public bool NeedLoadPatchData()
    {
        if (keepSize <= 0) keepSize = HomeMusic.Sum(sheet => AudioManager.Instance.GetFileSize(sheet, true)) + AssetsBundleManager.Instance.GetSizeNotyetDownload();
        if (keepSize <= TooLittleToAsk) return false;
        LocalizationManager texts = LocalizationManager.Instance;
        UIManager.Instance.LoadResourceUI<CommonUI>("UI_CommonMsg", box =>
            box.SetupYesNO(texts.GetStr("NETWORK_DOWNLOAD_TITLE"), AssetsBundleManager.SizeText(keepSize / 1048576, "F2"), texts.GetStr("COMMON_OK"), texts.GetStr("COMMON_CANCEL"), Fetch, null), true);
        return true;
    }

    private void Fetch()
    {
        AudioManager.Instance.StopBGM();
        UIManager ui = UIManager.Instance;
        ui.OpenLoadingUI(() => ui.CloseAllUI(() => AssetsBundleManager.Instance.UnloadAllBundleCache(() => AudioManager.Instance.PreloadAtomSource(HomeMusic, () =>
            AssetsBundleManager.Instance.LoadAssets([.. AssetsBundleManager.Instance.GetListNotyetDownload()], () =>
            {
                keepSize = 0;
                StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.LOGIN_BONUS;
                ui.CloseLoadingUI(() => VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.TIP), 0.01f);
            }, AssetsBundleManager.AssetKeepMode.KEEP_NO)), false)), VarnoSceneManager.LoadingType.PATCH);
    }
}
