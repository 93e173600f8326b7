/*
 * Drives the question about outstanding downloads through the running game, pressing its buttons
 * by name and checking what is asked, fetched or given up. Answer is the shared step: it waits for
 * an unlocked CommonUI, reads its text, clicks and returns the text, so that a test can compare
 * two questions. Nothing moves between calls unless Until or Frames lets the game run. The last
 * two tests work on a copied content folder, of which they take parts away.
 */
namespace Varno.Game.Tests;

/// <summary>What the player answers to the questions about downloads.</summary>
public sealed class DownloadQuestionTests : ServedGame
{
    private const string Screen = "UI_Setting", Model = "model/character/ch001_000";

    [Fact]
    public void The_way_home_is_asked_for_until_the_player_agrees()
    {
        Start();
        string first = Answer("btnNo");
        Assert.DoesNotContain("0.00", first);
        // A scene change begun by mistake needs some frames to show; without them the next check
        // would pass at once.
        Frames(60);
        Assert.Equal(VarnoSceneManager.SCENE_NAME_TITLE, VarnoSceneManager.Instance.NowScene);
        Login();
        // The same text after a refusal means that saying no has fetched nothing.
        Assert.Equal(first, Answer("btnYes"));
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false }, 60);
        Assert.False(PatchLoadHelper.Instance.NeedLoadPatchData());
    }

    [Fact]
    public void What_the_title_has_fetched_is_not_offered_again()
    {
        Start();
        Until(() => !UIManager.Instance.IsLoading);
        string all = Answer("btnNo");
        AssetsBundleManager.Instance.LoadAllAssetBundle();
        Answer("btnYes", asks: false);
        float filled = 0;
        // The gauge is gone once loading ends, so the condition itself samples it on each turn and
        // the last reading is kept.
        Until(() =>
        {
            if (Scenes.FindFirst<TiptLoadingUI>() is { } page) filled = page.SceneObject.GetBelow<Gauge>()!.Amount;
            return !UIManager.Instance.IsLoading;
        }, 60);
        Assert.InRange(filled, 0.95f, 1);
        Assert.NotEqual(all, Answer("btnNo"));
    }

    /// <summary>Presses a button of the question, and tells what it said.</summary>
    private static string Answer(string button, bool asks = true)
    {
        // The call comes before the wait below because the question follows from it; asks is false
        // where something else has raised the box.
        if (asks) Assert.True(PatchLoadHelper.Instance.NeedLoadPatchData());
        Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
        Transform box = UIManager.Instance.LastUI!.Transform;
        string text = box.FindDeep("textDesc")!.SceneObject.Get<Text>()!.Value;
        Click(box.FindDeep(button)!.SceneObject.Get<Button>()!);
        return text;
    }

    [Fact]
    public void What_is_only_being_fetched_still_loads_for_whoever_needs_it()
    {
        Start();
        AssetsBundleManager bundles = AssetsBundleManager.Instance;
        bool shown = false;
        bundles.LoadAssets([Model], null, AssetsBundleManager.AssetKeepMode.KEEP_NO);
        // The second request has to meet a download that still runs, else this would only test an
        // ordinary load.
        Until(bundles.IsDownloading);
        bundles.GetAssetAndAsyncLoad<SceneObject>(Model, "ch001_000", model => shown = model is not null);
        Until(() => shown);
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(60, true)]
    public void Many_downloads_that_fail_together_ask_once_and_not_for_a_moment(int seconds, bool asks)
    {
        string content = CopyContent("content"), folder = Path.Combine(content, "AssetBundlesEncrypt/Android"), away = folder + ".away";
        StartServers(content);
        Boot();
        UntilTitle();
        AssetsBundleManager bundles = AssetsBundleManager.Instance;
        bool done = false;
        Directory.Move(folder, away);
        bundles.LoadAssets([.. bundles.GetListNotyetDownload().Take(40)], () => done = true, AssetsBundleManager.AssetKeepMode.KEEP_NO);
        // With 2 seconds this runs at most 120 frames, with 60 at most 3600, and stops early at
        // the first box. The 60 frames after it would bring out a second one.
        for (int frame = 0; frame < seconds * 60 && Scenes.FindFirst<CommonUI>() is null; frame++) Frames(1);
        Frames(60);
        Assert.Equal(asks ? 1 : 0, Scenes.FindAll<CommonUI>().Length);
        // The files are back before the answer, so the next try finds them; where nobody was
        // asked, the downloads have to recover without a click.
        Directory.Move(away, folder);
        if (asks) Answer("btnYes", asks: false);
        Until(() => done && Scenes.FindFirst<CommonUI>() is null);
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
            // This makes the scene change itself need the missing bundle; the other case meets it
            // by opening the screen.
            VarnoSceneManager.Instance.ListExtraLoadingAssets.Add("ui/" + Screen);
            VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.TIP);
        }
        else UI.Open(new ScreenId(Screen));
        Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false }, 60);
        Click(UIManager.Instance.LastUI!.Transform.FindDeep("btnNo")!.SceneObject.Get<Button>()!);
        // The title may still be the current scene here, so the switch is awaited first; otherwise
        // UntilTitle could end before anything has reopened.
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_SWITCH);
        UntilTitle();
        Until(() => UIManager.Instance is { IsLoading: false, bLockTutorial: false });
    }
}
