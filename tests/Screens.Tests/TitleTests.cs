using Google.FlatBuffers;
using Varno.Game.Account;
using Varno.Screens.Account;
using Varno.Screens.Settings;
using Varno.Screens.Title;

namespace Varno.Screens.Tests;

public class TitleTests : ScreenFixture
{
    private static SaveData Save => VarnoPlayerLocalData.Instance.SaveData;

    /// <summary>Leaves by the settings. The title then waits for the player.</summary>
    private static TitleNewUI Title()
    {
        Open<SettingUI>("UI_Setting", ui => ui.Setup()).OnClickReturnTitle();
        Shown<CommonUI>("UI_CommonMsg").OnClickYes();
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_TITLE && UIManager.Instance is { IsLoading: false, LastUI: TitleNewUI { IsLock: false } } && !LoginManager.Instance.IsSwitchAccount);
        return Shown<TitleNewUI>("UI_Title_3");
    }

    /// <summary>Nobody comes in by himself, and who was here before is one press away.</summary>
    [Fact]
    public void After_a_logout_the_title_asks_who_plays()
    {
        string before = Save.CurrentPlayerID;
        Open<SettingUI>("UI_Setting", ui => ui.Setup()).OnClickSwitchAccount();
        Shown<CommonUI>("UI_CommonMsg").OnClickYes();
        SnsUI accounts = Shown<SnsUI>("UI_Sns");
        accounts.OnClickCloseBtn();
        Frames(300);
        Assert.Equal((VarnoSceneManager.SCENE_NAME_TITLE, false), (VarnoSceneManager.Instance.NowScene, Net.LoggingIn));
        Shown<TitleNewUI>("UI_Title_3").OnClickLogin();
        Shown<SnsUI>("UI_Sns").SceneObject.GetAllBelow<KnownAccountCell>()[0].OnChoose();
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP, 60);
        Assert.Equal(before, Save.CurrentPlayerID);
    }

    [Fact]
    public void After_a_goodbye_the_title_waits_and_one_press_leads_home()
    {
        TitleNewUI title = Title();
        Frames(300);
        Assert.False(Net.LoggingIn);
        title.OnClickLogin();
        title.OnClickLogin();
        Assert.True(Net.LoggingIn);
        title.OnClickBtnSubMenu();                                  // no menu while a login runs
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP);
        Assert.False(UI.IsOpen(TitleSubUI.Id));
    }

    [Fact]
    public void Whoever_finds_no_server_at_the_login_is_told_and_tries_again()
    {
        TitleNewUI title = Title();
        GameServerZoneInfo town = ServerConfig.Instance.ServerSetting!.Game[0].Zone[0];
        (string global, string game) = (GlobalServerService.Instance.ServerUrl, town.Host);
        GlobalServerService.Instance.ServerUrl = town.Host = "http://127.0.0.1:1";
        title.OnClickLogin();
        CommonUI question = Shown<CommonUI>("UI_CommonMsg");
        (GlobalServerService.Instance.ServerUrl, town.Host) = (global, game);
        question.OnClickYes();
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP, 60);
    }

    /// <summary>The game begins anew in the same process. Who listened before must not listen beside those who come now: everything in a room would happen twice.</summary>
    [Fact]
    public void Everything_is_downloaded_again_and_nobody_listens_twice()
    {
        Title().OnClickBtnSubMenu();
        Shown<TitleSubUI>("UI_TitleSub").OnClickBtnClearCache();
        Shown<CommonUI>("UI_CommonMsg").OnClickYes();
        Until(() => VarnoSceneManager.Instance.NowScene != VarnoSceneManager.SCENE_NAME_TITLE);
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_TITLE, IsLoading: false }, 60);
        var text = new FlatBufferBuilder(32);
        text.Finish(NTBroadcastToRoom.CreateNTBroadcastToRoom(text, text.CreateString("QPAX?,nonsense")).Value);
        SignalDispatcher.Instance.Dispatch(CB.NTBroadcastToRoom, NTBroadcastToRoom.GetRootAsNTBroadcastToRoom(text.DataBuffer));
        Assert.Single(Said, line => line.Contains("can't be read", StringComparison.Ordinal));
        // A beginner's lessons let him nowhere else: whoever has another player gets back to him from here.
        Frames(300);
        Assert.IsType<TitleNewUI>(UIManager.Instance.LastUI);
    }

    [Fact]
    public void A_town_is_chosen_and_the_one_who_asked_hears_of_both()
    {
        Title();
        GameServerInfo list = new()
        {
            Game =
            [
                new() { Name = new() { English = "North" }, Zone = [new() { ID = 1, Name = new() { English = "Cup" } }, new() { ID = 7, Name = new() { English = "Jar" } }] },
                new() { Name = new() { English = "South" }, Zone = [new() { ID = 9, Name = new() { English = "Lid" } }] },
            ],
        };
        (int, int) told = default;
        Save.LastChoseServiceZoneID = 1;
        ServerSelectMainUI towns = Open<ServerSelectMainUI>("UI_ServerSelect_2", ui => ui.Setup(list, (before, now) => told = (before, now)));
        Assert.Equal("Cup", towns.GetZoneInfo(0).Name.English);       // the servers recommend number 1
        towns.OnClickServerGameButton(2);
        towns.ZoneSelectedCallback(0);
        Assert.Equal(((1, 9), 9), (told, Save.LastChoseServiceZoneID));
        Gone(towns);
    }

    [Fact]
    public void A_name_is_asked_for_twice_and_a_blank_or_forbidden_one_is_none()
    {
        var names = new List<string>();
        InputNameUI input = Open<InputNameUI>("UI_InputPlayerName", ui => ui.Setup(names.Add, ""));
        InputField field = input.SceneObject.GetBelow<InputField>()!;
        Assert.NotEmpty(field.Value);
        field.Value = " \u3000\u00a0";
        input.OnClickOKBtn();
        Frames(60);
        Assert.False(UI.IsOpen(CommonUI.Id));
        field.Value = "The ADMIN";
        input.OnClickOKBtn();
        CommonUI refusal = Shown<CommonUI>("UI_CommonMsg");
        refusal.OnClickYes();
        Gone(refusal);
        field.Value = "Vermil J";                                     // heroes' names are always fine
        input.OnClickOKBtn();
        Assert.Empty(names);
        Shown<CommonUI>("UI_CommonMsg").OnClickYes();
        Assert.Equal(["Vermil J"], names);
        Gone(input);
    }

    [Fact]
    public void Asking_for_a_rating_counts_for_a_year_whatever_the_answer()
    {
        StoreHelper.OpenStoreReview();
        Frames(30);
        Assert.False(UI.IsOpen(CommonUI.Id));                                // there is no page to write on
        StoreHelper.UsualPage = "http://shop";
        StoreHelper.OpenStoreReview();
        CommonUI question = Shown<CommonUI>("UI_CommonMsg");
        question.OnClickCloseBtn();
        Gone(question);
        StoreHelper.OpenStoreReview();
        Frames(60);
        Assert.False(UI.IsOpen(CommonUI.Id));
        Assert.Equal("", Device.LastUrl);

        StoreHelper.UsualPage = "";
        const string Shops = """{"channelIDs":["a","b"],"urls":["http://a","http://b"],"defaultUrl":"http://c"}""";
        Assert.Equal(["http://x", "http://b", "http://c", ""], [StoreHelper.PageOf("http://x", "a"), StoreHelper.PageOf(Shops, "b"), StoreHelper.PageOf(Shops, "z"), StoreHelper.PageOf("{", "a")]);
    }
}
