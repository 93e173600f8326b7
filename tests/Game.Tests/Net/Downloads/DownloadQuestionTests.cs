namespace Varno.Game.Tests;

/// <summary>A player who stops waiting for a download that never comes gets back to a title that answers.</summary>
public sealed class GivenUpTests : ServedGame
{
    private const string Screen = "UI_Setting";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_title_opens_again(bool duringSceneChange)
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
