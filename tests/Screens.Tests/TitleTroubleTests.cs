using Varno.Game.Account;
using Varno.Screens.Title;

namespace Varno.Screens.Tests;

/// <summary>What goes wrong on the way in: the title always comes back to life, and leads home in the end.</summary>
[Trait("takes", "15 s")]
public sealed class TitleTroubleTests : ServedGame
{
    private const string BundleList = "AssetBundlesEncrypt/Android/abconfig";

    private static UIManager UI => UIManager.Instance;

    private string ToTitle()
    {
        string content = CopyContent("content");
        StartServers(content);
        Boot();
        UntilTitle();
        return content;
    }

    private static CommonUI Question()
    {
        Until(() => UI.LastUI is CommonUI { IsLock: false }, 60);
        return (CommonUI)UI.LastUI!;
    }

    /// <summary>The title logs in by itself; whatever it asks is answered with yes.</summary>
    private static void UntilHome()
    {
        // The fixture had it wait, and the first title may not have come to that yet.
        LoginManager.Instance.IsSwitchAccount = false;
        Until(() =>
        {
            if (UI.LastUI is CommonUI { IsLock: false } asked) asked.OnClickYes();
            return VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && !UI.IsLoading;
        }, 60);
        Assert.True(VarnoGameManager.Instance.IsLogin);
    }

    [Fact]
    public void A_day_that_begins_during_the_login_does_not_end_it()
    {
        ToTitle();
        Until(() => UI.LastUI is TitleNewUI { IsLock: false });
        Frames(60);
        ((TitleNewUI)UI.LastUI!).OnClickLogin();
        Until(() => GameServerService.Instance.ContainsRequest(typeof(LoginRetrieveCollector3Req)));
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        UntilHome();
    }

    [Fact]
    public void A_list_of_bundles_that_fails_once_after_new_tables_is_asked_for_again()
    {
        string content = ToTitle(), list = Path.Combine(content, BundleList);
        byte[] right = File.ReadAllBytes(list);
        Login();
        File.Delete(list);
        VarnoGameManager.Instance.OfferNewPatch();
        Question().OnClickYes();
        Until(() => Said.Exists(line => line.Contains("the list of bundles", StringComparison.Ordinal)));
        File.WriteAllBytes(list, right);
        UntilHome();
    }

    [Fact]
    public void Whoever_wants_no_download_yet_and_chooses_another_town_gets_there()
    {
        ToTitle();
        Until(() => UI.LastUI is TitleNewUI { IsLock: false });
        Frames(60);
        var title = (TitleNewUI)UI.LastUI!;
        title.OnClickLogin();
        Question().OnClickNo();
        Until(() => UI.LastUI == title && !title.IsLock);
        Frames(60);
        int other = ServerConfig.Instance.ServerSetting!.Game.SelectMany(group => group.Zone).First(zone => zone.ID != GameServerService.Instance.ServiceZoneID).ID;
        Save.LastChoseServiceZoneID = other;
        title.OnClickLogin();
        UntilHome();
        Assert.Equal(other, GameServerService.Instance.ServiceZoneID);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(40)]
    [InlineData(80)]
    public void Whoever_goes_back_during_the_first_download_finds_the_title_again(int frames)
    {
        ToTitle();
        Login();
        Assert.True(PatchLoadHelper.Instance.NeedLoadPatchData());
        Question().OnClickYes();
        Frames(frames);
        VarnoGameManager.ReturnToTitle();
        UntilHome();
    }
}
