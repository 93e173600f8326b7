namespace Varno.Game.Tests;

/// <summary>What the player answers to the questions about downloads.</summary>
public sealed class DownloadQuestionTests : ServedGame
{
    private const string Screen = "UI_Setting";

    [Fact]
    public void All_that_is_missing_comes_in_one_go()
    {
        Start();
        AssetsBundleManager bundles = AssetsBundleManager.Instance;
        Assert.True(bundles.GetSizeNotyetDownload() > 0);
        int done = 0;
        bundles.LoadAllAssetBundle(() => done++);
        Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
        Assert.Equal(0, done);
        Click(UIManager.Instance.LastUI!.Transform.FindDeep("btnYes")!.SceneObject.Get<Button>()!);
        Until(() => done == 1 && !UIManager.Instance.IsLoading);
        Assert.Equal(0, bundles.GetSizeNotyetDownload());
        bundles.LoadAllAssetBundle(() => done++);
        Assert.Equal(2, done);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_title_opens_again_when_the_player_gives_a_download_up(bool duringSceneChange)
    {
        string content = CopyContent("content");
        File.Delete(Path.Combine(content, "AssetBundlesEncrypt/Android/ui%2Fui_setting"));
        StartServers(content);
        Boot();
        UntilTitle();
        if (duringSceneChange)
        {
            VarnoSceneManager.Instance.ListExtraLoadingAssets.Add("ui/" + Screen);
            VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.TIP);
        }
        else UIManager.Instance.LoadUI<VarnoUIBase>(Screen);
        Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false }, 60);
        Click(UIManager.Instance.LastUI!.Transform.FindDeep("btnNo")!.SceneObject.Get<Button>()!);
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_SWITCH);
        UntilTitle();
        Until(() => UIManager.Instance is { IsLoading: false, bLockTurtorial: false });
    }
}
